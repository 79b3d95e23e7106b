/*
 * Signs the account in at a game server and starts the login sequences that lead into the game.
 * StartAuth chooses the hosts and runs Authenticate, either alone or in a loop of retry dialogs.
 * On success the socket and the account's ban and date details are stored in NetManager. An open
 * socketWapper counts as signed in, so whoever wants another server has to call CloseSocket first.
 * StartLogin stops the previous sequence before it starts the next.
 */
#include "api/Account.h"
#include "api/CommonApi.h"
#include "api/CommonUtil.h"
#include "app/AccountInfo.h"
#include "app/ServerInfo.h"
#include "app/Services.h"
#include "battleroyale/LobbyController.h"
#include "core/CommonApiBase.h"
#include "core/LanguageNames.h"
#include "core/Wordings.h"
#include "data/DataAbstract.h"
#include "engine/KeyValueStore.h"
#include "net/LoginSequence.h"
#include "platform/XMLSettingService.h"
#include "ui/framework/FadeView.h"

namespace {

constexpr double authTimeOutWaitTime = 10;
// Seconds for which an unfinished attempt keeps others out.
constexpr double authTryTimeIgnoreDuration = 60;
// Authenticate's own result for when no server gave a socket and none reported maintenance.
constexpr int32_t noAnswer = 4097;

std::optional<DateTime> ReadDate(const std::string& text) {
  // The earliest date marks text that could not be parsed, and becomes an empty result.
  DateTime date = DataAbstract<>::ParseDateTime(text, DateTime::min());
  return date == DateTime::min() ? std::nullopt : std::optional(date);
}

/// The list of servers comes from a server, and may be wrong: those of the master data that weren't asked.
std::vector<HostAndPort> OtherServers(const std::vector<HostAndPort>& asked) {
  CommonApi::UpdateServerMappingTask();
  auto hosts = ServerInfo::currentServerInfo->serverMappingInfoList.GetTitleServerHostArray(true);
  // Asking the same hosts again would only cost another wait. When nothing is left, the caller
  // skips its second try.
  std::erase_if(hosts, [&](auto& host) { return std::ranges::count(asked, host) > 0; });
  return hosts;
}

}  // namespace

// --- signing in

std::string NetManager::FailureText(int32_t result) {
  if (result == noAnswer) return Say(Text::SystemUI1);
  if (result != AuthResponse::RESULT_MAINTENANCE) return Say(Text::SystemUI3);
  // The maintenance notice comes from the settings; when it is empty, the general message is
  // shown.
  std::string text = Services::mentenansSettingService().setting().emergencyInfo.currentValue().text;
  return text.empty() ? Say(Text::SystemUI1) : text;
}

TaskHandle<int32_t> NetManager::StartAuth(std::vector<HostAndPort> candidacyHosts, bool isNoDialog) {
  // An empty list means any known server. StartLobbyMapChange relies on this when no order names a
  // host.
  if (candidacyHosts.empty() && ServerInfo::currentServerInfo) {
    candidacyHosts = ServerInfo::currentServerInfo->serverMappingInfoList.GetTitleServerHostArray(true);
  }
  return StartTask(isNoDialog ? Authenticate(candidacyHosts) : AuthenticateWithDialogs(candidacyHosts));
}

// Repeats until signing in succeeds. A GM also gets through during maintenance, but only after
// seeing the message.
TaskOf<int32_t> NetManager::AuthenticateWithDialogs(std::vector<HostAndPort> hosts) {
  for (;;) {
    int32_t result = co_await Authenticate(hosts);
    if (result == AuthResponse::RESULT_OK) co_return result;
    std::string text = result == noAnswer ? Say(Text::SystemUI3) : FailureText(result);
    co_await CommonApiBase::MessageBoxTask("", text, Say(Text::RetryUI1));
    if (result == AuthResponse::RESULT_MAINTENANCE && CommonApi::isLastAuthGm) co_return result;
  }
}

