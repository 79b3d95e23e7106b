#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "field/PlayerController.h"
#include "localworld/DataSet.h"
#include "net/Session.h"
#include "tutorial/FieldStates.h"
#include "tutorial/MatchSimulation.h"

namespace {

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// The match that takes place on the client alone.
struct tutorial_match : WithData, SessionTest {
  tutorial_match() { SceneObject::Create("Player")->Add<PlayerController>(); }
  /// The newest message of a kind that a state has for the client.
  template <class T>
  static std::shared_ptr<T> Newest(ITutorialState& state) {
    std::shared_ptr<T> found;
    for (TutorialPacket packet; (packet = state.ExtraReceivePacket()).type;) {
      if (auto message = MessageIn<T>(packet.packet)) found = message;
    }
    return found;
  }
};

TEST_F(tutorial_match, AMonsterFallsWhenItHasBeenHitOftenEnough) {
  auto* area = gr().attackCollisionData.Find([](auto& row) { return row.damage_monster_coefficient > 0; });
  auto* monster = gr().monsterData.Find([](auto&) { return true; });
  ASSERT_TRUE(area && monster);
  constexpr int32_t seat = 9902;
  DefeatMobState mob(seat, monster->monster_no, 300, {5, 0, 0}, 0);
  mob.OnStart();
  EXPECT_EQ(Newest<MobPopEventPacket>(mob)->inSeatNumber, seat);
  for (int hits = 0; hits < 1000 && !mob.isFinish(); ++hits) {
    mob.OnSendPacket(HitAttackRequestPacket{.out_hitAraeNo = area->hit_area_no, .out_defenderSeatNumber = seat});
    mob.OnUpdate();
    EXPECT_EQ(Newest<HitSkillResponsePacket>(mob)->inHitHpPercent == 0, mob.isFinish());
  }
  EXPECT_TRUE(mob.isFinish());
}

TEST_F(tutorial_match, WhatIsFoundIsInTheBagUntilItIsUsed) {
  auto* potion = gr().itemData.Find([](auto& item) { return item.pvpvePickToSubBag > 1 && item.maxStack > 1; });
  ASSERT_TRUE(potion);
  DungeonControllerState match;
  match.GetItem(potion->itemNo, 2);
  match.GetItem(potion->itemNo, 1);
  match.OnSendPacket(PvPvEBattleRoyalUseItemRequestPacket{.item_no = potion->itemNo});
  EXPECT_EQ(Newest<PvPvEBattleRoyalUseItemResponsePacket>(match)->result_item_count, 2);
  match.OnSendPacket(InventoryListByPage2Request{.packet_index = 7, .type = InventoryType::PVPVE_IN_MEMORY_POUCH});
  auto pouch = Newest<InventoryListByPage2ResponsePacket>(match);
  ASSERT_EQ(pouch->dataS.size(), 1u);
  EXPECT_EQ(pouch->dataS[0].itemCount, 2);
  EXPECT_EQ(pouch->packet_index, 7);
}

}  // namespace
