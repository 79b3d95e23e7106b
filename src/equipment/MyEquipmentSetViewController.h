#pragma once
#include "core/StringTable.h"
#include "net/messages/Equipment.h"
#include "types/AvatarDisplay.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class DialogBase;
class EquipSetManager;
class MyEquipmentSetView;
class MySetBar;
struct EquipSet;
struct SkillItemElement;

/// The stored sets of equipment beside what is worn now. A set also keeps the skills that belong to its weapon.
class MyEquipmentSetViewController : public FrameWindowController {
 public:
  static MyEquipmentSetViewController* Create(EquipSetManager* manager);
  Event<int32_t> onApplyMySet;  ///< the set's index

  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;
  void OnDestroyed() override;

 protected:
  using Shortcuts = std::optional<PacketShortcut::GroupInfo>;
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;
  virtual bool showInspectionDialog() const { return true; }
  virtual Task OnSelectMySetListTask(Ref<MySetBar> bar);
  virtual void OnLoadEquipSetButton();
  EquipSet* SelectedSet() const;

  Ref<EquipSetManager> equipSetManager;
  Ref<MyEquipmentSetView> view;
  int32_t currentSelectMySetIndex = 0;

 private:
  Task FetchSkillShortcut(std::optional<int32_t> mySetIndex);
  void CreateSetList();
  void OnSelectMySetList(MySetBar* bar);
  void ShowCurrentEquipment();
  void ShowSelectedSet();
  void Compare();
  void ShowComparison(bool open);
  /// One thing at a time.
  bool busy() const { return taskBlockGroup.isBlocking(); }

  // --- the item or skill that was picked, and the character with all of it
  void OnSelectItem(int64_t itemUniqueNo, bool ofMySet);
  void OnSelectSkill(const SkillItemElement* skill, bool ofMySet);
  void ShowAvatarPreview(bool show);
  AvatarDisplay LookOf(bool mySetAvatar) const;
  void UpdateAvatarPreview(bool showMySetAvatar, bool force);

  // --- what the buttons do
  void Confirm(TextKey title, TextKey question, Task (MyEquipmentSetViewController::*task)());
  void OnRegisterCurrentSetButton();
  void OnEditMySetName();
  Task RegisterCurrentSetTask();
  TaskOf<bool> SaveSkillSet();
  void TellRefusal();
  Task LoadEquipSetTask();
  Task LoadMySetSkillShortcut();
  Task Rename(int32_t index, std::string newName);

  Ref<DialogBase> dialog;
  std::vector<Ref<MySetBar>> mySetBarList;
  Shortcuts currentEquipShortcut;
  std::vector<Shortcuts> mySetShortcut;  // by the set's index, as far as they are known
  /// Whose look is shown: a set's index, or none for what is worn now.
  std::optional<int32_t> currentAvatarPreviewIndex;
  bool enableAvatarPreview = false;
};
