#pragma once
#include "equipment/EquipDetailViews.h"
#include "equipment/EquipSetView.h"
#include "ui/framework/FrameWindowAbstract.h"

class SkillDetailView;

/// A row with a stored set.
class MySetBar : public ButtonControlBase<MySetBar> {
 public:
  static constexpr const char* templatePath = "UGUI/MySet/MySetBar";
  int32_t equipSetIndex = 0;
  void Init(int32_t index, const EquipSet* set);
  /// Without a name it has its number.
  void SetName(const std::string& name);
  void Widgets(Template& t) override { t(mySetName, "mySetName"); }

 private:
  Ref<Label> mySetName;
};

/// The page with what is worn, the stored sets, and the chosen one of them.
class MyEquipmentSetView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/MySet/MyEquipmentSetView";
  Ref<EquipSetView> currentEquipSet, myEquipSet;
  Ref<ScrollView> mySetList;
  Ref<SceneObject> avatarViewerRoot, detailViewRoot;
  Ref<AvatarViewer> avatarViewer;
  Ref<Button> avatarResetRotateButton;
  Ref<SkillDetailView> skillDetailView;
  Ref<ItemDescriptionView> itemDescription;
  Ref<ButtonTextPair> switchButton, editSlotNameButton, registerCurrentSetButton, loadEquipSetButton, compareButton;
  Ref<Label> currentEquipTitle, mysetTitle;
  Ref<EquipmentStatusComparisonView> compareView;
  void Widgets(Template& t) override;
};
