#pragma once
#include "equipment/InspectionNotifyDialog.h"
#include "items/InventoryDataController.h"
#include "items/screens/ItemListController.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemDiffCell;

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

/// The page on which the material is chosen.
class BuildStatusRateMaterialSelectContentView : public ItemListContentView {
 public:
  static constexpr const char* templatePath = "UGUI/BuildStatusRate/BuildStatusRateMaterialSelectContentView";
  Ref<Label> baseItemTitle, baseItemName, countTitle, countValue, needAmountTitle, needAmountValue;
  Ref<ItemDetailsIcon> baseItemCell;
  Ref<ButtonTextPair> execButton;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

class BuildStatusRateMaterialSelectController : public ItemListController {
 public:
  static BuildStatusRateMaterialSelectController* Create(std::shared_ptr<BuildStatusRateInheritance> data);
  UIManagerKind uiManagerKind() const override { return UIManagerKind::BUILD_STATUS_RATE; }
  std::string sortKindSaveKeyName() const override { return "BuildStatusRateMaterialSelectController"; }
  std::vector<SortKind> sortTypes() const override;
  Task OnStarted() override;

 protected:
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void SettingFilteringType() override { filteringTypes = equipmentKinds; }
  void CreateFilteringElement() override { CreateKindTabs(); }
  void OnSelectItem(const Bag* item) override;

 private:
  void ShowMaterials();
  Task Execute();
  std::shared_ptr<BuildStatusRateInheritance> data;
  Ref<BuildStatusRateMaterialSelectContentView> view;
};

/// Shows what will become of the item, and does it.
class BuildStatusRateConfirmContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/BuildStatusRate/BuildStatusRateConfirmContentView";
  Ref<Label> titleText, afterUpgradeLabel, rateUpText, baseLabel, baseItemNameText, materialLabel, materialItemNameText,
      costMoneyLabel, costValue, infoText;
  Ref<ItemDiffCell> targetItemCell;
  Ref<ItemDetailsIcon> baseItemIcon, materialItemIcon;
  Ref<ButtonTextPair> upgradeButton, cancelButton;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

class BuildStatusRateConfirmController : public FrameWindowController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static BuildStatusRateConfirmController* Create(std::shared_ptr<BuildStatusRateInheritance> data, Bag material);
  UIManagerKind uiManagerKind() const override { return UIManagerKind::BUILD_STATUS_RATE; }
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  Task Inherit();
  std::shared_ptr<BuildStatusRateInheritance> data;
  Bag material;
  Ref<BuildStatusRateConfirmContentView> view;
  ItemDetailPopup itemDetail;
  std::optional<InspectionNotifyDialog::InspectionNotifyData> inspectionNotifyData;  // when the item is worn
};
