#pragma once
#include "skills/ShortcutButtons.h"
#include "skills/TouchScreen.h"
#include "skills/TouchStick.h"

/// All touch controls of the field: the stick, the shortcut buttons, and the panel that moves the camera.
class ControlPad : public MainUIPart {
 public:
  static std::string resourcePath();
  TouchScreen* touchScreen() const { return screen.get(); }
  TouchStick* touchStick() const { return _touchStick.get(); }
  ShortcutButtons* shortcutButtons() const { return _shortcutButtons.get(); }
  bool inputEnable() const;
  void inputEnable(bool value);
  /// The player moves and scales the controls.
  bool editMode() const { return _touchStick->editMode() || _shortcutButtons->editMode(); }
  void editMode(bool value) { _touchStick->editMode(value), _shortcutButtons->editMode(value); }

  using MainUIPart::active;
  void active(bool value) override;
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void UpdateSetting(const MainUIConfig& config) override;
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  Ref<TouchScreen> screen;
  Ref<TouchStick> _touchStick;
  Ref<ShortcutButtons> _shortcutButtons;
};
