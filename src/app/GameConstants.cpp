#include "app/GameConstants.h"

#include "app/GameSystemBase.h"
#include "core/LanguageNames.h"
#include "engine/Configuration.h"

namespace {

bool IsDesktop() {
  return runtimePlatform == RuntimePlatform::Linux || runtimePlatform == RuntimePlatform::Windows ||
         runtimePlatform == RuntimePlatform::MacOS;
}

}  // namespace

ServerInfo GameConstants::PublicServerInfo() {
  const Language& language = RowOf(StringTable::languageType());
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
                     RowOf(language).termsTag);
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

int GameConstants::GetLocaleSettingIndex(LanguageType language) { return RowOf(language).settingIndex; }

/// A build for the Windows Store is Japanese only.
bool GameConstants::EnableLocaleOnPlatform(LanguageType language) {
  return GameSystemBase::DevelopFlag || language == LanguageType::Japanese || GetPlatformSettingIndex() % 2 == 0;
}

int32_t GameConstants::GetChatLanguageType(LanguageType language) { return RowOf(language).chatBit; }
std::string GameConstants::ToLanguageCode(LanguageType language) { return RowOf(language).code; }

std::string GameConstants::GetLanguageName(LanguageType language) { return RowOf(language).ownName; }

std::string GameConstants::multiLangResPrefix() {
  return StringTable::languageType() == LanguageType::Japanese ? "_JP" : "_EN";
}
std::string GameConstants::multiAllLangResPrefix() { return RowOf(StringTable::languageType()).resourcePrefix; }
