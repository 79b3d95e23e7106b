#pragma once
#include "hud/IMainUI.h"
#include "hud/MenuButton.h"
#include "types/DateTime.h"

class BannerListViewController;
class BattlePassPanel;
class BeginnerAchievePanel;
class ChatLog;
class HomeStatusBar;
class IconTextPair;
class MaintenanceNotice;
class MoneyAndGem;
class PremiumPassPanel;
class PreviewPanelControl;
class TouchScreen;

/// Turns the player's character by a drag. A tap speaks to whoever stands there.
class HomeCharacterControl : public MainUIPart, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent& event) override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void Widgets(Template& t) override;

 private:
  static constexpr float RotateSpeed = 100;
  void Rotate(float delta);
  Ref<PreviewPanelControl> _previewPanelControl;
};

/// The main UI at home and in the lobby, from which all menus are reached.
class HomeUI : public IMainUI {
 public:
  static HomeUI* Create();

  bool active() const override { return _active; }
  void active(bool value) override;
  bool menuActive() const override { return menus[0]->object().activeSelf(); }
  void menuActive(bool value) override;
  bool touchScreenActive() const override;
  void touchScreenActive(bool value) override;
  // It has none of these.
  bool chatActive() const override { return false; }
  void chatActive(bool) override {}
  bool statusActive() const override { return false; }
  void statusActive(bool) override {}
  bool skillActive() const override { return false; }
  void skillActive(bool) override {}
  bool stickActive() const override { return false; }
  void stickActive(bool) override {}
  bool dungeonPanelActive() const override { return false; }
  void dungeonPanelActive(bool) override {}
  bool controlPadEnable() const override { return false; }
  void controlPadEnable(bool) override {}
  std::vector<SkillTouchButton*> skillTouchButtons() const override { return {}; }
  void RegistPvpPanel(SceneObject* panel) override { Destroy(panel); }
  void DestroyPvpPanel() override {}

  Task CheckMenuButtonUnlock() override;
  SceneObject* GetFirstFocusObject() override;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  bool OnBackKey() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 protected:
  void Init() override;

 private:
  MenuButton* Find(UIManagerKind kind) const;
  void SetLobbyButtonBadge();
  static void OnShelfButtonClick();

  Ref<SceneObject> _topUiRoot, _toLobbyButtonBadge;
  Ref<PremiumPassPanel> _premiumPassPanel;
  Ref<BattlePassPanel> _battlePassPanel;
  std::array<Ref<MenuPanel>, 5> menus;  // top, bottom, top left, left, right
  Ref<HomeStatusBar> _status;
  Ref<MoneyAndGem> _moneyAndGem;
  Ref<MaintenanceNotice> _maintenanceNotice;
  Ref<HomeCharacterControl> _characterControl;
  Ref<BeginnerAchievePanel> _beginnerAchievePanel;
  Ref<BannerListViewController> _banner;
  Ref<IconTextPair> _toLobbyInfo;
  Ref<ButtonTextPair> _toLobbyButton, _partySearchButton;
  Ref<Button> _shelfButton, _chatButton;
  Ref<Label> _shelfText;
  Ref<ChatLog> _chatLog;
  Ref<TouchScreen> touchScreen;
  double rankMatchInfoUpdateTime = 0;
  bool _active = true;
};
