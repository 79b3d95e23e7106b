#pragma once
#include "skills/TouchButton.h"

class ISelectableObject;

/// The button that acts on what the player has selected on the field.
class ActionTouchButton : public TouchButton {
 public:
  enum class Mode : int32_t { None, Cancel, Interact, DropPick };
  Mode mode() const { return _mode; }
  void mode(Mode value);
  bool interactable() const { return _interactable; }
  void interactable(bool value);
  /// Green until it is full.
  void SetProgress(float progress);
  void Widgets(Template& t) override;

 private:
  Ref<Image> image, coolImage;
  Mode _mode = Mode::None;
  bool _interactable = true;
};

/// Follows the selection, and acts on its own when the player stands still, if the options say so.
class ActionTouchButtonController : public Object {
 public:
  static bool autoInteractConfig();
  bool enableAutoInteract() const { return autoInteractObject && autoInteractConfig(); }
  void RegistEvent(ActionTouchButton* newButton);
  void UnRegistEvent(ActionTouchButton* oldButton);
  void OnSelectObject(ISelectableObject* selected);
  /// Each frame.
  void Update();

 private:
  Ref<ActionTouchButton> button;
  bool autoInteractObject = false;
  float autoInteractTime = 0;  // seconds for which the player has stood still
};
