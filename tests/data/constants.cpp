/*
 * Checks how ConstData turns rows of a name and some value cells into typed constants. Each getter
 * falls back to a built-in default when its row is missing or its cells don't fit, so a table may
 * hold just a few of the constants.
 */
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "tests/data/FillTable.h"

namespace {

// The values go into the cells of "value" from the first on, and the cells behind them stay as in
// a new record.
FilledRecord Const(const char* name, auto... values) { return {{"const_name", name}, {"value", values...}}; }

}  // namespace

TEST(data_constants, KeepTheirDefaultsWithoutATable) {
  ConstData consts;
  EXPECT_EQ(consts.mobDispMaxCount(), 25);
  EXPECT_EQ(consts.lobbyPlayerPosition(), (Vector3{0, -1.9f, -42.5f}));
  EXPECT_EQ(consts.mapPin_NearEnemy(), std::tuple(10.f, "treasure"));
  EXPECT_EQ(consts.dungeonShortcutItemNos(), std::vector{100000002});
  EXPECT_EQ(consts.GetGoldBoostItemEffect(5), 0);
  EXPECT_EQ(consts.arenaWinEmotionNo(), 15);
  EXPECT_EQ(consts.GetValue("Unknown", 7), 7);
}

TEST(data_constants, AreReadAgainWhenTheTableIsFilledAgain) {
  ConstData consts;
  // Read before the table is filled, so that a value remembered from here would show up below as 3
  // instead of 4.
  EXPECT_EQ(consts.rareDropRank(), 3);
  FillTable(consts,
            {Const("RareDropThresholdItemRank", 4), Const("QuarterViewDistance", 8), Const("HomeCameraPosition", 1, 2),
             Const("MapPin_NearEnemy", 4.5f), Const("SilhouetteColorMob", "#ff0000"),
             Const("DungeonShortcutItems", "5,,x, 6"), Const("GoddessItem", 11, 1.5f), Const("GoddessItem", 11, 9),
             Const("GoddessItem", 12, 2), Const("Arena_AllJoinedStartWaitTimeMS", 2500),
             Const("Arena_ResultPlayerDefaultEmotionId", 21, 1)});
  // Getters convert as they read: 2500 milliseconds become 2.5 seconds, and "5,,x, 6" becomes 5
  // and 6 without the gap and the x. GoddessItem has a row for each item with its effect behind
  // the number. For 11 the first row counts, so 1.5 and not 9.
  EXPECT_EQ(consts.rareDropRank(), 4);
  EXPECT_EQ(consts.quarterViewDistanceMin(), 8);
  EXPECT_EQ(consts.quarterViewDistanceMax(), 13) << "its cell is empty";
  EXPECT_EQ(consts.homeCameraPosition(), (Vector3{0, 1, 4})) << "all three or none";
  EXPECT_EQ(consts.mapPin_NearEnemy(), std::tuple(4.5f, "treasure"));
  EXPECT_EQ(consts.silhouetteColorMob(), colors::red);
  EXPECT_EQ(consts.dungeonShortcutItemNos(), (std::vector{5, 6}));
  EXPECT_EQ(consts.GetGoldBoostItemEffect(11), 1.5f);
  EXPECT_EQ(consts.GetGoldBoostItemEffect(12), 2);
  EXPECT_EQ(consts.arenaCountDownStartTime(), 2.5f);
  EXPECT_EQ(consts.arenaWinEmotionNo(), 21);
  EXPECT_EQ(consts.arenaLoseEmotionNo(), 13);
}

TEST(data_constants, CellsThatDontFitGiveTheDefault) {
  ConstData consts;
  FillTable(consts, {Const("Speed", "4,9", "fast", "4.9"), Const("Flag", "TRUE", "1"), Const("Row", 1, "", 3)});
  // Starts after the filling, so that only lines logged while reading are counted. The count is
  // checked right after the first read, before other reads can add to it.
  LogCapture log;
  EXPECT_EQ(consts.GetValue("Speed", 0, 2.f), 2.f);
  EXPECT_EQ(log.lines.size(), 1u);
  EXPECT_EQ(consts.GetValue("Speed", 2, 2.f), 4.9f);
  EXPECT_EQ(consts.GetValue("Speed", 3, 2.f), 2.f);
  EXPECT_TRUE(consts.GetValue("Flag", false));
  EXPECT_FALSE(consts.GetValue("Flag", 1, false));
  // A cell in the middle without a number keeps its place as 0, so the 3 stays third. The cells
  // behind the last filled one don't lengthen the list.
  EXPECT_EQ(consts.GetValue("Row", std::vector<int32_t>()), (std::vector{1, 0, 3}));
  EXPECT_EQ(consts.GetValue("Speed", "slow"), "4,9");
}
