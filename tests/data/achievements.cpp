/*
 * Fills tables through FillTable and checks what achievements, recipes and shop items make of
 * their columns: rewards, counts, languages, towers and triggers. The first tests work on a table
 * of their own. The last one fills the shared tables behind gr(), because recipes take product
 * names and achievements from there. The language set with StringTable::languageType is shared as
 * well and stays set when a test ends.
 */
#include "data/tables/AchievementData.h"
#include "data/tables/ClientRecipesData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ShopItemData.h"
#include "tests/data/FillTable.h"

using Reward = AchievementElement::RewardInfo;
using RewardType = AchievementElement::RewardType;

TEST(data_achievements, RewardsStandInTheOrderOfTheirColumns) {
  AchievementData achievements;
  // The tags take the cells of "value" by number: [tag2] becomes "12" and [tag1] "wolves", while
  // [tag3] stays as written because no third cell is filled. The cells of "items" are pairs of
  // number and amount. Of (5, 0), (0, 3) and (7, 2) only the last gives a reward, since a pair
  // with a 0 on either side is dropped.
  FillTable(achievements, {{{"achive_no", 1},
                            {"name", "Slay [tag2] of [tag1], [tag3]"},
                            {"kind", 2},
                            {"value", "wolves", "12"},
                            {"money", 100},
                            {"items", 5, 0, 0, 3, 7, 2},
                            {"otherReward", 102, 0, 0},
                            {"characterTitleId", 12},
                            {"battlePassExp", 9},
                            {"endDate", "never"}}});
  auto* achievement = achievements.Find(1);
  // The status points stay in the list with an amount of 0, unlike items. A title has no amount
  // column and counts as 1.
  EXPECT_EQ(achievement->rewards, (std::vector<Reward>{{RewardType::Money, 0, 100},
                                                       {RewardType::Item, 7, 2},
                                                       {RewardType::StatusPoint, 0, 0},
                                                       {RewardType::Title, 12, 1},
                                                       {RewardType::BattlePassExp, 0, 9}}));
  EXPECT_EQ(achievement->name, "Slay 12 of wolves, [tag3]");
  EXPECT_EQ(achievement->denominatorValue, 12);
  EXPECT_EQ(achievement->sortPriority, 1);
  EXPECT_EQ(achievement->endDate, DataAbstract<>::UnlimitEndDate);
}

TEST(data_achievements, KindsTellWhichValueIsTheCount) {
  AchievementElement achievement;
  // Each text is its own position, so a result of 2 says that the second value was taken. A result
  // of 0 means that the kind has no count among its values.
  achievement.value = {"1", "2", "3"};
  for (auto [kind, count] : {std::pair(0, 0), {1, 1}, {2, 2}, {3, 0}, {74, 3}, {85, 0}, {97, 2}, {98, 0}}) {
    achievement.kind = static_cast<int16_t>(kind);
    EXPECT_EQ(achievement.simulateDenominatorValue(), count) << kind;
  }
}

TEST(data_achievements, AreOfferedByLanguage) {
  AchievementData achievements;
  // Spaces and case don't matter in the list: "JP, kr" stands for both Japanese and Korean.
  FillTable(achievements, {{{"achive_no", 1}, {"permitLangCSV", "JP, kr"}}, {{"achive_no", 2}}});
  for (auto [language, offered] :
       {std::pair(LanguageType::Japanese, true), {LanguageType::Korean, true}, {LanguageType::English, false}}) {
    // The table is filled once and asked under three languages, so the language has to be looked
    // at when a row is asked for, not when it is read.
    StringTable::languageType(language);
    EXPECT_EQ(achievements.Find(1) != nullptr, offered);
  }
  // The loop ends with English, which hides the first achievement. Without this switch back it
  // wouldn't be counted below.
  StringTable::languageType(LanguageType::Japanese);
  EXPECT_EQ(achievements.FindAll(AchievementElement::Category::Main).size(), 2u);
}

