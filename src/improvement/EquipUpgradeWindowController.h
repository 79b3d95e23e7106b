#pragma once
#include "equipment/InspectionNotifyDialog.h"
#include "improvement/EquipUpgradeDataController.h"
#include "items/DiffParameter.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/RowList.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class FilteredItemListGrid;
class ItemDescriptionRandomStatusCell;
class ItemDescriptionView;
class ItemParameterDiffView;
class LevelExpBar;
struct ItemLevelElement;

/// Materials at the left; at the right, what they make of the item.
class EquipUpgradeContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/ItemList/ItemUpgradeContentView";
  Ref<FilteredItemListGrid> materialList;
  Ref<Label> materialCount, addedExp, totalExp, maxLevelText;
  Ref<ItemDetailsIcon> targetIcon;
  Ref<ItemTypeIconName> targetName;
  Ref<ItemParameterDiffView> levelLine, statusLine;  ///< the first of several
  Ref<LevelExpBar> levelExpBar;
  Ref<SceneObject> randomStatusList;
  Ref<LabelTextPair> goldCost;
  Ref<Dropdown> tierDropdown;
  Ref<ButtonTextPair> autoSelectButton, upgradeButton;
  Ref<ItemDescriptionView> materialDescription;  ///< of the one that is held

  void SetStatusDiffUI(const std::vector<DiffParameter>& diffs);
  void SetRandomStatusUI(const InventoryListResponsePacket::Bag& item);
  void SetRandomStatusUnlockUI(int32_t afterLevel);
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 private:
  RowList<ItemParameterDiffView> statusLines;
  std::vector<Ref<ItemDescriptionRandomStatusCell>> randomStatusCells;
};

/// Gives an item experience from others.
class EquipUpgradeWindowController : public FrameWindowController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using Data = std::shared_ptr<EquipUpgradeDataController>;

  static EquipUpgradeWindowController* Create(Data dataController, Bag upgradeTarget);
  bool isUpgradable() const;
  bool anyMaterialSelected() const { return addedExp > 0; }
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  bool isMaxLevel() const;
  void ShowTarget();
  std::string UsableMaterials() const;
  void FillMaterials();
  void UpdateView();
  void ShowReached();
  void SetReason(ItemCellDispData& cell, const Bag& item) const;
  /// Of those that are shown, for so much gold.
  EquipUpgradeDataController::Counts BestMaterials(double gold) const;
  void SelectAutomatically();
  Task Describe(Bag material);
  Task Upgrade();
  Task ShowResult(EquipUpgradeDataController::Result result);

  Data dataController;
  Bag upgradeTarget;
  Ref<EquipUpgradeContentView> view;
  ItemDetailPopup itemDetail;
  TaskHandle<void> description;  // waits until the press has lasted long enough
  std::optional<InspectionNotifyDialog::InspectionNotifyData> inspectionNotifyData;  // when the item is worn
  int32_t buildupMaxSendItem = 20, selectTier = 3;

  // --- what the chosen materials do
  int64_t addedExp = 0, remainderExp = 0;
  const ItemLevelElement* reached = nullptr;
  double needGold = 0;
};
