#pragma once
#include "equipment/InspectionNotifyDialog.h"
#include "improvement/BuildStatusRateInheritance.h"
#include "items/screens/ItemListController.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemDiffCell;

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
  UIManagerKind uiManagerKind() const override;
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
  UIManagerKind uiManagerKind() const override;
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
