#pragma once
#include "improvement/CharmEvolutionDataController.h"
#include "improvement/ImprovementTargetController.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemDescriptionView;

/// Chooses the charm that evolves, or lets all evolve that can.
class CharmEvolutionTargetSelectWindowController : public ImprovementTargetController {
 public:
  static CharmEvolutionTargetSelectWindowController* Create() {
    return FrameWindowControllerAbstract::Create<CharmEvolutionTargetSelectWindowController>(
        "CharmEvolutionTargetSelectWindowController");
  }
  bool isUpgradable() const;
  std::string sortKindSaveKeyName() const override { return "CharmEvolutionTargetSelectWindowController"; }
  std::vector<SortKind> sortTypes() const override;

 protected:
  std::shared_ptr<InventoryAndEquipDataController> Data() const override { return data; }
  Bags Targets() override { return data->GetTargetItemList(); }
  void CreateFilteringElement() override { currentContent()->HideTabs(); }
  void CreateCommand(const Bag& item) override;

 private:
  Task BulkCommand();
  const std::shared_ptr<CharmEvolutionDataController> data = std::make_shared<CharmEvolutionDataController>();
};

/// Lists charms with what they take.
class CharmEvolutionBulkConfirmDialog : public YesNoDialog {
 public:
  using Bags = std::vector<InventoryListResponsePacket::Bag>;
  /// True when the player agrees.
  static TaskOf<bool> Confirm(Bags charms, int64_t costMoney);
  /// `pieces` stood in for missing materials.
  static Task ShowResult(TextKey title, Bags charms, Bags materials, int32_t pieces, int64_t costMoney);
  void Widgets(Template& t) override;

 private:
  static CharmEvolutionBulkConfirmDialog* Make(int64_t costMoney);
  void AddIcons(SceneObject* place, const Bags& items);
  Ref<SceneObject> tagetItemRoot, materialPanel, materialItemRoot;
  Ref<Label> messageText2, costMoneyLabel, costValue;
  ItemDetailPopup itemDetail{CanvasManager::Layer::Dialog};
};

/// The charm before and after, and what it takes.
class CharmEvolutionContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/CharmEvolution/CharmEvolutionContentView";
  Ref<Label> beforeItemTitle, afterItemTitle, materialTitle, materialItemNumText, commonMaterialItemTitle,
      commonMaterialItemNumText, commonMaterialInvalidText, costGoldTitle, costGoldValue;
  Ref<ItemDescriptionView> beforeItemDescription, afterItemDescription;
  Ref<ItemDetailsIcon> materialIcon, commonMaterialIcon;
  Ref<Button> commonMaterialInfoButton;
  Ref<ButtonTextPair> evolveNormalButton;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

class CharmEvolutionWindowController : public FrameWindowController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Data = std::shared_ptr<CharmEvolutionDataController>;
  static CharmEvolutionWindowController* Create(Data dataController, Bag upgradeTarget);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  void SetTarget(Bag target);
  void UpdateView();
  /// Why it can't evolve now; empty when it can.
  std::string Refusal() const;
  Task Evolve();

  Data data;
  Bag target;
  const CharmElement* recipe = nullptr;
  std::vector<Bag> materials;
  int32_t pieces = 0, neededPieces = 0;  // for the missing materials
  Ref<CharmEvolutionContentView> view;
};

/// The old charm shakes until the new one appears.
class CharmEvolutionSuccessDialog : public OkDialog {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static CharmEvolutionSuccessDialog* CreateCharmEvolutionSuccessDialog(const Bag& beforeItem, const Bag& afterItem);
  void Widgets(Template& t) override;

 private:
  static constexpr float patience = 10;  ///< then it can be closed in any case
  Task Play();
  Ref<ItemDetailsIcon> beforeIcon, afterIcon;
  Ref<SceneObject> iconRoot;
};
