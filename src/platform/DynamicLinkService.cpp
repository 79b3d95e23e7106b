#include "platform/DynamicLinkService.h"

#include "data/DataText.h"
#include "engine/Links.h"
#include "platform/DnmAuthService.h"
#include "platform/MessagingPlatform.h"

Task DynamicLinkService::Initialize() {
  isMessagingPlatformAvailable = co_await MessagingPlatform::Available();
  Links::Listen();
  Links::arrived.Add(this, &DynamicLinkService::OnDynamicLink);
  if (!Links::first.empty()) OnDynamicLink(Links::first);
}

void DynamicLinkService::OnDynamicLink(const std::string& url) {
  if (url.starts_with(DnmAuthService::urlScheme)) return;
  influx_route_code = inviter_id = event_id = "";
  size_t question = url.find('?');
  if (question == url.npos) return;
  std::string query = url.substr(question + 1);
  query.resize(std::min(query.size(), query.find('#')));
  for (auto& pair : SplitText(query, '&')) {
    size_t equals = pair.find('=');
    if (equals == pair.npos) continue;
    std::string name = pair.substr(0, equals), value = pair.substr(equals + 1);
    value.resize(std::min(value.size(), value.find('=')));
    if (name == "influx_route_code") influx_route_code = value;
    if (name == "inviter_id") inviter_id = value;
    if (name == "event_id") event_id = value;
  }
}
