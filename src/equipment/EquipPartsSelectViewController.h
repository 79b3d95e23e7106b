#pragma once
#include "equipment/EquipRecommendation.h"
#include "equipment/EquipSetManager.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class EquipPartsSelectView;
class EquipmentPartItemIcon;

/// Everything that the character wears, and the way to change it: a part at a time, or all with the best items.
class EquipPartsSelectViewController : public FrameWindowController {
 public:
  enum class Tab : int32_t { Equip, Charm };

  static EquipPartsSelectViewController* Create(EquipSetManager* manager);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;
  Tab tab() const { return currentTab; }

 protected:
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  bool busy() const { return taskBlockGroup.isBlocking(); }
  void UpdateView();
  void ChangeTab(Tab tab);
  void ItemIconSelect(EquipmentPartItemIcon* icon);
  void ShowMoreInformation();
  void OpenMoreInformation(bool open);
  Task OpenEquipSetView();
  Task RemoveEquipmentTask();
  Task SuggestedEquipmentTask();
  TaskOf<std::optional<RecommendationWish>> AskForWish();
  Task TasksAfterChangingEquipment();

  Ref<EquipSetManager> manager;
  Ref<EquipPartsSelectView> view;
  Ref<EquipmentPartItemIcon> currentSelect;
  Tab currentTab = Tab::Equip;
};
