#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// The chosen and the plain look of buttons, bars and tabs. `SelectBar::Select(button, isChosen)` works on any of them.
class SelectBar : public Widget {
 public:
  /// Nothing without a target.
  static void Select(SceneObject* target, bool selected = true);
  static void Select(Component* target, bool selected = true) { Select(Of(target), selected); }
  static void Deselect(SceneObject* target) { Select(target, false); }
  static void Deselect(Component* target) { Select(target, false); }
  /// The look of one that can't be used.
  static void NonInteract(SceneObject* target);
  static void NonInteract(Component* target) { NonInteract(Of(target)); }

  /// By the name of the frame on which the caption stands; nothing for other frames.
  static const std::map<std::string, Color>& textColorTable();

  const Sprite* unSelectSprite() const { return _unSelectSprite; }
  const Sprite* selectSprite() const { return _selectSprite; }
  std::vector<Ref<Graphic>> coTextComponents;  ///< take the caption's colour too
  bool ignoreTextColor = false;
  bool selected() const { return _selected; }
  void selected(bool value);
  /// Without a frame while it isn't chosen.
  bool isTab() const { return looks && looks->first.empty(); }
  void Draw(DrawList& list) override;
  void Widgets(Template& t) override;

 private:
  static SceneObject* Of(Component* target) { return target ? &target->object() : nullptr; }
  void NonInteract();
  void SetUpImage();
  void SetUpText();
  void Ink(Color color);
  void Dress(Selectable& control);
  const Sprite *_unSelectSprite = nullptr, *_selectSprite = nullptr;  // they ship with the client, and stay
  Ref<Image> imageComponent;
  Ref<Label> textComponent;
  Color usualColor, unSelectColor, selectColor;
  std::optional<std::pair<std::string, std::string>> looks;  // plain and chosen, of a control that draws its own frame
  bool _selected = false;
};

/// The same colours for a toggle's caption. Nothing uses it yet.
class ToggleTextColorChange : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Graphic> textComponent;
  bool ignoreTextColor = false;
  Color unSelectColor, selectColor;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void Apply(bool isOn);
};