TEST(data_achievements, TowersListTheirWaves) {
  // The second cell of "value" holds the tower and the third the wave, both as text. The last
  // argument lists the achievements that have to come first.
  auto tower = [](int32_t no, int32_t kind, const char* wave, int32_t priority, const char* after) {
    return FilledRecord{{"achive_no", no},
                        {"category", 8},
                        {"kind", kind},
                        {"value", "", "70", wave},
                        {"sortPriority", priority},
                        {"showConditionAchieveIds", after}};
  };
  AchievementData achievements;
  FillTable(achievements, {tower(1, 85, "", 0, ""), tower(2, 86, "10", 5, "1"), tower(3, 86, "2", 5, "9,x,1"),
                           tower(4, 86, "2", 6, ""), tower(5, 60, "1", 0, "1")});
  auto numbers = [](const AchievementData::List& list) {
    std::vector<int32_t> numbers;
    for (auto* achievement : list) numbers.push_back(achievement->achive_no);
    return numbers;
  };
  // Kind 85 is the one for clearing the tower. Its number, 1, is what 2, 3 and 5 name in
  // showConditionAchieveIds, even behind an unreadable entry as in "9,x,1".
  EXPECT_EQ(achievements.GetTowerClearAchieve(70)->achive_no, 1);
  EXPECT_EQ(numbers(achievements.GetTowerAchieves(70)), (std::vector{3, 2, 5}));
  // These lists hold kind 86, so 5 with its kind 60 is missing. 4 has the highest priority and
  // leads. 3 and 2 share priority 5 and stand in the order of their waves, 2 before 10, which a
  // comparison as text would turn round.
  EXPECT_EQ(numbers(achievements.GetTowerWaveAchieves(70, 0)), (std::vector{4, 3, 2}));
  EXPECT_EQ(numbers(achievements.GetTowerWaveAchieves(70, 10)), std::vector{2});
  EXPECT_TRUE(achievements.GetTowerAchieves(71).empty());
}

TEST(data_achievements, OpenRecipesAndShopLines) {
  FillTable(gr().achievementData, {{{"achive_no", 7}}});
  FillTable(gr().itemData, {{{"itemNo", 5}, {"jpName", "Rope"}}});
  FillTable(gr().clientRecipesData,
            {{{"recipe_no", 1}, {"recipeType", 2}, {"productInfo_item_no", 5}, {"triggerAchieveIds", "12,,0,x,7"}},
             {{"recipe_no", 2}, {"recipeType", 2}, {"recipe_name", "Strong rope"}, {"limitAmount", 5}},
             {{"recipe_no", 3}, {"recipeType", 2}, {"sortPriority", 9}}});
  auto& recipes = gr().clientRecipesData;
  auto* recipe = recipes.Find(1);
  EXPECT_EQ(recipe->recipe_name(), "Rope");
  ASSERT_EQ(recipe->triggerAchieveElements().size(), 2u);
  // Of "12,,0,x,7" the gap, the 0 and the x are dropped. 12 is a number without an achievement and
  // keeps its place as a null, so whoever walks this list has to expect nulls.
  EXPECT_EQ(recipe->triggerAchieveElements()[0], nullptr);
  EXPECT_EQ(recipe->triggerAchieveElements()[1]->achive_no, 7);
  EXPECT_EQ(recipes.Find(2)->recipe_name(), "Strong rope");
  // No limit type is filled in. The amount of 5 alone makes it a limit by amount.
  EXPECT_EQ(recipes.Find(2)->limitType, ClientRecipesElement::LimitType::Amount);
  // The recipe with priority 9 comes first although it was filled last.
  EXPECT_EQ(recipes.Find(ClientRecipesElement::RecipeType::Skill)[0]->recipe_no, 3);
  EXPECT_TRUE(recipes.evolutionRecipes().empty());
  FillTable(gr().shopItemData, {{{"shopNo", 1}, {"triggerAchieveIds", "0"}}});
  // A lone 0 names no achievement, so there is nothing to check.
  EXPECT_FALSE(gr().shopItemData.Find(1)[0]->needCheckTrigerAchieves());
}
