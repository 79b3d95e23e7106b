#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

/// What a deployment sets, such as hosts, ports and URLs: assets/client.json, and over it the file of the same name in
/// the user's configuration folder.
class Configuration {
 public:
  static std::string Text(std::string_view key);
  static int Number(std::string_view key);
  /// For this run only, as for a server that took any free port.
  static void Set(std::string_view key, std::string value);
  static void Set(std::string_view key, int value);
  /// Reads the files again.
  static void Load();

  /// Where the user's client.json may lie.
  static std::filesystem::path SettingsFolder();
  /// Where the client keeps its own files; it exists.
  static std::filesystem::path DataFolder();
};

}  // namespace engine
