#pragma once
#include "data/tables/PvPvEBattleRoyalData.h"
#include "net/messages/Inventory.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "types/ItemRecords.h"
#include "types/TeamType.h"

/// Runs one match of the battle royale.
class PvPvEBattleRoyalController : public DungeonControllerSuperClass {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  using Amount = std::pair<int32_t, int32_t>;  ///< used slots, and all

  const PvPvEBattleRoyalElement* battleRoyalElement = nullptr;
  const std::vector<AmountItemDateInfo>& hasKeyItems() const { return keyItems; }
  Amount subbagAmount() const { return {}; }
  Amount pouchAmount() const { return {}; }
  Amount killbagAmount() const { return {}; }
  Items subbagItemList() const { return {}; }
  Items pouchItemList() const { return {}; }
  Items killbagItemList() const { return {}; }
  void UpdateItemInPouch(const InventoryListResponsePacket::Bag&) {}
  void UpdateItemInSubbag(const InventoryListResponsePacket::Bag&) {}
  void AddPouchRequestSchedule(double) {}
  void AddSubbagRequestSchedule(double) {}
  void UpdatePlayerDataRequset() {}
  void OnPickUpPouchItem(const ItemElement&, Vector3) {}

  // --- the players of the match, by their numbers
  bool IsPlaying(int32_t) const { return false; }
  int32_t RevivedCount(int32_t) const { return 0; }
  int32_t RemainTeamMemberNum(TeamType, bool, bool, bool) const { return 0; }

 private:
  std::vector<AmountItemDateInfo> keyItems;
};
