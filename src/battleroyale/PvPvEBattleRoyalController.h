#pragma once
#include "data/tables/PvPvEBattleRoyalData.h"
#include "net/messages/Inventory.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "types/ItemRecords.h"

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

 private:
  std::vector<AmountItemDateInfo> keyItems;
};
