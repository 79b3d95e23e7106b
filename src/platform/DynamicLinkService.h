#pragma once

/// Keeps the codes of the link that brought the player here.
class DynamicLinkService : public Component {
 public:
  // Nothing until a link has arrived.
  std::optional<std::string> influx_route_code, inviter_id, event_id;
  /// Whether notifications can be had.
  bool isMessagingPlatformAvailable = false;
  Task Initialize();
  void OnDynamicLink(const std::string& url);
};
