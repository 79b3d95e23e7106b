#pragma once
#include "items/screens/ItemListController.h"

class InventoryAndEquipDataController;

/// Lists what can be improved. Its buttons open the window that does it; when that closes, the list is made anew.
class ImprovementTargetController : public ItemListController {
 public:
  Task OnStarted() override;

 protected:
  /// The items that derived windows look at. It is loaded before `Targets` is asked.
  virtual std::shared_ptr<InventoryAndEquipDataController> Data() const = 0;
  virtual Bags Targets() = 0;
  /// What the filter offers for these items.
  virtual void InitFilter(const Bags& targets);
  virtual void AddPage() { AddCategory<ItemListContentView>(0, "", CONTENT_VIEW_PATH); }
  void SettingFilteringType() override;
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void ShowTargets(int64_t selectItemUniqueNo);
  /// Opens a window above this one, and waits for it.
  Task Improve(Ref<FrameWindowControllerAbstract> window);
};
