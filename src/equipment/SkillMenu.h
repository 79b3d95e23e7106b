#pragma once
#include "skills/LearnSkillDatas.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class ItemIconImage;
class SkillShortCutEditContentViewController;

/// A row that shows a skill.
class SkillMenuBar : public ButtonControlBase<SkillMenuBar> {
 public:
  static constexpr const char* path = "UGUI/SkillMenu/SkillMenuBar";
  static SkillMenuBar* Create(SceneObject* parent);
  const SkillItemElement* element = nullptr;

  /// In a list; a null skill leaves the row empty.
  void SetElement_List(const SkillItemElement* itemElement, bool isLearn, bool isSimulate, bool isEquip);
  /// Above its description.
  void SetElement_Detail(const SkillItemElement* itemElement);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void Show(const SkillItemElement* itemElement, const std::string& title, bool locked);
  Ref<SceneObject> lockIcon;
  Ref<Label> titleLabel;
  Ref<Image> equipIcon;
  Ref<ItemIconImage> icon;
};

/// Chooses the skills of each weapon.
class SkillMenuController : public FrameWindowController {
 public:
  static SkillMenuController* Create() {
    return FrameWindowControllerAbstract::Create<SkillMenuController>("SkillMenuController");
  }
  Task OnStarted() override;
  bool canClose() const override;

 protected:
  FrameContentViewAbstract* CreateContent(CategoryInfo& category) override;
  TaskOf<bool> AskToLeave() override;
  void GoBack() override;

 private:
  LearnSkillDatas learnSkillDatas;
  Ref<SkillShortCutEditContentViewController> editor;
};
