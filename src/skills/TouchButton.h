#pragma once
#include "skills/TouchButtonManager.h"
#include "ui/framework/PadInput.h"

/// A button of the controls on the screen, which a touch or its action on a pad can hold.
class TouchButton : public Component, public IPointerDown, public IPointerUp {
 public:
  TouchButtonManager::ButtonType buttonType{};
  PadInput::ActionType actionType{};
  Event<> onButtonDown, onButtonUp;
  bool isPress() const { return pressed; }
  void PressExec(bool press);

  void OnPointerDown(PointerEvent&) override { PressExec(true); }
  void OnPointerUp(PointerEvent&) override { PressExec(false); }
  void OnDisabled() override { PressExec(false); }
  void OnUpdate() override;
  void Widgets(Template& t) override;

 protected:
  void UpdateInputEvent();

 private:
  bool pressed = false;
};
