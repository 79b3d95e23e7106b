#pragma once
#include "ui/framework/ButtonWidgets.h"

class SkillMenuBar;
struct SkillItemElement;

/// Describes a skill, and its second level.
class SkillDetailView : public Component {
 public:
  /// Null shows nothing.
  void UpdateButton(const SkillItemElement* skill);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void SetDetail(const SkillItemElement* skill);
  void SetLevel(size_t level);
  Ref<Label> descLabel;
  Ref<SkillMenuBar> detailBar;
  Ref<SceneObject> levelButtonRoot;
  Ref<ButtonTextPair> level1Button, level2Button;
  std::vector<const SkillItemElement*> levels;
};
