#include "core/LanguageNames.h"

#include "app/ServerInfo.h"
#include "engine/Names.h"

namespace {

using System = SystemLanguage;
using Site = ProxyWebSiteCode;

// clang-format off
constexpr Language languages[] = {
    {"Japanese", "日本語", "ja", "jp", System::Japanese, "_JP", "JP", 0, 2, 1, Site::Jp, "[本番]日本"},
    {"Korean", "한국어", "ko", "kr", System::Korean, "_KR", "KR", 2, 8, 3, Site::Kr, "[本番]韓国"},
    {"Chinese", "简体中文", "zh-CN", "cn", System::ChineseSimplified, "_CN", "CH", 3, 32, 5, Site::Cn, "[本番]中国"},
    {"English", "English", "en", "en", System::English, "_EN", "EN", 1, 4, 2, Site::Eng, "[本番]英語"},
    {"Taiwanese", "繁體中文", "zh-TW", "tw", System::ChineseTraditional, "_TW", "TW", 4, 16, 4, Site::Tw, "[本番]台湾"},
    {"Thai", "ไทย", "th", "th", System::Thai, "_TH", "TH", 5, 256, 11, Site::Thailand, "[本番]タイ"},
    {"French", "Français", "fr", "fr", System::English, "_EN", "EN", 6, 1, 6, Site::Eng, "[本番]英語"},
    {"German", "Deutsch", "de", "de", System::English, "_EN", "EN", 7, 1, 7, Site::Eng, "[本番]英語"},
    {"Portuguese", "Português", "pt", "pt", System::Portuguese, "_PT", "PT", 8, 64, 9, Site::Pt, "[本番]ポルトガル"},
    {"Russian", "Русский", "ru", "ru", System::English, "_EN", "EN", 9, 1, 8, Site::Eng, "[本番]英語"},
    {"Spanish", "Español", "es", "es", System::Spanish, "_ES", "ES", 10, 128, 10, Site::Es, "[本番]スペイン"},
    {"Indonesian", "Bahasa Indonesia", "id", "id", System::Indonesian, "_ID", "ID", 11, 512, 12, Site::Id, "[本番]インドネシア"},
};
constexpr Language unknownLanguage =
    {"", "", "en", "", System::English, "_EN", "EN", 1, 1, 3, Site::Eng, "[本番]英語"};
// clang-format on
static_assert(hasRowForEach<LanguageType, std::size(languages)> && std::size(languages) == LANGUAGE_COUNT);

}  // namespace

const Language& RowOf(LanguageType language) {
  auto index = static_cast<size_t>(language);
  return index < std::size(languages) ? languages[index] : unknownLanguage;
}

std::string LanguageName(LanguageType language) {
  const char* name = RowOf(language).name;
  return *name ? name : "Japanese";
}
