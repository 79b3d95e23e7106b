#pragma once

/// What a phone's system would tell.
class PluginUtil {
 public:
  /// The name under which the client is installed.
  static std::string GetAppliName();
  /// Free, where the client keeps its files.
  static int64_t AvailableStorageMB();
};
