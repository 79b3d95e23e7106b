#pragma once
#include "core/Format.h"

enum class LanguageType : int32_t {
  Japanese,
  Korean,
  Chinese,  ///< simplified script
  English,
  Taiwanese,  ///< traditional script
  Thai,
  French,
  German,
  Portuguese,
  Russian,
  Spanish,
  Indonesian,
};

/// A language as the device's system names it.
enum class SystemLanguage : uint8_t {
  Japanese,
  Korean,
  ChineseSimplified,
  ChineseTraditional,
  English,
  Thai,
  Portuguese,
  Spanish,
  Indonesian,
  Other,
};

/// The texts of the chosen display language. A text that is missing is empty.
class StringTable {
 public:
  /// The key of a wording that the client names itself: `Text::SystemUI1`. The language files may hold more.
  struct TableData {
    std::string_view name;
    bool operator==(const TableData&) const = default;
  };

  static LanguageType languageType() { return m_languageType; }
  static void languageType(LanguageType value);
  static SystemLanguage systemLanguage();

  static const std::string& GetStringTable(TableData tableData);
  static const std::string& GetStringTable(std::string_view keyStr);
  static const std::string& GetString(TableData tableData) { return GetStringTable(tableData); }
  /// A wording that ships with the client. The default is not used.
  static const std::string& GetSystemString(std::string_view keyStr, std::string_view = {}) {
    return GetStringTable(keyStr);
  }
  template <class... Values>
  static std::string GetStringFormat(TableData tableData, const Values&... args) {
    return Format(GetStringTable(tableData), args...);
  }
  static void StringTableSetValue(std::string_view name, std::string val);
  static std::string TrimDoubleQuotes(std::string_view _base_text);

  // Language files. A load works for 33 ms in a frame and reports how far it is, at the end with 1. It throws when the
  // archive had no such file.
  using File = std::optional<std::vector<uint8_t>>;
  using Progress = Function<void(float)>;
  /// The translated texts of the master data take the place of those loaded before.
  static Task StringTableLoad(File bytes, Progress dst = {});
  /// The wordings take the place of those loaded before, over those that ship with the client.
  static Task WordingDataLoad(File bytes, Progress dst = {});
  static void SystemWordingDataLoad();
  /// Lines of the form `Key = text`.
  static void ReadWordings(const std::string& path);
  static std::string GetLanguageZipName();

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

 private:
  static inline LanguageType m_languageType = LanguageType::Japanese;
};

using TextKey = StringTable::TableData;
/// Declares the key of a wording; core/Wordings.h and core/wordings/ list them all.
#define WORDING(key) inline constexpr TextKey key{#key};

/// A wording in the player's language.
inline const std::string& Say(TextKey key) { return StringTable::GetStringTable(key); }
inline const std::string& Say(std::string_view key) { return StringTable::GetStringTable(key); }
/// The same with its values filled in.
template <class Key, class... Values>
requires(sizeof...(Values) > 0) std::string Say(const Key& key, const Values&... values) {
  return Format(Say(key), values...);
}
