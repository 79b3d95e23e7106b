#pragma once
#include "net/messages/Inventory.h"

/// What an item's build rate does to its numbers.
class BuildStatusRateUtil {
 public:
  static void CalcParam(int32_t /*upgradeCount*/, int32_t /*buildStatusRate*/,
                        InventoryListResponsePacket::EquipStatusData&) {
    NotBuilt("the numbers of items with a build rate");
  }
};
