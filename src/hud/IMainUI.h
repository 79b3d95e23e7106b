#pragma once
#include "ui/framework/MainUIPart.h"
#include "ui/framework/UIPanel.h"

class SkillTouchButton;
struct ItemElement;

/// What lies over the scene while no menu is open: on the home screen `HomeUI`, elsewhere `MainUI`. The rest of the
/// game knows it only by this class.
class IMainUI : public UIPanel {
 public:
  virtual bool active() const = 0;
  virtual void active(bool value) = 0;
  bool visible() const;  ///< drawn, or transparent
  void visible(bool value);
  virtual bool menuActive() const = 0;
  virtual void menuActive(bool value) = 0;
  virtual bool chatActive() const = 0;
  virtual void chatActive(bool value) = 0;
  virtual bool statusActive() const = 0;
  virtual void statusActive(bool value) = 0;
  virtual bool skillActive() const = 0;
  virtual void skillActive(bool value) = 0;
  virtual bool stickActive() const = 0;
  virtual void stickActive(bool value) = 0;
  virtual bool touchScreenActive() const = 0;
  virtual void touchScreenActive(bool value) = 0;
  virtual bool dungeonPanelActive() const = 0;
  virtual void dungeonPanelActive(bool value) = 0;
  /// On, a pad moves the character; off, it chooses among the buttons.
  virtual bool controlPadEnable() const = 0;
  virtual void controlPadEnable(bool value) = 0;

  virtual std::vector<SkillTouchButton*> skillTouchButtons() const = 0;
  /// Takes over a panel of a room.
  virtual void RegistPvpPanel(SceneObject* panel) = 0;
  virtual void DestroyPvpPanel() = 0;
  /// Shows what has been unlocked since it was shown last.
  virtual Task CheckMenuButtonUnlock() = 0;
  virtual SceneObject* GetFirstFocusObject() = 0;

  // --- to all parts
  virtual void RegistEvent();
  virtual void UnregistEvent();
  virtual void CheckMenuButtonEnable();
  virtual void UpdateSetting(const MainUIConfig& setting);
  bool OnBackKey() override;
  bool SetFocus(bool isOn) override;
  bool enableSelectableHistory() const override { return false; }

  // --- what happens in the field; ignored where nothing shows it
  virtual void OnStartSummonerTransform() {}
  virtual void OnPickUpItem(const ItemElement&, Vector3 /*pos*/) {}
  virtual void OnPickUpKillBag(Vector3 /*pos*/) {}
  /// The player has its own relics back.
  virtual void OnPickUpOwnBag(Vector3 /*pos*/) {}
  virtual void OnSafeCircleMove(Vector3 /*toPos*/, int32_t /*toRadius*/) {}
  virtual void ShowGameEventMessage(int32_t /*messageId*/) {}

 protected:
  /// Sets the parts up, and brings them into the order in which they are asked for the back key.
  virtual void Init();
  /// Not while it is hidden, or the player comes and goes.
  bool TakesBackKey() const;
  std::vector<Ref<MainUIPart>> mainUIParts;
};
