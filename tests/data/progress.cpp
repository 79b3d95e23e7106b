/*
 * Checks the tables behind a player's progress: banners, the book, arena ranks and rewards, battle
 * royal modes, the battle pass, levels and login bonuses. Many lookups don't need an exact row but
 * take the nearest fitting one, add up costs or fall back to a general row, and the tests pin down
 * where those edges lie. The modes use the shared tables behind gr(), the other tests fill a table
 * of their own.
 */
#include "data/tables/ArenaData.h"
#include "data/tables/BannerData.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/ConstData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/LevelsData.h"
#include "data/tables/PictorialBookData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "tests/data/FillTable.h"

using namespace std::chrono_literals;

TEST(data_progress, BannersSuitTheDayAndTheLanguage) {
  StringTable::languageType(LanguageType::Japanese);
  BannerData banners;
  // Banner 3 is for another platform. Banner 4 starts at exactly the moment asked for below and
  // isn't shown yet. The two left over stand by priority, the highest first.
  FillTable(banners, {{{"id", 1}, {"priority", 5}, {"windows", "true"}, {"popupText", "New!"}},
                      {{"id", 2},
                       {"priority", 9},
                       {"windows", "true"},
                       {"bannerURL", "banner/event.png"},
                       {"bannerURL_LanguageType", 2}},
                      {{"id", 3}, {"android", "true"}},
                      {{"id", 4}, {"windows", "true"}, {"startDateTime", "2030/1/1"}}});
  auto shown = banners.FindDisplayAll(std::chrono::local_days{2030y / 1 / 1});
  ASSERT_EQ(shown.size(), 2u);
  // The language goes between the name and the extension, because this row asks for a picture in
  // each language.
  EXPECT_EQ(shown[0]->GetBannerURL(), "banner/event_JP.png");
  EXPECT_EQ(shown[0]->GetPopupURL(), "");
  EXPECT_EQ(shown[1]->popupText, "New!");
}

TEST(data_progress, ExperienceRaisesObjectsOfTheBook) {
  PictorialBookObjectLevelData levels;
  FillTable(
      levels,
      {{{"id", 1}, {"level", 1}}, {{"id", 1}, {"level", 2}, {"exp", 100}}, {{"id", 1}, {"level", 3}, {"exp", 200}}});
  // Here "exp" is the price of reaching a level, not of leaving it as with items. 50 + 300 pays
  // 100 for level 2 and 200 for level 3 and leaves 50. 50 + 240 pays only the 100, and 190 isn't
  // enough for the next.
  for (auto [added, level, left] : {std::tuple(300, 3, 50), {240, 2, 190}, {10, 1, 60}}) {
    auto [element, rest] = levels.FindAddExp(1, 1, 50, added);
    EXPECT_EQ(element->level, level);
    EXPECT_EQ(rest, left);
  }
  // Without rows for the id nothing is paid, and 50 + 7 comes back whole.
  EXPECT_EQ(levels.FindAddExp(2, 1, 50, 7).second, 57);
}

TEST(data_progress, RanksFormALadder) {
  ArenaRankData ranks;
  FillTable(ranks, {{{"rank", 1}, {"subRank", 1}, {"rankName", "Iron"}, {"textId", 7}},
                    {{"rank", 1}, {"subRank", 2}, {"rankName", "Steel"}},
                    {{"rank", 2}, {"subRank", 1}, {"needInspection", 500}}});
  EXPECT_EQ(ranks.maxRank(), 2);
  EXPECT_EQ(ranks.GetMaxSubRank(1), 2);
  // A rank without rows still has one sub rank.
  EXPECT_EQ(ranks.GetMaxSubRank(5), 1);
  EXPECT_EQ(ranks.GetRankName(1), "Iron");
  EXPECT_TRUE(ranks.IsMaxRank(2, 1));
  // The highest sub rank of rank 1 isn't the top, because rank 2 exists.
  EXPECT_FALSE(ranks.IsMaxRank(1, 2));
  EXPECT_FALSE(ranks.IsUnlockArena({.rank = 2, .sub_rank = 1}, 499));
  FillTable(ranks, {{{"rank", 1}, {"subRank", 1}}});
  EXPECT_EQ(ranks.maxRank(), 1) << "nothing is left of the earlier file";
}

