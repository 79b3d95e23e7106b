#pragma once
#include "net/messages/Inventory.h"

/// What upgrades do to an item's numbers.
class EquipUpgradeUtil {
 public:
  static void CalcParam(const ItemElement&, int32_t /*upgradeCount*/, InventoryListResponsePacket::EquipStatusData&) {
    NotBuilt("the numbers of upgraded items");
  }
};
