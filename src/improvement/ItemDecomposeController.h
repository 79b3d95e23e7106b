#pragma once
#include "improvement/ImprovementTargetController.h"

class ItemIconListView;

/// The page for taking items apart, with what the chosen ones give.
class ItemDecomposeContentView : public ItemListContentView {
 public:
  static constexpr const char* templatePath = "UGUI/Decompose/ItemDecomposeContentView";
  Ref<Label> resultTitleText, resultItemNoneText, gainGoldText;
  Ref<ItemIconListView> resultItemList;
  Ref<ButtonTextPair> decomposeButton, batchSelectButton;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

/// Takes equipment or charms apart, many at a time.
class ItemDecomposeController : public ImprovementTargetController {
 public:
  enum class Tab : int32_t { Equip, Charm };
  struct Yield {
    std::map<int32_t, int32_t> pieces;  ///< by item number
    int64_t gold = 0;
  };
  ItemDecomposeController();
  static ItemDecomposeController* Create() {
    return FrameWindowControllerAbstract::Create<ItemDecomposeController>("ItemDecomposeController");
  }
  static Yield CalcDecomposeResult(const Bags& items);

  bool isSelecting() const { return itemList()->selectingCellCount() > 0; }
  bool isUpgradable() const;
  std::string sortKindSaveKeyName() const override { return "ItemDecomposeController"; }
  bool startsWithBest() const override { return false; }  ///< nobody takes those apart
  std::vector<SortKind> sortTypes() const override;

 protected:
  std::shared_ptr<InventoryAndEquipDataController> Data() const override { return data; }
  Bags Targets() override;
  void AddPage() override;
  void CreateFilteringElement() override;
  void InitFilter(const Bags& targets) override;
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void OnSelectItem(const Bag* item) override;
  void CheckDisplayableItem() override;

 private:
  void ChangeTab(Tab tab);
  void SelectAllOrNone();
  void ShowSelection();
  /// With a warning about what the player may not want to lose.
  std::string Question(const Bags& items) const;
  Task Decompose();
  TaskOf<ServerApiResult> SendDecomposeRequest(Bags items);

  const std::shared_ptr<InventoryAndEquipDataController> data;
  Ref<ItemDecomposeContentView> view;
  Tab currentTab = Tab::Equip;
  bool isLimitReached = false;
};
