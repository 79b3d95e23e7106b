#include "app/GameConstants.h"

#include "app/GameSystemBase.h"
#include "engine/Configuration.h"

namespace {

/// What differs between the languages, in the order of `LanguageType`.
struct Language {
  const char* code;
  const char* resourcePrefix;
  const char* termsTag;
  int settingIndex;
  int32_t chatBit;
  ProxyWebSiteCode site;
  const char* serverName;
};
constexpr Language languages[] = {
    {"ja", "_JP", "JP", 0, 2, ProxyWebSiteCode::Jp, "[本番]日本"},
    {"ko", "_KR", "KR", 2, 8, ProxyWebSiteCode::Kr, "[本番]韓国"},
    {"zh-CN", "_CN", "CH", 3, 32, ProxyWebSiteCode::Cn, "[本番]中国"},
    {"en", "_EN", "EN", 1, 4, ProxyWebSiteCode::Eng, "[本番]英語"},
    {"zh-TW", "_TW", "TW", 4, 16, ProxyWebSiteCode::Tw, "[本番]台湾"},
    {"th", "_TH", "TH", 5, 256, ProxyWebSiteCode::Thailand, "[本番]タイ"},
    {"fr", "_EN", "EN", 6, 1, ProxyWebSiteCode::Eng, "[本番]英語"},
    {"de", "_EN", "EN", 7, 1, ProxyWebSiteCode::Eng, "[本番]英語"},
    {"pt", "_PT", "PT", 8, 64, ProxyWebSiteCode::Pt, "[本番]ポルトガル"},
    {"ru", "_EN", "EN", 9, 1, ProxyWebSiteCode::Eng, "[本番]英語"},
    {"es", "_ES", "ES", 10, 128, ProxyWebSiteCode::Es, "[本番]スペイン"},
    {"id", "_ID", "ID", 11, 512, ProxyWebSiteCode::Id, "[本番]インドネシア"},
};
constexpr Language unknownLanguage = {"en", "_EN", "EN", 1, 1, ProxyWebSiteCode::Eng, "[本番]英語"};

const Language& Of(LanguageType language) {
  auto index = static_cast<size_t>(language);
  return index < std::size(languages) ? languages[index] : unknownLanguage;
}

bool IsDesktop() {
  return runtimePlatform == RuntimePlatform::Linux || runtimePlatform == RuntimePlatform::Windows ||
         runtimePlatform == RuntimePlatform::MacOS;
}

}  // namespace

ServerInfo GameConstants::PublicServerInfo() {
  const Language& language = Of(StringTable::languageType());
  return {.serverGroupNo = 120,
          .name = language.serverName,
          .host = Configuration::Text("gameServerHost"),
          .port = Configuration::Number("gameServerPort"),
          .resourceServerUrl = Configuration::Text("resourceServerUrl"),
          .resourceDirPathForVersion = "game_resources_pub/",
          .datFileName = "dat.zip",
          .webAPIHttpHost = Configuration::Text("webApiHost"),
          .proxyWebSiteCode = language.site};
}

std::string GameConstants::WebAPIHttpHost() { return ServerInfo::currentServerInfo->webAPIHttpHost; }

std::string GameConstants::WebResURL() {
  return GameSystemBase::isDevelopServer() ? "" : Configuration::Text("webResourceUrl");
}

/// The official site; in Japanese it learns through which shop the client came.
std::string GameConstants::MarketURL() {
  constexpr const char* shops[] = {
      "", "?from=dunmere", "?from=googleplay", "?from=amazon", "?from=windows", "?from=winapp"};
  bool japanese = StringTable::languageType() == LanguageType::Japanese;
  return Configuration::Text("officialSiteUrl") + (japanese ? shops[GetPlatformSettingIndex()] : "");
}

std::string GameConstants::GetTermURL(LanguageType language, bool isReview) {
  const char* platform = "And";
  if (IsDesktop()) platform = "Win";
  if (runtimePlatform == RuntimePlatform::IPhone) platform = isReview ? "iOS_Review" : "iOS";
  return fmt::format("{}terms/Terms_{}_{}.txt", ServerInfo::currentServerInfo->ResourceServerXmlUrl(), platform,
                     Of(language).termsTag);
}

std::string GameConstants::GetResourceDirPath(RuntimePlatform platform) {
  const char* folder = "win";
  if (platform == RuntimePlatform::Android) folder = "android";
  if (platform == RuntimePlatform::IPhone) folder = "ios";
  if (platform == RuntimePlatform::WindowsStore) folder = "winapp";
  return fmt::format("{}{}/", folder, Configuration::Text("resourceBundleBuildVersion"));
}

const std::string& GameConstants::ResourceDirPath() {
  if (SelResDirPath.empty()) SetResourceDirPath(runtimePlatform);
  return SelResDirPath;
}

int GameConstants::LoginBonusResetHour() { return GameSystemBase::isDevelopServer() ? 13 : 5; }

std::string GameConstants::WebAPIPlatformCode() {
  if (IsDesktop()) return "pc";
  if (runtimePlatform == RuntimePlatform::Android) return "android";
  return runtimePlatform == RuntimePlatform::IPhone ? "iphone" : "";
}

std::string GameConstants::WebAPIDistributionCode() {
  if (IsDesktop()) return "windows";
  return GameSystemBase::IsGoogleplayPlatform() ? "googleplay" : "dunmere";
}

int GameConstants::GetPlatformSettingIndex() {
  switch (runtimePlatform) {
    case RuntimePlatform::Android:
      return 2;
    case RuntimePlatform::Windows:
      return 4;
    case RuntimePlatform::WindowsStore:
      return 5;
    default:
      return 0;
  }
}

int GameConstants::GetLocaleSettingIndex(LanguageType language) { return Of(language).settingIndex; }

/// A build for the Windows Store is Japanese only.
bool GameConstants::EnableLocaleOnPlatform(LanguageType language) {
  return GameSystemBase::DevelopFlag || language == LanguageType::Japanese || GetPlatformSettingIndex() % 2 == 0;
}

int32_t GameConstants::GetChatLanguageType(LanguageType language) { return Of(language).chatBit; }
std::string GameConstants::ToLanguageCode(LanguageType language) { return Of(language).code; }

std::string GameConstants::GetLanguageName(LanguageType language) {
  static constexpr const char* names[] = {"日本語",    "한국어",  "简体中文", "English",
                                          "繁體中文",  "ไทย",     "Français", "Deutsch",
                                          "Português", "Русский", "Español",  "Bahasa Indonesia"};
  auto index = static_cast<size_t>(language);
  return index < std::size(names) ? names[index] : "";
}

std::string GameConstants::multiLangResPrefix() {
  return StringTable::languageType() == LanguageType::Japanese ? "_JP" : "_EN";
}
std::string GameConstants::multiAllLangResPrefix() { return Of(StringTable::languageType()).resourcePrefix; }
