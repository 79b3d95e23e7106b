#pragma once
#include "engine/Graphics.h"
#include "ui/framework/PadInput.h"

/// Shows, next to a control, the pad's button or the key for its action.
class ControlPadIcon : public Component {
 public:
  void actionType(PadInput::ActionType value);
  void ApplyImage(PadInput::InputDeviceType device, PadInput::ActionType action);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> _background, _image;
  PadInput::ActionType _actionType{};
};