TEST(data_progress, PlacesAreRewarded) {
  ArenaRewardData rewards;
  FillTable(rewards, {{{"id", 1}, {"ranking", 10}, {"gold", 1}},
                      {{"id", 1}, {"ranking", 1}, {"gold", 9}, {"rewards", 5, 2}},
                      {{"id", 1}, {"ranking", 3}, {"gold", 3}},
                      {{"id", 1}, {"rank", 4}, {"gold", 4}}});
  // A row holds from its place down to the next row's: place 5 lies between 3 and 10 and gets the
  // gold of 3. Place 0 is before the first row and gets nothing.
  EXPECT_EQ(rewards.GetRankingRewards(1, 5).first, 3);
  EXPECT_EQ(rewards.GetRankingRewards(1, 1).second[0].item_amount, 2);
  EXPECT_TRUE(rewards.GetRankingRewards(1, 0).second.empty());
  // Ranks work the same way: 9 has no row and takes that of 4.
  EXPECT_EQ(rewards.GetRankRewards(1, 9).first, 4);
  EXPECT_EQ(rewards.GetRankingElements(1)[0]->ranking, 1);
}

TEST(data_progress, ModesSuitThePlayersPower) {
  // The constants are shared and may still hold rows of an earlier test, so they are emptied
  // first.
  FillTable(gr().constData, {});
  FillTable(gr().pvPvEBattleRoyalData, {{{"id", 1}, {"type", 1}, {"marketTier", 2}, {"needInspection", 0}},
                                        {{"id", 2}, {"type", 1}, {"marketTier", 4}, {"needInspection", 100}},
                                        {{"id", 3}, {"type", 2}, {"rankLimitMin", 50}, {"rankLimitMax", 60}}});
  auto *low = gr().pvPvEBattleRoyalData.Find(1), *high = gr().pvPvEBattleRoyalData.Find(2);
  // A power of 99 reaches only the first mode. From 100 on the second is within reach, which moves
  // the player on to its tier and out of the lower one.
  EXPECT_TRUE(low->IsDungeonTierWithinRange(99));
  EXPECT_FALSE(low->IsDungeonTierWithinRange(100));
  EXPECT_TRUE(high->IsDungeonTierWithinRange(100));
  EXPECT_TRUE(high->IsDungeonTierWithinRange(-1)) << "without a mode in reach the tier reached is 0";
  // Only the constants are filled again. The modes stay as they are, so low and high can still be
  // used.
  FillTable(gr().constData, {{{"const_name", "PvPvEBattleRoyal_MatchingEnableTierMax"}, {"value", 1}}});
  EXPECT_TRUE(low->IsDungeonTierWithinRange(100));
  // Rank 1 lies below the limits of 50 to 60, and the mode is found all the same.
  EXPECT_EQ(gr().pvPvEBattleRoyalData.FindInRank(PvPvEBattleRoyalElement::Type::Normal_Obsolete, 1)->id, 3);
}

TEST(data_progress, ObjectsLookDifferentToFriendAndFoe) {
  PvPvEBattleRoyalObjectsData objects;
  FillTable(objects, {{{"id", 5}, {"interactTimeSec", 2500}, {"overheadDispDist", 30}}, {{"id", 5}, {"target", 201}}});
  EXPECT_EQ(objects.Find(5, 201)->target, 201);
  // 202 has no row of its own and gets the one without a target, the same as asking for 0.
  EXPECT_EQ(objects.Find(5, 202), objects.Find(5, 0));
  EXPECT_EQ(objects.Find(5, 0)->interactTimeSec, 2.5f);
  // The distance is kept squared, 30 * 30, so it can be compared with a squared length without
  // taking a root.
  EXPECT_EQ(objects.Find(5, 0)->overheadDispDistSqr, 900);
}

