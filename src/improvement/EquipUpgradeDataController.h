#pragma once
#include "items/InventoryDataController.h"
#include "net/messages/Improvement.h"

/// The player's items as the screens that improve equipment see them: what can be upgraded, and with what.
class EquipUpgradeDataController : public InventoryAndEquipDataController {
 public:
  using Counts = std::vector<std::pair<int64_t, int32_t>>;  ///< unique numbers, with how many of each

  EquipUpgradeDataController()
      : InventoryAndEquipDataController({InventoryType::BAG_EQUIP, InventoryType::AVATAR_GARAGE, InventoryType::BAG}) {}

  Bags GetTargetItemList() const;
  Bags CanUseMaterials(const Bag& upgradeItem) const;
  /// The units that bring the item to its highest level, as far as the gold and the number of units allow. Materials of
  /// a higher tier are spared; a negative tier spares none.
  Counts AutomaticMaterialSelection(const Bag& targetItem, const Bags& items, int32_t maxSelectCount, double maxGold,
                                    int32_t tier) const;

  struct Result {
    std::shared_ptr<ItemBuildup2Respons> answer;
    Bag item;  ///< after the upgrade
  };
  TaskOf<Result> StartUpgrade(Bag target, Bags materialItems);
};
