#include "app/GameConstants.h"
#include "types/Version.h"

namespace {

struct app_constants : testing::Test {
  ~app_constants() override {
    runtimePlatform = RuntimePlatform::Linux;
    StringTable::languageType(LanguageType::Japanese);
    Culture::current = &Culture::japanese;
  }
};

TEST_F(app_constants, FollowLanguageAndPlatform) {
  StringTable::languageType(LanguageType::Russian);
  ServerInfo server = GameConstants::PublicServerInfo();
  EXPECT_EQ(server.proxyWebSiteCode, ProxyWebSiteCode::Eng);
  EXPECT_EQ(GameConstants::GetChatLanguageType(LanguageType::Russian), 1);
  EXPECT_EQ(GameConstants::GetLocaleSettingIndex(), 9);
  EXPECT_EQ(GameConstants::GetLocaleSettingIndex(LanguageType(99)), 1);
  EXPECT_EQ(GameConstants::ToLanguageCode(LanguageType::Taiwanese), "zh-TW");

  ServerInfo::currentServerInfo = server;
  std::string terms = server.ResourceServerXmlUrl() + "terms/Terms_";
  EXPECT_EQ(GameConstants::GetTermURL(LanguageType::Korean, true), terms + "Win_KR.txt");
  runtimePlatform = RuntimePlatform::Android;
  EXPECT_EQ(GameConstants::GetTermURL(LanguageType::Portuguese, false), terms + "And_PT.txt");
  EXPECT_TRUE(GameConstants::EnableLocaleOnPlatform(LanguageType::Thai));
  StringTable::languageType(LanguageType::Japanese);
  EXPECT_TRUE(GameConstants::MarketURL().ends_with("?from=googleplay"));
  runtimePlatform = RuntimePlatform::IPhone;
  EXPECT_EQ(GameConstants::GetTermURL(LanguageType::Korean, true), terms + "iOS_Review_KR.txt");
  runtimePlatform = RuntimePlatform::WindowsStore;
  EXPECT_FALSE(GameConstants::EnableLocaleOnPlatform(LanguageType::Thai));
  EXPECT_TRUE(GameConstants::EnableLocaleOnPlatform(LanguageType::Japanese));
}

TEST_F(app_constants, VersionsCompare) {
  for (auto text : {"", "8", "8.", "8.a", "8..1", "1.2.3.4.5", "-1.0", "99999999999.0"}) {
    EXPECT_FALSE(Version::Parse(text)) << text;
  }
  EXPECT_LT(*Version::Parse("8.0"), *Version::Parse("8.0.1.0"));
  EXPECT_LT(*Version::Parse("8.0.1.0"), *Version::Parse("8.0.10"));
}

}  // namespace
