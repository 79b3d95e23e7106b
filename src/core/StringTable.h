#pragma once

/// The texts of the chosen display language.
class StringTable {
 public:
  /// A text of the master data: its table's file, the record and the number of the text in it, 1 to 5.
  struct XlsDataKey {
    std::string xlsName;
    int32_t id = 0;
    int32_t offset = 0;
    bool operator==(const XlsDataKey&) const = default;
    struct Hash {
      size_t operator()(const XlsDataKey& key) const {
        return std::hash<std::string>()(key.xlsName) * 31 + std::hash<int64_t>()(key.id * 8ll + key.offset);
      }
    };
  };
  static inline std::unordered_map<XlsDataKey, std::string, XlsDataKey::Hash> XlsDataDictionary;
};
