/*
 * Declares the on-screen part that holds the shortcut buttons and limits how far the player's
 * settings can scale and move them. The buttons are created at run time under places taken from
 * the template, while the action and cancel buttons are bound from it directly.
 */
#pragma once
#include "skills/ActionTouchButton.h"
#include "skills/ControlPadConfigDragHandle.h"
#include "skills/ControlPadIcon.h"
#include "skills/SkillTouchButton.h"

/// The group of shortcut buttons at the right of the screen.
class ShortcutButtons : public MainUIPart {
 public:
  // Offsets are given as distances; SetOffset applies them with a negative sign to x, so
  // OffsetDefault's -30 lies within -200 to 0.
  static constexpr float OffsetMin = 0, OffsetMax = 200, ScaleMin = 0.5f, ScaleMax = 1.5f, ScaleDefault = 1;
  static constexpr Vector2 OffsetDefault{-30, 30};
  static std::string resourcePath();

  const std::vector<Ref<SkillTouchButton>>& skillButtons() const { return _skillButtons; }
  ActionTouchButton* actionButton() const { return _actionButton.get(); }
  RectTransform& rectTra() const { return *object().rect(); }
  virtual void SetScale(Vector2 scale);
  virtual void SetOffset(Vector2 offset);
  bool inputEnable() const { return enabled(); }
  void inputEnable(bool value);
  /// The first three buttons.
  bool skillActive() const;
  void skillActive(bool value);
  bool editMode() const;
  void editMode(bool value);

  using MainUIPart::active;
  // Overriding one overload hides the base's others of that name; the using line above keeps them
  // callable.
  void active(bool value) override;
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void UpdateSetting(const MainUIConfig& config) override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  std::vector<Ref<SceneObject>> places;  // of the buttons
  // Same order as places and as the manager's controllers, which are paired by index.
  std::vector<Ref<SkillTouchButton>> _skillButtons;
  Ref<ActionTouchButton> _actionButton;
  Ref<SkillCancelButton> _cancelButton;
  Ref<SceneObject> _inEditObject;
  std::vector<Ref<ControlPadConfigDragHandle>> handles;  // in edit mode
  std::vector<Ref<ControlPadIcon>> padIcons;
  Ref<ControlPadIcon> actionPadIcon;
};
