#include "skills/ControlPadIcon.h"

#include "ui/framework/SpritePackManager.h"

void ControlPadIcon::Widgets(Template& t) {
  t(_background, "_background"), t(_image, "_image");
  t.value(_actionType, "_actionType");
}

void ControlPadIcon::OnCreated() {
  PadInput& pad = *PadInput::inst;
  pad.onChangedInputMode.Add(this, [this](PadInput::InputDeviceType device) { ApplyImage(device, _actionType); });
  ApplyImage(pad.inputMode(), _actionType);
}

void ControlPadIcon::actionType(PadInput::ActionType value) {
  _actionType = value;
  ApplyImage(PadInput::inst->inputMode(), value);
}

void ControlPadIcon::ApplyImage(PadInput::InputDeviceType device, PadInput::ActionType action) {
  bool wantsKey = device == PadInput::InputDeviceType::Keyboard;
  std::shared_ptr<const Sprite> sprite;
  if (device != PadInput::InputDeviceType::Touch) {
    std::string name;
    for (size_t i = 0; i < PadInput::GetAssignCount(action); ++i) {
      const PadInput::InputSource& source = *PadInput::GetAssign(action, i);
      bool isKey = source.type() == PadInput::InputSourceType::Keyboard;
      if (isKey != wantsKey) continue;
      name = PadInput::GetButtonSpriteName(source);
      break;
    }
    if (!name.empty()) {
      sprite = SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::ControllerIcon, name);
    }
  }
  bool isShown = sprite != nullptr;
  _image->sprite(std::move(sprite));
  _image->object().active(isShown);
  _background->object().active(isShown);
}
