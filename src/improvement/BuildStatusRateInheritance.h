#pragma once
#include "items/InventoryDataController.h"
#include "types/ServerApiResult.h"

/// Hands a build-status rate from one item, which is used up, to another.
class BuildStatusRateInheritance {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using Inventory = std::shared_ptr<InventoryAndEquipDataController>;

  BuildStatusRateInheritance(Inventory inventory, Bag baseItem)
      : inventory(std::move(inventory)), baseItem(std::move(baseItem)) {}
  const Inventory inventory;
  Bag baseItem;  ///< gets the rate

  /// The items that have a rate, marked when another one can raise it.
  static Bags GetTargetItemList(const InventoryAndEquipDataController& inventory);
  static Bags GetMaterialItemList(const InventoryAndEquipDataController& inventory, const Bag& baseItem);
  Bags GetMaterialItemList() const { return GetMaterialItemList(*inventory, baseItem); }
  int64_t CostOf(const Bag& material) const;
  /// "5 % ⇒ 12 %"
  std::string RateText(const Bag& material) const;
  /// In a warning colour when the player has too little.
  std::string CostText(const Bag& material) const;
  TaskOf<ServerApiResult> StartInherit(Bag material);
};