TEST(data_progress, MessagesHaveTheirTime) {
  PvPvEBattleRoyalInGameMessageData messages;
  FillTable(messages, {{{"field_no", 1}, {"beginTme", "00:01:30"}, {"endTime", "soon"}}});
  EXPECT_EQ(messages.Find(1)[0]->beginTme, 90);
  // A text that isn't a time gives the lowest number, which can't be mistaken for a real second,
  // as 0 could.
  EXPECT_EQ(messages.Find(1)[0]->endTime, INT32_MIN);
  auto span = [](const char* text) { return DataAbstract<>::ParseTimeSpan(text, 0s); };
  // Days stand before the dot, then hours, minutes and seconds. A fraction of a second is cut off,
  // so -5.9 becomes -5. A number alone means days. Hours end at 23 and minutes at 59, and anything
  // beyond gives the fallback.
  EXPECT_EQ(span("1.02:03:04"), 24h + 2h + 3min + 4s);
  EXPECT_EQ(span("-0:00:05.9"), -5s);
  EXPECT_EQ(span("2"), 48h);
  for (auto* text : {"", "24:00", "1:60", "1:2:3:4", "x"}) EXPECT_EQ(span(text), 0s) << text;
}

TEST(data_progress, BattlePassEndsWithItsLastLevel) {
  BattlePassSeasonLevelsData levels;
  FillTable(levels, {{{"tableId", 1},
                      {"level", 1},
                      {"rewardItem", 7, 2},
                      {"premiumRewardItems", 7, 3, 9, 0},
                      {"premiumRewardGold", 10, 5}},
                     {{"tableId", 1}, {"level", 2}}});
  // The next level is one higher, but never below the first or above the last: -3 gives 1 and 70
  // gives 2.
  for (auto [now, next] : {std::pair(-3, 1), {0, 1}, {1, 2}, {2, 2}, {70, 2}})
    EXPECT_EQ(levels.FindNextLevel(1, now)->level, next);
  auto items = levels.GetAllItems(1);
  ASSERT_EQ(items.size(), 1u);
  // Item 7 is a normal reward of 2 and a premium one of 3, which are added up in one entry. Item 9
  // has an amount of 0 and is left out.
  EXPECT_EQ(items[0].item_amount, 5);
  // The two gold cells are added up, 10 + 5.
  EXPECT_EQ(levels.Find(1, 1)->premiumRewardGold, 15);
}

TEST(data_progress, LevelsCostExperience) {
  LevelsData levels;
  FillTable(levels, {{{"level", 1}}, {{"level", 2}, {"needExpToThisLv", 10}}, {{"level", 3}, {"needExpToThisLv", 20}}});
  // The price stands in the row of the level it leads to, so leaving 2 costs the 20 of level 3.
  // From the last level there is no next row, hence -1.
  EXPECT_EQ(levels.GetNeedExpToNextLv(2), 20);
  EXPECT_EQ(levels.GetNeedExpToNextLv(3), -1);
  // The sum for level 2 takes in the step to level 3 as well: 10 + 20.
  EXPECT_EQ(levels.GetSumExpToLv(2), 30);
  EXPECT_EQ(levels.maxLv(), 3);
}

TEST(data_progress, LoginBonusesReadOldAndNewFiles) {
  // Packed by hand, because FillTable writes only its newest version. The old layout has a single
  // byte for the amount, here 3, so the 300 below would not fit into it.
  Bytes record{0, 0, 0, 1, 0, 0, 0, 7, 0, 0, 0, 5, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0};
  LoginBonusDetailData details;
  details.Create(DataAbstract<>::WriteFile({1, 0, 0}, std::vector<Bytes>{record}));
  EXPECT_EQ(details.Find(1, 7)->item_amount_1, 3);
  FillTable(details, {{{"bonus_id", 1}, {"day", 7}, {"item_amount_1", 300}}, {{"bonus_id", 1}, {"day", 7}}});
  // Both rows are for day 7. The first one is taken as the final day, since the second has no
  // amount.
  EXPECT_EQ(details.GetFinalDay(1)->item_amount_1, 300);
  EXPECT_EQ(details.GetFinalDay(2), nullptr);
}
