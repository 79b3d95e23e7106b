#pragma once
#include "core/StringTable.h"

enum class ProxyWebSiteCode : uint8_t;

constexpr int32_t LANGUAGE_COUNT = static_cast<int32_t>(LanguageType::Indonesian) + 1;

/// What differs between the languages. A new one is a row in the table of these.
struct Language {
  const char* name;     ///< as in the names of its files
  const char* ownName;  ///< as its speakers call it
  const char* code;
  const char* locale;     ///< as tables and the shop name it
  SystemLanguage system;  ///< English where no device chooses the language by itself
  const char* resourcePrefix;
  const char* termsTag;
  int settingIndex;
  int32_t chatBit;
  int32_t pushNumber;
  ProxyWebSiteCode site;
  const char* serverName;
};
/// For a number that no language has, it is English without names.
const Language& RowOf(LanguageType language);

/// As in the names of the language's files: "Japanese".
std::string LanguageName(LanguageType language);

/// Whether the language has a text for it. To ask for one that is missing is an error.
bool HasWording(std::string_view key);
