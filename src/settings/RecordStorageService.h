#pragma once
#include "types/DateTime.h"

/// Records in named blocks. This base keeps nothing: every record reads as the caller's default.
class RecordStorageService {
 public:
  class RecordBlock;
  virtual ~RecordStorageService() = default;
  /// Keeps the records in the local store.
  static std::unique_ptr<RecordStorageService> CreateLocalPrefsService();
  /// Without a key, the root block.
  virtual RecordBlock GetRecordBlock(std::string key = {}) const;
};

/// A view on the records whose keys begin with the block's key and "/". They last once someone has saved.
class RecordStorageService::RecordBlock {
 public:
  /// For bool, whole numbers of 8 to 64 bits, float, double, text, Vector2, Vector3, DateTime and enumerations. What
  /// doesn't convert reads as the default.
  template <class T>
  T Get(const std::string& key, const T& defaultValue = T()) const {
    if constexpr (std::is_enum_v<T>) {
      return static_cast<T>(Get(key, static_cast<int32_t>(defaultValue)));
    } else {
      return Read(key, defaultValue);
    }
  }
  template <class T>
  void Set(const std::string& key, const T& value) {
    if constexpr (std::is_enum_v<T>) {
      Write(key, static_cast<int32_t>(value));
    } else {
      Write(key, value);
    }
  }
  bool HasKey(const std::string& key) const;
  void Delete(const std::string& key);
  /// Empties the whole local store, the options and all other blocks included.
  void DeleteAll();
  void Save();

  const std::string& parentKey() const { return parent; }
  RecordBlock GetRecordBlock(const std::string& key) const { return {ToFullKey(key), keeps}; }

 private:
  friend class RecordStorageService;
  friend class LocalPrefsService;
  RecordBlock(std::string parentKey, bool keeps) : parent(std::move(parentKey)), keeps(keeps) {}
  std::string ToFullKey(const std::string& key) const { return parent.empty() ? key : parent + "/" + key; }
  template <class T>
  T Read(const std::string& key, const T& defaultValue) const;
  template <class T>
  void Write(const std::string& key, const T& value);
  std::string parent;
  bool keeps;
};
