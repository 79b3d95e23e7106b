#pragma once
#include "engine/Component.h"

class MainUIConfig;

/// One part of the main user interface, such as the stick or the chat. The interface holds a list of them.
class MainUIPart : public Component {
 public:
  virtual bool active() const { return shown; }
  virtual void active(bool value) { shown = value; }
  /// Those with a higher value are asked first.
  virtual int32_t onBackKeyOrder() const { return 0; }
  /// Once, before anything else.
  virtual void Init() {}
  /// True when the part has used the key.
  virtual bool OnBackKey() { return false; }
  /// Begins and ends listening to the rest of the game.
  virtual void RegistEvent() {}
  virtual void UnregistEvent() {}
  virtual void UpdateSetting(const MainUIConfig&) {}
  virtual void CheckMenuButtonEnable() {}

 private:
  bool shown = false;
};
