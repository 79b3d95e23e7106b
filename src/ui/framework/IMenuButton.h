#pragma once

struct MainMenuElement;

/// A button that opens a screen of the menu, and is locked until the player may open it.
class IMenuButton {
 public:
  virtual ~IMenuButton() = default;
  virtual bool buttonEnable() const = 0;
  virtual bool buttonDisp() const = 0;
  virtual const MainMenuElement* element() const = 0;
  virtual Task PlayUnlockAnimation() = 0;
  /// Reads anew whether it is shown and enabled.
  virtual void CheckEnable() = 0;
};
