#pragma once
#include "hud/IMainUI.h"
#include "hud/MenuButton.h"

class ArcanaSlots;
class ControlPad;
class FixedChat;
class IconTextPair;
class MaintenanceNotice;
class MiniMap;
class PickUpEffect;
class PlayerStatusBar;
class PotionShortcut;
class PvPvEBattleRoyalInGameEventMessageView;
class PvPvEBlindEffectPanel;
class PvPvERelicBagViewController;
class TacticalItemShortcut;

/// The main UI of every field but home.
class MainUI : public IMainUI {
 public:
  static MainUI* Create();
  /// The back key reached the UI and nothing used it.
  Event<> onBackMainUi;

  bool active() const override { return isActive; }
  void active(bool value) override;
  bool menuActive() const override { return menuPanel->object().activeSelf(); }
  void menuActive(bool value) override;
  bool chatActive() const override { return false; }
  void chatActive(bool) override {}
  bool statusActive() const override;
  void statusActive(bool value) override;
  bool skillActive() const override;
  void skillActive(bool value) override;
  bool stickActive() const override;
  void stickActive(bool value) override;
  bool touchScreenActive() const override;
  void touchScreenActive(bool value) override;
  bool dungeonPanelActive() const override { return pvControllerRoot->activeSelf(); }
  void dungeonPanelActive(bool value) override { pvControllerRoot->active(value); }
  bool controlPadEnable() const override;
  void controlPadEnable(bool value) override;
  std::vector<SkillTouchButton*> skillTouchButtons() const override;

  void RegistPvpPanel(SceneObject* panel) override { panel->parent(pvControllerRoot.get()); }
  void DestroyPvpPanel() override;
  Task CheckMenuButtonUnlock() override;
  SceneObject* GetFirstFocusObject() override;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  bool OnBackKey() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void CheckMenuButtonEnable() override;
  void UpdateSetting(const MainUIConfig& setting) override;

  void OnPickUpItem(const ItemElement& item, Vector3 pos) override;
  void OnPickUpKillBag(Vector3 pos) override;
  void OnPickUpOwnBag(Vector3 pos) override;
  void OnSafeCircleMove(Vector3 toPos, int32_t toRadius) override;
  void ShowGameEventMessage(int32_t messageId) override;
  void Widgets(Template& t) override;

 protected:
  void Init() override;

 private:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  std::vector<Ref<MenuPanel>> MenuPanels() const { return {menuPanel, menuPanel2, menuPanel3, menuPanel4}; }
  void FillMenus();
  void ConnectDrawers();
  void ShowLowHp(int32_t now, int32_t most);
  void ShowBuildCoins(const Items& pouch);

  Ref<SceneObject> topUiRoot, itemRoot, pvControllerRoot, controlPadRoot, effectRoot;
  Ref<PlayerStatusBar> status;
  Ref<MenuPanel> menuPanel, menuPanel2, menuPanel3, menuPanel4, tutorialMenuPanel;
  Ref<MiniMap> minimap;
  Ref<PotionShortcut> potionShortcut;
  Ref<TacticalItemShortcut> tacticalItemShortcut;
  Ref<FixedChat> fixedChat;
  Ref<PvPvEBlindEffectPanel> dyingEffectPanel;
  Ref<PickUpEffect> pickUpEffect, killBagEffect;
  Ref<MaintenanceNotice> maintenanceNotice;
  Ref<IconTextPair> arcanaBuildCoin;
  Ref<PvPvEBattleRoyalInGameEventMessageView> inGameEventMessage;
  Ref<ArcanaSlots> arcanaSlots;
  Ref<PvPvERelicBagViewController> relicBag;
  Ref<ControlPad> controlPad;
  bool isActive = true;
  const ItemElement* coinItemElement = nullptr;
};
