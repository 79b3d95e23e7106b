#include "engine/Crypto.h"
#include "localworld/WebServer.h"

/// Notifications, and the services that hear what players do. A message waits until its device asks for it:
/// `curl -d device=TOKEN -d delivery_id=7 http://127.0.0.1:30502/messaging/send`
void localworld::AnswerPush(WebServer& web) {
  auto waiting = std::make_shared<std::map<std::string, Json::List>>();
  web.On("/messaging/status", [](auto&) { return WebAnswer(Json({{"available", true}})); });
  web.On("/messaging/token", [](const WebRequest& request) {
    return WebAnswer(Json({{"token", Sha256("messaging " + request.Field("device"))}}));
  });
  web.On("/messaging/send", [waiting](const WebRequest& request) {
    Json::Members data;
    for (auto& [name, value] : request.fields) {
      if (name != "device") data.emplace_back(name, value);
    }
    (*waiting)[request.Field("device")].push_back(data);
    return WebAnswer("sent");
  });
  web.On("/messaging/messages", [waiting](const WebRequest& request) {
    return WebAnswer(Json(std::exchange((*waiting)[request.Field("token")], {})));
  });

  for (auto path : {"api-regist_user", "api-regist_event", "api-regist_event_nosmp", "api-open_delivery",
                    "api-open_delivery_repeat", "api-open_abtest"}) {
    web.On(fmt::format("/push/{}/", path), [](auto&) { return WebAnswer("ok"); });
  }
  web.On("/attribution/", [](auto&) { return WebAnswer("ok"); });
}
