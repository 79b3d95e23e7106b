#include "platform/Platform.h"
#include "platform/XMLSettingService.h"

namespace {

using platform_settings = PlatformTest;

TEST_F(platform_settings, VariantsAreChosenForTheClient) {
  struct Variant {
    std::string platform, shop, language, text;
  };
  struct {
    std::vector<Variant> variants;
    XMLSetting::Audience audience;
    std::string found;
  } cases[] = {
      {{{"", "", "en", "english"}, {"", "", "", "any"}}, {"PC", "Windows", "fr"}, "english"},
      {{{"", "", "en", "english"}, {"", "", "jp", "japanese"}}, {"PC", "Windows", "jp"}, "japanese"},
      {{{"iOS", "", "", "phone"}}, {"PC", "Windows", "en"}, ""},
      {{{"", "", "", "any"}}, {"iOS", "AppStore", "th"}, "any"},
      {{{"", "", "en", "any"}, {"PC", "", "jp", "desktop"}}, {"PC", "Windows", "en"}, ""},
      {{{"PC", "Steam", "", "a"}, {"PC", "", "", "b"}, {"PC", "", "", "c"}}, {"PC", "Windows", "en"}, "bc"},
  };
  for (auto& test : cases) {
    XMLSetting::Block<XMLSetting::Item_Str> block;
    for (auto& [platform, shop, language, text] : test.variants) {
      block.values.push_back({{{platform, shop, language}, text}});
    }
    std::string found;
    for (auto& item : block.FindAll(test.audience)) found += item.textValue;
    EXPECT_EQ(found, test.found);
    EXPECT_EQ(block.Find(test.audience).textValue, test.found.substr(0, test.found == "bc" ? 1 : test.found.npos));
  }
}

TEST_F(platform_settings, DocumentsAreFetchedAndABrokenOneLeavesNone) {
  auto& service = Services::mentenansSettingService();
  auto serve = [&](std::string text) {
    web.On("/resources/game_resources_pub/Maintenance.xml",
           [text](auto&) { return localworld::WebAnswer(text, "text/xml"); });
  };
  constexpr const char* document = R"(<Maintenance><EmergencyInfo>
    <Values><Value LangCode="en"><Enable>{}</Enable><InfoUrl>http://info/</InfoUrl></Value></Values>
    <General><Value><Enable>1</Enable><InfoUrl>http://general/</InfoUrl><Text>Closed</Text></Value></General>
    </EmergencyInfo><Later/></Maintenance>)";
  serve(fmt::format(document, "false"));
  EXPECT_TRUE(Result([&] { return service.Refresh(true); }));
  auto info = service.setting().emergencyInfo.currentValue();
  EXPECT_TRUE(info.enable);
  EXPECT_EQ(info.infoUrl, "http://info/");
  EXPECT_EQ(info.text, "Closed");

  serve(fmt::format(document, "perhaps"));
  EXPECT_TRUE(Result([&] { return service.Refresh(false); })) << "is kept";
  EXPECT_FALSE(Result([&] { return service.Refresh(true); }));
  EXPECT_FALSE(service.setting().emergencyInfo.currentValue().enable);
  serve("<Operation/>");
  EXPECT_FALSE(Result([&] { return service.Refresh(true); }));

  XMLSetting::Item_Bool item;
  for (auto& [text, value] : {std::pair("True", true), {" true ", true}, {"1", false}, {"", false}}) {
    item.textValue = text;
    EXPECT_EQ(item.value(), value) << text;
  }
}

}  // namespace