TaskOf<int32_t> NetManager::Authenticate(std::vector<HostAndPort> hosts) {
  co_await CommonUtil::CheckMentenansLoop();
  // An attempt begun at second 100 turns others away until 160, unless it ends earlier and clears
  // the time.
  if (lastAuthTryTime && frameClock.realTime < *lastAuthTryTime + authTryTimeIgnoreDuration) co_return 0;
  if (socketWapper) co_return AuthResponse::RESULT_OK;

  struct Attempt {  // another one may start as soon as this one ends, however it does
    std::optional<double>& time;
    ~Attempt() { time.reset(); }
  } attempt{lastAuthTryTime};
  // Set only after the early returns above, so a call that was turned away can't clear the time of
  // the attempt still running.
  lastAuthTryTime = frameClock.realTime;
  auto [answer, socket] = co_await CommonApi::AuthLoginTask(AccountInfo::inst(), hosts, authTimeOutWaitTime);
  if (!socket) {
    if (auto others = OtherServers(hosts); !others.empty()) {
      auto second = co_await CommonApi::AuthLoginTask(AccountInfo::inst(), others, authTimeOutWaitTime);
      answer = second.answer, socket = second.socket;
    }
  }
  if (!socket) co_return answer->inResult == AuthResponse::RESULT_MAINTENANCE ? int32_t{answer->inResult} : noAnswer;

  // From here on Authenticate answers RESULT_OK without asking a server, until the socket is
  // closed.
  socketWapper = socket;
  hostAndPort = socket->ConnectToHost();
  banLv = answer->inBanLevelNo;
  dispBanLv = answer->banLevel;
  isBanAccountMove = answer->isBanAccountMove;
  banLostHour = answer->banLostHour;
  banTradeLostHour = answer->banTradeLostHour;
  banStartTime = answer->banStartTime;
  isInspection = answer->isInspection;
  // An unreadable date keeps the one known before.
  if (auto created = ReadDate(answer->accountCreateTime)) firstBootDateTime = created;
  termAgreeTime = answer->tosAgreeTime;
  co_return answer->inResult;
}

Task NetManager::UpdateServerMapping() {
  ServerInfo& server = *ServerInfo::currentServerInfo;
  auto answer = co_await Exchange<GetProcessMappingResponse>(GetProcessMappingRequest{server.serverGroupNo});
  // An empty or missing answer keeps the old list, without which StartAuth would have no hosts to
  // fall back on.
  if (answer && !answer->infoS.empty()) server.serverMappingInfoList = {answer->infoS.begin(), answer->infoS.end()};
}

// --- entering the game

TaskHandle<void> NetManager::StartLogin(std::shared_ptr<PlayerInfo> info, bool isLogin, bool isTitleLogin,
                                        int32_t channel, int32_t mapNo, bool isCheckAppVersion, bool skipBackTitle) {
  return StartLogin({.net = *this,
                     .info = std::move(info),
                     .isLogin = isLogin,
                     .isTitleLogin = isTitleLogin,
                     .requestChannel = channel,
                     .mapNo = mapNo,
                     .isCheckAppVersion = isCheckAppVersion,
                     .skipBackTitle = skipBackTitle});
}

TaskHandle<void> NetManager::StartLogin(LoginSequence login) {
  // Two sequences at once would compete for the same socket and flags.
  loginTask.Stop();
  LobbyController::StopMoving();
  // The lambda keeps its own copy of the sequence, which has to live until Run ends.
  return loginTask = StartTask([login]() mutable -> Task { co_await login.Run(); });
}

void NetManager::FadeOutTask() {
  IFadeView& fade = IFadeView::instance();
  if (fade.isFadeWait()) return;
  fade.SetColor(colors::black);
  fade.FadeOut(IFadeView::StandardFadeTime);
}

Task NetManager::FirstLoginLog(ApplicationConfig::FirstLaunchState state) {
  using State = ApplicationConfig::FirstLaunchState;
  static const std::map<State, const char*> names = {
      {State::Finish, "Successed"},      {State::FinishLoading, "FinishLoading"},
      {State::TitleDisp, "TitleDisp"},   {State::BeginCharMake, "BeginCharMake"},
      {State::ClickLogin, "ClickLogin"}, {State::BeginLogin, "BeginLogin"}};
  auto name = names.find(state);
  // Reports only during the first launch, and only the states listed above.
  if (!ApplicationConfig::isFirstLaunch() || name == names.end()) co_return;
  KeyValueStore::Local().SetInt("LonginStatusReporter_State", static_cast<int32_t>(state));
  KeyValueStore::Local().Save();
  // These two states are reported before a login has made a connection, so one is opened for the
  // line and closed again by EndAuth.
  bool needsSession = state == State::ClickLogin || state == State::BeginLogin;
  if (needsSession) co_await StartAuth();
  std::string line = fmt::format("loginstatus,{}", name->second);
  // Most lines are as short as "loginstatus,TitleDisp"; this state adds language, platform and
  // device model.
  if (state == State::FinishLoading) {
    line += fmt::format(",{},Linux,{}", LanguageName(StringTable::languageType()), AccountInfo::inst().req_model_id);
  }
  CommonApi::SendClientLog(line);
  if (needsSession) EndAuth();
}
