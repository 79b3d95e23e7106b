#pragma once
#include "items/screens/ItemListController.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class DurabilityRepairContentView;

/// Repairs equipment for gold and material.
class DurabilityRepairController : public ItemListController {
 public:
  static DurabilityRepairController* Create() {
    return FrameWindowControllerAbstract::Create<DurabilityRepairController>("DurabilityRepairController");
  }
  /// In gold.
  static int64_t GetCost(const Bag& item);

  std::string sortKindSaveKeyName() const override { return "DurabilityRepairController"; }
  std::vector<SortKind> sortTypes() const override;
  Task OnStarted() override;

 protected:
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void CreateFilteringElement() override {}  // all of one kind
  void OnSelectItem(const Bag* item) override;

 private:
  struct Cost {
    int64_t gold = 0;
    int32_t material = 0;
  };
  static Cost CostOf(const Bag& item);
  /// With what is chosen already.
  bool CanPay(const Cost& more) const;
  bool IsFull() const;
  Task Load();
  void OnSelected();
  void OnUpdateCell(ItemCellDispData& cell, const Bag& item) const;
  void BatchSelect();
  Task UpgradeCommand();
  void ExecSuccess();

  Ref<DurabilityRepairContentView> view;
  ItemDetailPopup itemDetail;
  Cost cost;  // of all that is chosen
  const ItemElement* repairMaterialItem = nullptr;
  int32_t repairMaterialPossessionCount = 0;
};
