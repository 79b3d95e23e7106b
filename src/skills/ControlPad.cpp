#include "skills/ControlPad.h"

#include "app/GameSystem.h"
#include "field/PlayerController.h"
#include "hud/ObjectTapManager.h"

std::string ControlPad::resourcePath() { return "UGUI/MainUI/ControlPad"; }

void ControlPad::Widgets(Template& t) { t(_touchStick, "_touchStick"); }

void ControlPad::OnCreated() {
  _shortcutButtons = CreateUI<ShortcutButtons>(ShortcutButtons::resourcePath(), &object());
}

void ControlPad::Init() {
  screen = TouchScreen::Create();
  _touchStick->Init();
  _shortcutButtons->Init();
  screen->stickInputEvent = [] {
    Vector2 value = PadInput::GetValue(PadInput::ActionStickType::PinPointer);
    return Vector2{value.x, -value.y};
  };
  screen->zoomInputEvent = [] {
    constexpr float metresPerSecond = 6;
    float zoom = -PadInput::GetValue(PadInput::ActionAxisType::CameraZoom);
    return Input::scroll().y ? zoom : zoom * metresPerSecond * frameClock.realDelta;  // a wheel turns, a button is held
  };
  screen->resetInputEvent = [] { return PadInput::GetButtonDown(PadInput::ActionType::PinSelect); };
}

void ControlPad::RegistEvent() {
  _touchStick->RegistEvent();
  _shortcutButtons->RegistEvent();
  screen->onTap.Add(this, [](Vector2 place) {
    if (!PlayerController::inst) return;
    PlayerController::inst->TapPanel(place);
    GameSystem::inst->objectTapManager->TapPanel(place);
  });
}

void ControlPad::UnregistEvent() {
  _touchStick->UnregistEvent();
  _shortcutButtons->UnregistEvent();
  if (screen) screen->onTap.Remove(this);
}

void ControlPad::UpdateSetting(const MainUIConfig& config) {
  _touchStick->UpdateSetting(config);
  _shortcutButtons->UpdateSetting(config);
}

void ControlPad::OnDestroyed() {
  if (screen) Destroy(&screen->object());
}

void ControlPad::active(bool value) {
  MainUIPart::active(value);
  if (screen) screen->object().active(value);
  _shortcutButtons->active(value);
  _touchStick->object().active(value);
}

bool ControlPad::inputEnable() const {
  return enabled() || (screen && screen->enabled()) || _touchStick->inputEnable() || _shortcutButtons->inputEnable();
}
void ControlPad::inputEnable(bool value) {
  enabled(value);
  if (screen) screen->enabled(value);
  _touchStick->inputEnable(value);
  _shortcutButtons->inputEnable(value);
}
