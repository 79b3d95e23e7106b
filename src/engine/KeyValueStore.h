#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// Numbers and texts by key. Changes stay in memory until `Save`; a process that is killed leaves what was saved last.
class KeyValueStore {
 public:
  /// A damaged file is put aside, and the store starts empty. One that can't be written, as on a full disk, is read all
  /// the same, and every `Save` tries again.
  explicit KeyValueStore(std::filesystem::path file);
  ~KeyValueStore();

  /// The client's own store, in its data folder.
  static KeyValueStore& Local();
  /// The next use opens it again, as the next run will.
  static void CloseLocal() { local.reset(); }

  /// A key of another type reads as `fallback`.
  int32_t GetInt(std::string_view key, int32_t fallback = 0) const { return Get(key, fallback); }
  float GetFloat(std::string_view key, float fallback = 0) const { return Get(key, fallback); }
  std::string GetText(std::string_view key, std::string fallback = {}) const { return Get(key, std::move(fallback)); }
  void SetInt(std::string_view key, int32_t value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
  bool Has(std::string_view key) const { return values.contains(key); }
  void Delete(std::string_view key);
  void DeleteAll();

  /// All changes or, when it fails, none; they are then tried again by the next `Save`.
  bool Save();
  /// The last `Save` failed, as on a full disk.
  bool isFailing() const { return failing; }
  /// What there was before was damaged.
  bool startedAnew() const { return lostAll; }

 private:
  using Value = std::variant<int32_t, float, std::string>;
  struct Database;
  template <class T>
  T Get(std::string_view key, T fallback) const {
    auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : std::move(fallback);
  }
  void Set(std::string_view key, Value value);
  void ReadAll(Database& from);

  static inline std::unique_ptr<KeyValueStore> local;
  std::filesystem::path file;
  std::unique_ptr<Database> database;  // null while the file can't be written
  std::map<std::string, Value, std::less<>> values;
  std::set<std::string, std::less<>> changed;
  bool cleared = false;  // before the changes
  bool lostAll = false, failing = false;
};

}  // namespace engine
