#include "core/CommonUtilBase.h"
#include "app/GameConstants.h"
#include "core/LanguageNames.h"
#include "engine/Application.h"

bool CommonUtilBase::IsTouchDevice() {
  return runtimePlatform == RuntimePlatform::Android || runtimePlatform == RuntimePlatform::IPhone ||
         runtimePlatform == RuntimePlatform::WindowsStore;
}

LanguageType CommonUtilBase::GetTerminalLocale() {
  LanguageType language = LanguageOfLocale(Application::language());
  return GameConstants::EnableLocaleOnPlatform(language) ? language : LanguageType::English;
}

LanguageType CommonUtilBase::LanguageOfLocale(std::string locale) {
  std::ranges::transform(locale, locale.begin(), [](char c) { return c == '-' ? '_' : std::tolower(c); });
  std::string_view language = std::string_view(locale).substr(0, locale.find('_'));
  if (language != "zh") {
    for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
      const Language& row = RowOf(static_cast<LanguageType>(i));
      if (row.code == language && row.system != SystemLanguage::English) return static_cast<LanguageType>(i);
    }
    return LanguageType::English;
  }
  bool traditional = locale.starts_with("zh_tw") || locale.starts_with("zh_hk") || locale.starts_with("zh_mo") ||
                     locale.find("_hant") != locale.npos || locale.ends_with("_#hant");
  return traditional ? LanguageType::Taiwanese : LanguageType::Chinese;
}

std::string CommonUtilBase::GetLocaleCode(LanguageType languageType) { return RowOf(languageType).locale; }

bool CommonUtilBase::CheckPermitLocale(std::string_view permitLangCSV) {
  if (permitLangCSV.empty()) return true;
  std::string codes = ",", here = ',' + GetLocaleCode(StringTable::languageType()) + ',';
  for (unsigned char c : permitLangCSV) {
    if (!std::isspace(c)) codes += static_cast<char>(std::tolower(c));
  }
  return (codes + ',').find(here) != codes.npos;
}

std::string CommonUtilBase::GetSuffixOnLocale(LanguageType languageType) {
  std::string code = GetLocaleCode(languageType);
  return code.empty() ? code : '_' + code;
}

std::string CommonUtilBase::GetCultureCode(SystemLanguage lang) {
  return lang == SystemLanguage::Japanese ? "ja-JP" : "en-US";
}

const Culture& CommonUtilBase::GetDateCultureInfo() {
  return StringTable::systemLanguage() == SystemLanguage::Japanese ? Culture::japanese : Culture::english;
}
