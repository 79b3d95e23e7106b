#include "battleroyale/GoddessSelectController.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "field/SceneManager.h"
#include "settings/LocalRecords.h"
#include "social/DungeonRecords.h"
#include "social/ProfileWindowController.h"
#include "tests/social/Person.h"

namespace {

struct social_records : PersonTest {
  social_records() {
    SceneManager::currentField(gr().fieldData.Find(10101));  // the harbour
    for (int64_t gold : {1880, 1540, 1200}) {
      account().battles.Add({.battle_royal_id = gr().pvPvEBattleRoyalData.values()[0]->id,
                             .win = gold == 1540,
                             .total_gold = gold,
                             .base_gold = gold},
                            {{.character_no = number, .character_name = "Ann", .team_type = 1},
                             {.character_no = 9001, .character_name = "Brannoch", .win = true, .team_type = 2}});
    }
  }
  ~social_records() { SceneManager::currentField(nullptr); }
  void Open(const std::string& page) {
    MainMenuExec::Open(ProfileWindowController::Create(number));
    Press(page);
    Ready();
  }
};

TEST_F(social_records, LeadFromABattleToItsPlayers) {
  Open("Battles");
  screens.Picture("records");
  Find<DungeonRecordContentCell>()->OnClick();
  ASSERT_TRUE(Soon([] { return Shows("Brannoch"); }));
  Settle();
  screens.Picture("records-players");
}

TEST_F(social_records, OfTheArenaRankItsFighters) {
  using Fighter = ArenaBattleRecordDetail;
  Fighter ann{.character_no = number, .character_name = "Ann", .team_type = 1, .battle_result = 1, .kill_count = 3};
  ann.total_atk_damage = 48200, ann.total_atk_damage_rank = 1, ann.total_def_damage_rank = 2;
  Fighter tam{.character_no = 9006, .character_name = "Tam", .team_type = 2, .battle_result = 2, .kill_count = 1};
  tam.total_atk_damage = 21000, tam.total_atk_damage_rank = 2, tam.total_def_damage_rank = 1;
  account().battles.Add({.battle_result = 1, .battle_time_sec = 75, .rank = 2, .sub_rank = 1}, {tam, ann});
  Open("Arena");
  ASSERT_TRUE(Soon([] { return Shows("01:15"); }));
  screens.Picture("arena-records");
  Find<DungeonRecordContentCell>()->OnClick();
  ASSERT_TRUE(Soon([] { return Shows("48,200"); }));
  Settle();
  screens.Picture("arena-fighters");
}

TEST_F(social_records, TheNewestIsTakenForSeen) {
  const auto& seen = PopUpConditionConfig::ResultDispedDungeonNo;
  seen(1);
  Result(DungeonRecordContentViewController::GetDungeonResultDisped());
  EXPECT_EQ(seen(), 3);
  player.playerNo = 6;
  EXPECT_EQ(seen(), 0) << "by another character";
  Result(DungeonRecordContentViewController::GetDungeonResultDisped());
  EXPECT_EQ(seen(), 0) << "no result was ever shown";
}

TEST(social_battles, PlayersAreSortedByWhatThePlayerChooses) {
  using Players = DungeonRecordPlayersContentController;
  Players::Player ann{.character_no = 1, .character_name = "Ann", .win = true, .total_gold = 5};
  Players::Player tam{.character_no = 2, .character_name = "Tam", .total_gold = 5'000'000'000};
  Players::Player second = ann;
  second.character_no = 3;
  EXPECT_TRUE(Players::Before(Players::SortType::Result, ann, tam));
  EXPECT_FALSE(Players::Before(Players::SortType::Gold, ann, tam));
  EXPECT_TRUE(Players::Before(Players::SortType::Relic, ann, tam)) << "by name";
  EXPECT_TRUE(Players::Before(Players::SortType::Relic, ann, second)) << "by number";
}

TEST_F(social_records, TheLastBattleCanStillBringMoreGold) {
  constexpr int32_t lantern = 100000020;
  account().Give(lantern, 1);
  int64_t money = account().money;
  Open("Battles");
  Press("Blessings");
  ASSERT_TRUE(Soon([] { return Find<GoddessItemCell>(); }));
  Settle();
  screens.Picture("records-goddess");
  Find<GoddessItemCell>()->OnClick();
  Press("Use");
  EXPECT_TRUE(Soon([] { return Shows("240"); })) << "a fifth of 1200";
  screens.Picture("records-blessed");
  EXPECT_EQ(account().money, money + 240);
  Ready();
  EXPECT_FALSE(FindButton("Blessings")) << "only once";
}

}  // namespace
