/*
 * Asks the messaging service for its state, a device token and new messages, all through Ask,
 * which sends a form and parses the answer as JSON. A failed request shows up as false, an empty
 * token or an empty list, so callers can't tell it from a service that has nothing to give.
 */
#include "platform/MessagingPlatform.h"

#include "app/AccountInfo.h"
#include "engine/Configuration.h"
#include "engine/Http.h"
#include "engine/Json.h"

namespace {

TaskOf<std::optional<Json>> Ask(const char* path, HttpRequest::Pairs fields) {
  HttpRequest request(Configuration::Text("messagingUrl") + path);
  request.timeout = 10;
  request.Form(fields);
  request.Send();
  // The request is a local of this coroutine; waiting here keeps it alive until its answer can be
  // read.
  co_await Until([&request] { return request.done(); });
  co_return request.succeeded() ? Json::Parse(request.text()) : std::nullopt;
}

}  // namespace

TaskOf<bool> MessagingPlatform::Available() {
  auto answer = co_await Ask("status", {});
  co_return answer && (*answer)["available"].As(false);
}

TaskOf<std::string> MessagingPlatform::GetToken() {
  auto answer = co_await Ask("token", {{"device", AccountInfo::inst().device_uid}});
  co_return answer ? (*answer)["token"].As<std::string>("") : "";
}

TaskOf<std::vector<MessagingPlatform::Data>> MessagingPlatform::Receive(std::string token) {
  auto answer = co_await Ask("messages", {{"token", token}});
  std::vector<Data> messages;
  if (!answer) co_return messages;
  for (auto& message : answer->items()) {
    Data& data = messages.emplace_back();
    for (auto& [key, value] : message.members()) data[key] = value.As<std::string>("");
  }
  co_return messages;
}
