/*
 * Answers settings by key from one JSON object in memory. Its first use reads assets/client.json
 * and lays the user's own client.json over it. Set() changes the object but writes no file, so
 * Load(), which reads both again, drops such changes. The folder methods find the user's places
 * and create them.
 */
#include "engine/Configuration.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using nlohmann::json;

/// A folder of our own in one of the user's standard places.
std::filesystem::path UserFolder(const char* variable, const char* placeInHome) {
  const char* place = std::getenv(variable);
  if (place && *place == '/') return std::filesystem::path(place) / "waylantern";  // others must be ignored
  // With HOME as /home/me and no variable set, settings go below /home/me/.config; without HOME,
  // below the working folder.
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home ? home : ".") / placeInHome / "waylantern";
}

json Read(const std::filesystem::path& path) {
  std::ifstream file(path);
  // Parsing without exceptions turns a missing or broken file into a value that is no object,
  // which ends as empty settings.
  json values = json::parse(file, nullptr, false);
  if (values.is_object()) return values;
  LogError("{} holds no settings that can be read", path.string());
  return json::object();
}

json ReadAll() {
  json values = Read("assets/client.json");
  auto own = UserFolder("XDG_CONFIG_HOME", ".config") / "client.json";
  // Replaces whole top-level keys; objects inside them aren't merged. A user without a file of
  // their own is no error.
  if (std::filesystem::exists(own)) values.update(Read(own));
  return values;
}

json& Values() {
  static json values = ReadAll();
  return values;
}

template <class T>
T Get(std::string_view key) {
  auto found = Values().find(key);
  bool isThere = found != Values().end();
  // The type is checked first because get() throws on a wrong one. A number may have a fraction:
  // 2.7 read as int gives 2.
  if (isThere && (std::is_same_v<T, std::string> ? found->is_string() : found->is_number())) return found->get<T>();
  LogError("client.json sets no {} \"{}\"", std::is_same_v<T, std::string> ? "text" : "number", key);
  return T();
}

}  // namespace

std::string Configuration::Text(std::string_view key) { return Get<std::string>(key); }
int Configuration::Number(std::string_view key) { return Get<int>(key); }
void Configuration::Set(std::string_view key, std::string value) { Values()[std::string(key)] = std::move(value); }
void Configuration::Set(std::string_view key, int value) { Values()[std::string(key)] = value; }
void Configuration::Load() { Values() = ReadAll(); }

std::filesystem::path Configuration::SettingsFolder() {
  auto folder = UserFolder("XDG_CONFIG_HOME", ".config");
  std::error_code ignored;  // nothing has to be there
  std::filesystem::create_directories(folder, ignored);
  return folder;
}

std::filesystem::path Configuration::DataFolder() {
  auto folder = UserFolder("XDG_DATA_HOME", ".local/share");
  // Throws if the folder can't be made, unlike SettingsFolder().
  std::filesystem::create_directories(folder);
  std::error_code ignored;  // it holds the account's key, which is nobody else's business
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
  return folder;
}

}  // namespace engine
