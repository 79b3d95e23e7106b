#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "settings/LocalRecords.h"
#include "social/DungeonRecords.h"
#include "social/ProfileWindowController.h"
#include "tests/social/Person.h"

namespace {

struct social_records : PersonTest {
  social_records() {
    auto fields = gr().fieldData.values();
    auto home = std::ranges::find_if(fields, [](auto* field) { return field->isHomeOrLobby(); });
    SceneManager::currentField(home == fields.end() ? nullptr : *home);
  }
  ~social_records() { SceneManager::currentField(nullptr); }
};

TEST_F(social_records, LeadFromABattleToItsPlayers) {
  MainMenuExec::Open(ProfileWindowController::Create(number));
  Press("Battles");
  ASSERT_TRUE(Soon([] { return Shows("Kept until"); }));
  Settle();
  screens.Picture("records");
  Find<DungeonRecordContentCell>()->OnClick();
  ASSERT_TRUE(Soon([] { return Shows("Brannoch"); }));
  Settle();
  screens.Picture("records-players");
}

TEST_F(social_records, TheNewestIsTakenForSeen) {
  const auto& seen = PopUpConditionConfig::ResultDispedDungeonNo;
  seen(1);
  Result(net->StartTask(DungeonRecordContentViewController::GetDungeonResultDisped()));
  EXPECT_EQ(seen(), 3);
  seen(0);
  Result(net->StartTask(DungeonRecordContentViewController::GetDungeonResultDisped()));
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

}  // namespace
