#include "data/tables/GlobalResources.h"
#include "data/tables/TutorialData.h"
#include "data/tables/WordData.h"
#include "tests/data/FillTable.h"

TEST(data_texts, ForbiddenWordsBecomeStars) {
  struct {
    std::vector<const char*> allowed, forbidden;
    const char *text, *shown;
  } cases[] = {{{"abcd"}, {"bc"}, "xabcdbc", "xabcd**"},
               {{"a"}, {"xb"}, "xab", "*a*"},
               {{"ab"}, {"ab"}, "abab", "abab"},
               {{""}, {""}, "ab", "ab"},
               {{"草原"}, {"原", "海"}, "海の草原と原", "*の草原と*"},
               {{}, {"a"}, "", ""}};
  for (auto& [allowed, forbidden, text, shown] : cases) {
    std::vector<FilledRecord> ok, ng;
    for (auto* word : allowed) ok.push_back({{"OKWord", word}});
    for (auto* word : forbidden) ng.push_back({{"NGWord", word}});
    FillTable(gr().wordOKData, ok);
    FillTable(gr().wordNGChatData, ng);
    EXPECT_EQ(gr().wordNGChatData.ChangeString(text), shown) << text;
  }
}

TEST(data_texts, TutorialStepsFitTheWeaponOrAll) {
  TutorialData tutorial;
  FillTable(tutorial,
            {{{"id", 3}, {"version", 1}, {"rewardItems", 5, 2}}, {{"id", 3}, {"version", 1}, {"weaponCategory", 2}}});
  EXPECT_EQ(tutorial.Find(3, 1, 2)->KeyGet(), 12884902146);
  EXPECT_EQ(tutorial.Find(3, 1, 4)->rewardItems[0].item_amount, 2);
  EXPECT_EQ(tutorial.Find(3, 2, 2), nullptr);
}

TEST(data_texts, TipsSuitTheField) {
  TipsData tips;
  FillTable(tips, {{{"id", 1}, {"fieldNoMin", 1}, {"fieldNoMax", 100}},
                   {{"id", 2}, {"fieldNoMin", 101}, {"fieldNoMax", 200}}});
  EXPECT_EQ(tips.FindAll(500).size(), 2u);
  EXPECT_EQ(tips.FindAll(101)[0]->id, 2);

  TutorialTipsData pages;
  FillTable(pages, {{{"type", 2}, {"textId", 40}, {"title", "Skills"}, {"videoPath", "a.mp4"}},
                    {{"type", 2}, {"type_id", 1}}});
  StringTable::XlsDataDictionary[{"TutorialTips", 40, 1}] = "Artes";
  EXPECT_EQ(pages.Find(TutorialTipsElement::Type::Skill)[0]->title, "Artes");
  EXPECT_EQ(pages.Find(TutorialTipsElement::Type::Skill)[0]->videoPath, "videos/Tutorial/a.mp4");
  EXPECT_EQ(pages.Find(TutorialTipsElement::Type::Skill, 1).size(), 1u);
}
