#pragma once
#include "net/messages/Inventory.h"

/// The build-status rate raises an item's numbers by so many percent. It can be handed on to another item.
class BuildStatusRateUtil {
 public:
  using Bag = InventoryListResponsePacket::Bag;

  static bool CheckBuildStatusRateTarget(const Bag& item);
  static void CalcParam(int32_t buildStatusRate, InventoryListResponsePacket::EquipStatusData& equip_status);
  /// In gold. The whole rate is paid for.
  static int64_t CalcInheritCost(int32_t tier, int32_t build_status_rate);
};
