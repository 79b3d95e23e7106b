#include "api/CommonApi.h"
#include "api/ServerAPI.h"
#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/PluginUtil.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "core/Wordings.h"
#include "net/messages/Account.h"
#include "platform/DnmAuthService.h"
#include "platform/NativeWebview.h"
#include "platform/WWWUtil.h"

namespace {

constexpr int mostAttempts = 4;

AuthRequest RequestFor(const AccountInfo& account) {
  const ServerInfo& server = *ServerInfo::currentServerInfo;
  return {._device_name = account.req_model_id,
          ._os_version = account.req_os_version,
          ._app_version = account.req_app_version,
          .device_uid = account.device_uid,
          ._unique_id = account.unique_id,
          ._token = account.token,
          ._app_name = PluginUtil::GetAppliName(),
          ._sim_carrier_id = server.isDevelopServer,
          .proxyWebSiteCode = static_cast<uint8_t>(server.proxyWebSiteCode.value_or(ProxyWebSiteCode())),
          ._auth_pratform_type = static_cast<int16_t>(account.auth_platform_type),
          ._priority_account_no = account.accountNo,
          ._chat_language_type = GameConstants::GetChatLanguageType(StringTable::languageType()),
          .idfv_androidid = account.idfv_androidid,
          .idfa_widevineid = account.idfa_widevineid};
}

bool LetsIn(const AuthResponse& answer) {
  return answer.inResult == AuthResponse::RESULT_OK ||
         (answer.inResult == AuthResponse::RESULT_MAINTENANCE && answer.gmFlag);
}

/// One attempt at one server; null without an answer.
TaskOf<std::shared_ptr<AuthResponse>> SignIn(std::shared_ptr<TcpSocketWrapper> socket, HostAndPort server,
                                             AuthRequest request, double timeout) {
  std::shared_ptr<AuthResponse> answer;
  if (co_await socket->SetupSocket(server.host, server.port)) {
    ServerAPI::ExecPacketSendEvent(request);
    answer = co_await socket->exchangePaketTask<AuthResponse>(request, timeout);
  }
  if (!answer && !socket->Connected()) co_await Seconds(1);
  co_return answer;
}

Task RefreshToken(AccountInfo& account) {
  if (co_await DnmAuthService::RefreshToken()) account.token = DnmAuthService::dunmereToken();
}

/// The account is banned: the player learns where to ask, and the client ends.
Task TurnAway() {
  co_await CommonApiBase::MessageBoxTask(Say(Text::ErrorUI4), Say(Text::LoginUI20) + "\n", Say(Text::SystemUI54));
  NativeWebview::OpenBrowser(WWWUtil::WebPageUrl("/faq/category/?type=etc"));
  co_await Services::ApplicationQuit(true);
}

}  // namespace

TaskOf<CommonApi::Authenticated> CommonApi::AuthLoginTask(AccountInfo& accinfo, std::vector<HostAndPort> trying_hostS,
                                                          double eachTimeout) {
  isLastAuthGm = false;
  Authenticated result;
  int attempts = accinfo.unique_id.empty() || trying_hostS.empty() ? 0 : mostAttempts;
  for (int attempt = 0; attempt < attempts; ++attempt) {
    auto socket = std::make_shared<TcpSocketWrapper>();
    HostAndPort server = trying_hostS[static_cast<size_t>(attempt) % trying_hostS.size()];
    result.answer = co_await SignIn(socket, server, RequestFor(accinfo), eachTimeout);
    if (!result.answer) continue;
    if (LetsIn(*result.answer)) result.socket = socket;
    uint8_t code = result.answer->inResult;
    if (code == AuthResponse::RESULT_WEB_BAN) co_await TurnAway();
    if (code != AuthResponse::RESULT_BADTIMING && code != AuthResponse::RESULT_INVTOKEN) break;
    if (code == AuthResponse::RESULT_INVTOKEN && attempt + 1 < attempts) co_await RefreshToken(accinfo);
  }
  if (!result.answer) {
    result.answer = std::make_shared<AuthResponse>();
    result.answer->inResult = AuthResponse::RESULT_MAINTENANCE;
  }
  isLastAuthGm = result.answer->gmFlag;
  co_return result;
}
