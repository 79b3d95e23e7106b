#include "platform/DnmPushService.h"

#include "app/AccountInfo.h"
#include "app/PluginUtil.h"
#include "app/Services.h"
#include "core/LanguageNames.h"
#include "data/DataText.h"
#include "engine/Application.h"
#include "engine/Configuration.h"
#include "platform/DynamicLinkService.h"

namespace {

constexpr double secondsBetweenLooks = 60;

std::string UserAgent(const std::string& token) {
  return fmt::format("{0}/{1}|package:{0}|sdk:{2}|app:{1}|os:{3}|sdktype:desktop|targetAPI:1|devicetoken:{4}",
                     PluginUtil::GetAppliName(), Application::version, dnmPushSDK::SDK_VERSION,
                     AccountInfo::inst().req_os_version, token);
}

}  // namespace

Task dnmPushSDK::OnStarted() {
  if (!co_await MessagingPlatform::Available()) co_return;
  token = co_await MessagingPlatform::GetToken();
  if (!accountId.empty()) RegistUser();
  for (; !token.empty(); co_await Seconds(secondsBetweenLooks)) {
    for (auto& message : co_await MessagingPlatform::Receive(token)) Receive(message);
  }
}

void dnmPushSDK::LoginWithInitialize(int32_t serverId, int32_t language, const std::string& account) {
  serviceId = serverId;
  languageId = language;
  accountId = account;
  if (!token.empty()) RegistUser();
  Login();
}

HttpRequest::Pairs dnmPushSDK::User() const {
  return {{"service_id", std::to_string(serviceId)}, {"service_user_id", accountId}};
}

void dnmPushSDK::RegistUser() {
  auto fields = User();
  fields.insert(fields.end(), {{"platform_id", std::to_string(platformID)},
                               {"language_id", std::to_string(languageId)},
                               {"device_token", token},
                               {"sdk_version", SDK_VERSION},
                               {"bundle_name", PluginUtil::GetAppliName()}});
  WebPOST("api-regist_user/", std::move(fields), [this] {
    registered = true;
    if (needsFirstLaunch) FirstLaunch();
    if (needsLogin) Login();
    ReportOpened(notification);
  });
}

// --- what the player does

void dnmPushSDK::Login() {
  if (!registered) return void(needsLogin = true);
  SendEvent(EVENT_ID_LASTLOGIN, [this] { needsLogin = false; });
}

void dnmPushSDK::Purchase() {
  if (registered) SendEvent(EVENT_ID_LASTPURCHASE);
}

void dnmPushSDK::CustomEvent(int32_t eventId) {
  if (!registered && eventId == EVENT_ID_FIRST) return void(needsFirstLaunch = true);
  SendEvent(eventId, [this, eventId] { needsFirstLaunch &= eventId != EVENT_ID_FIRST; });
}

void dnmPushSDK::SendEvent(int32_t eventId, Function<void()> answered) {
  auto fields = User();
  fields.insert(
      fields.end(),
      {{"event_id", std::to_string(eventId)}, {"platform_id", std::to_string(platformID)}, {"device_token", token}});
  WebPOST("api-regist_event/", std::move(fields), std::move(answered));
}

// --- notifications that the player has opened

void dnmPushSDK::Receive(const MessagingPlatform::Data& data) {
  if (registered) return ReportOpened(data);
  if (!data.empty()) notification = data;
}

void dnmPushSDK::ReportOpened(const MessagingPlatform::Data& data) {
  struct Kind {
    const char *path, *id, *other;
  };
  constexpr Kind kinds[] = {{"api-open_delivery/", "delivery_id", nullptr},
                            {"api-open_delivery_repeat/", "delivery_repeat_id", "delivery_date"},
                            {"api-open_abtest/", "abtest_id", "abtest_kind"}};
  for (const Kind& kind : kinds) {
    if (!data.contains(kind.id) || (kind.other && !data.contains(kind.other))) continue;
    auto fields = User();
    fields.emplace_back(kind.id, data.at(kind.id));
    if (!ParseNumber<int32_t>(fields.back().second)) continue;
    if (kind.other) fields.emplace_back(kind.other, data.at(kind.other));
    fields.emplace_back("platform_id", std::to_string(platformID));
    WebPOST(kind.path, std::move(fields), {});
  }
}

void dnmPushSDK::WebPOST(std::string path, HttpRequest::Pairs fields, Function<void()> answered) {
  StartTask([=, this]() -> Task {
    HttpRequest request(Configuration::Text("pushServiceUrl") + path);
    request.Form(fields);
    request.headers = {{"User-Agent", UserAgent(token)}};
    request.Send();
    co_await Until([&request] { return request.done(); });
    if (request.status() == 200 && !request.answer().empty()) answered();
  });
}

// --- for the rest of the client

namespace {

dnmPushSDK* Available() {
  return Services::dynamicLinkService().isMessagingPlatformAvailable ? &Services::dnmPushService() : nullptr;
}

}  // namespace

int32_t Context::DnmPushService::ToLanguageType(LanguageType language) { return RowOf(language).pushNumber; }

void Context::DnmPushService::Login(int32_t serverID, LanguageType language, const std::string& accountId) {
  if (auto* push = Available()) push->LoginWithInitialize(serverID, ToLanguageType(language), accountId);
}
void Context::DnmPushService::FirstLaunch() {
  if (auto* push = Available()) push->FirstLaunch();
}
void Context::DnmPushService::Purchase() {
  if (auto* push = Available()) push->Purchase();
}
const std::string& Context::DnmPushService::pushDeviceToken() { return Services::dnmPushService().pushDeviceToken(); }
