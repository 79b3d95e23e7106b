#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

struct CharacterTitleElement;

/// A title, or a word of one, that the player can bear. It builds its own parts where a screen has none for it.
class AchievementCharacterTitleCellView : public Component {
 public:
  enum class Layout { Right, Center, Left };
  void Set(int32_t characterTitleId);
  void Set(const CharacterTitleElement* titleElement, Layout layout, bool badge);
  void Set(const std::string& text) { _titleText->text(text); }
  void SetLayout(Layout layout, bool badge);
  void Select(bool select);
  Button* button() const { return _button; }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> _titleText;
  Ref<SceneObject> _spacer;
  Ref<Image> _badgeImage;
  Ref<LinearLayout> _layoutGroup;
  Ref<Button> _button;
};
