#pragma once
#include "improvement/EquipUpgradeDataController.h"
#include "improvement/ImprovementTargetController.h"

/// Chooses the item that is upgraded, or that takes over another one's build-status rate.
class EquipUpgradeTargetSelectWindowController : public ImprovementTargetController {
 public:
  enum class SelectType : int32_t { Upgrade, BuildStatusRate };
  static EquipUpgradeTargetSelectWindowController* Create(SelectType firstTab = SelectType::Upgrade);
  /// A new item that can grow is chosen.
  bool isUpgradable() const;

  UIManagerKind uiManagerKind() const override;
  std::string sortKindSaveKeyName() const override;
  std::vector<SortKind> sortTypes() const override;

 protected:
  std::shared_ptr<InventoryAndEquipDataController> Data() const override { return data; }
  Bags Targets() override;
  void CreateFilteringElement() override;
  void CreateCommand(const Bag& item) override;

 private:
  bool OnSwitchTab(int32_t tabIndex);
  const std::shared_ptr<EquipUpgradeDataController> data = std::make_shared<EquipUpgradeDataController>();
  SelectType currentTab = SelectType::Upgrade;
};
