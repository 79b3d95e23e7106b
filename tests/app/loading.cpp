#include "app/LoadProgressText.h"
#include "app/LoadingWindow.h"
#include "app/TipsViewer.h"
#include "core/StringTable.h"
#include "data/FillTable.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/TutorialData.h"

namespace {

TEST(app_loading, TipsGoRoundFromARandomOneAndFallBackToAll) {
  FillTable(gr().tipsData, {{{"id", 1}, {"fieldNoMin", 100}, {"fieldNoMax", 200}},
                            {{"id", 2}, {"fieldNoMin", 100}, {"fieldNoMax", 200}},
                            {{"id", 3}, {"fieldNoMin", 300}, {"fieldNoMax", 300}}});
  TipsSelecter tips;
  EXPECT_EQ(tips.Next(), nullptr);
  tips.SetElements(150);
  auto* first = tips.Next();
  auto* second = tips.GetNext();
  EXPECT_EQ(first->id + second->id, 3);
  EXPECT_EQ(tips.Next(), second);
  EXPECT_EQ(tips.Next(), first);
  EXPECT_EQ(tips.Prev(), second);
  std::set<int16_t> seen;
  tips.SetElements(999);
  for (int i = 0; i < 3; ++i) seen.insert(tips.Next()->id);
  EXPECT_EQ(seen, (std::set<int16_t>{1, 2, 3}));
}

TEST(app_loading, DotsGrowBehindTheText) {
  TestLoop loop;
  auto* object = SceneObject::Create("text");
  auto* dots = object->Add<LoadProgressText>();
  dots->targetText = object->Add<Label>();
  dots->targetText->text("Loading");
  std::vector<std::string> seen;
  for (int i = 0; i < 6; ++i) {
    loop.Frame(1);
    seen.push_back(dots->targetText->text().substr(7));
  }
  EXPECT_EQ(seen, (std::vector<std::string>{".   ", "..  ", "... ", "....", "....", ".   "}));
}

}  // namespace
