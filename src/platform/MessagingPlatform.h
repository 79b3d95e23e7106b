#pragma once

/// Notifications from outside, fetched from the service that the settings name.
class MessagingPlatform {
 public:
  using Data = std::map<std::string, std::string>;
  static TaskOf<bool> Available();
  /// The address of this device there; empty when it can't be had.
  static TaskOf<std::string> GetToken();
  /// Those that came since the last time.
  static TaskOf<std::vector<Data>> Receive(std::string token);
};
