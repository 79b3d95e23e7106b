#pragma once
#include "engine/Tween.h"
#include "ui/framework/MainUIPart.h"

class TouchScreen;

/// Slides a panel open and shut with a button.
class DrawerControl : public MainUIPart {
 public:
  Ref<TouchScreen> cancelPanel;  ///< a tap there closes the drawer
  Event<> onOpenStarted, onOpenFinished, onCloseStarted, onCloseFinished;

  SceneObject* contentPanel() const { return _contentPanel.get(); }
  void contentPanel(SceneObject* value);
  bool isOpen() const { return _isOpen; }
  /// Whether the panel moves.
  bool animationing();
  void OpenStart() { OnOpenStart(); }
  void CloseStart() { OnCloseStart(); }
  virtual void OpenImmediate();
  virtual void CloseImmediate();
  /// Closes it when it is open.
  bool OnBackKey() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  virtual void OnClickButton();
  virtual void OnOpenStart();
  virtual void OnOpenFinish();
  virtual void OnCloseStart();
  virtual void OnCloseFinish();
  /// Those of the panel; a drawer may add others.
  virtual std::vector<Ref<Tween>> GetDrawerTweens();

  Ref<SceneObject> _contentPanel;
  Ref<Button> _button;
  bool defaultOpen = false;
  bool forceDrawer = false;  ///< the button also works while the panel moves

 private:
  std::vector<Ref<Tween>>& DrawerTweens();
  void Play(bool open);
  void Jump(bool open);
  void TakesInput(bool on);
  std::optional<std::vector<Ref<Tween>>> drawerTweens;
  Ref<SceneObject> chosenBefore;  ///< what keys had chosen when it opened
  bool _isOpen = false;
};
