#pragma once
#include "net/messages/Inventory.h"

/// How equipment grows: other items give it experience.
class EquipUpgradeUtil {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using EquipStatusData = InventoryListResponsePacket::EquipStatusData;

  static bool CheckUpgradeTarget(const Bag& item);
  /// Adds what this many upgrades give.
  static void CalcParam(const ItemElement& element, int32_t upgradeCount, EquipStatusData& equip_status);
  /// What one of `material` gives: its own worth, and a part of what went into it.
  static int64_t CalcItemExp(const Bag& targetItem, const Bag& material);
  /// What all of them give.
  static int64_t CalcItemExp(const Bag& targetItem, const std::vector<Bag>& materials);
  /// What so much experience costs. It is paid in whole gold, rounded up.
  static double GoldFor(const ItemElement& target, int64_t exp);
};
