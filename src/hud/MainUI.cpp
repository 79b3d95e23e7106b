#include "hud/MainUI.h"

#include "api/CommonApi.h"
#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "battleroyale/ArcanaSlots.h"
#include "battleroyale/PvPvEBattleRoyalMessages.h"
#include "battleroyale/PvPvERelicBagViewController.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Input.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "hud/FixedChat.h"
#include "hud/MainMenuSetting.h"
#include "hud/MaintenanceNotice.h"
#include "hud/MenuUnlock.h"
#include "hud/MiniMap.h"
#include "hud/PickUpEffect.h"
#include "hud/PlayerStatusBar.h"
#include "hud/PotionShortcut.h"
#include "hud/PvPvEBlindEffectPanel.h"
#include "hud/TacticalItemShortcut.h"
#include "resources/UISoundManager.h"
#include "skills/ControlPad.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/DisplayWidgets.h"

void MainUI::Widgets(Template& t) {
  t(topUiRoot, "topUiRoot"), t(itemRoot, "itemRoot"), t(pvControllerRoot, "pvControllerRoot"),
      t(controlPadRoot, "controlPadRoot");
  t(effectRoot, "effectRoot"), t(status, "status"), t(minimap, "minimap");
  t(menuPanel, "menuPanel"), t(menuPanel2, "menuPanel2"), t(menuPanel3, "menuPanel3"), t(menuPanel4, "menuPanel4");
  t(tutorialMenuPanel, "tutorialMenuPanel");
  t(potionShortcut, "potionShortcut"), t(tacticalItemShortcut, "tacticalItemShortcut"), t(fixedChat, "fixedChat");
  t(dyingEffectPanel, "dyingEffectPanel"), t(pickUpEffect, "pickUpEffect"), t(killBagEffect, "killBagEffect");
  t(maintenanceNotice, "maintenanceNotice"), t(arcanaBuildCoin, "arcanaBuildCoin");
  t(inGameEventMessage, "inGameEventMessage"), t(arcanaSlots, "arcanaSlots"), t(relicBag, "relicBag");
}

MainUI* MainUI::Create() {
  auto* ui = UIUtil::CreatePanelUI<MainUI>("UGUI/MainUI/MainUI", CanvasManager::Layer::MainUI);
  ui->Init();
  return ui;
}

void MainUI::Init() {
  controlPad = UIUtil::CreateUI<ControlPad>(ControlPad::resourcePath(), controlPadRoot.get());
  mainUIParts = {controlPad, minimap,           status,      potionShortcut, tacticalItemShortcut,
                 menuPanel,  menuPanel2,        menuPanel3,  menuPanel4,     tutorialMenuPanel,
                 fixedChat,  maintenanceNotice, arcanaSlots, relicBag};
  IMainUI::Init();
  FillMenus();
  potionShortcut->SetElements(gr().constData.dungeonShortcutItemNos(), 0, true);
  ConnectDrawers();

  MenuButton *bag = menuPanel->Find(UIManagerKind::PVPVE_SUBBAG),
             *killBag = menuPanel->Find(UIManagerKind::PVPVE_KILLBAG);
  pickUpEffect->Init(bag);
  killBagEffect->Init(killBag);
  if (auto* inventory = dynamic_cast<InventoryMenuButton*>(killBag)) inventory->SetNone();

  dyingEffectPanel->object().active(false);
  inGameEventMessage->object().active(false);
  coinItemElement = gr().itemData.Find(gr().constData.GetValue(GameConstants::ARCAAN_BUILD_COIN_ITEM_NO, 0));
  arcanaBuildCoin->object().active(false);
  if (!coinItemElement) return;
  SpritePackManager::instance()->ShowSprite(arcanaBuildCoin->image.get(), SpritePackManager::AtlasType::ItemIcon,
                                            coinItemElement->iconPath);
  arcanaBuildCoin->SetText("0");
}

void MainUI::FillMenus() {
  auto& menus = MainMenuSetting::inst();
  static const MainMenuSetting::Menu none;
  bool isLesson = TutorialManager::scenario() == TutorialManager::Scenario::BasicAction;
  menuPanel->SetElements(isLesson ? menus.dungeonMenu_Tutorial : menus.dungeonMenu);
  menuPanel2->SetElements(menus.dungeonMenu2);
  menuPanel3->SetElements(isLesson ? none : menus.dungeonBottomLeftMenu);
  menuPanel4->SetElements(isLesson ? none : menus.dungeonBottomRightMenu);
  tutorialMenuPanel->SetElements(isLesson ? menus.dungeonTutorialMenu : none);
  tutorialMenuPanel->object().active(isLesson);
}

/// A tap on the field closes them.
void MainUI::ConnectDrawers() {
  fixedChat->cancelPanel = potionShortcut->cancelPanel = relicBag->cancelPanel = controlPad->touchScreen();
  relicBag->SetView(dynamic_cast<InventoryMenuButton*>(menuPanel->Find(UIManagerKind::PVPVE_SUBBAG)));
  fixedChat->menuPanel = menuPanel4;
  arcanaSlots->stick = &controlPad->touchStick()->rectTra();
}

void MainUI::RegistEvent() {
  IMainUI::RegistEvent();
  onBackMainUi.Add(this, [] { CommonApi::LogoutTask(); });
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Add(this, &MainUI::ShowBuildCoins);
  PlayerStatus& player = PlayerController::inst->playerStatus;
  ShowLowHp(player.hp(), player.maxHp());
  player.onUpdateHP.Add(this, &MainUI::ShowLowHp);
  UpdateSetting(SceneManager::inst->mainUIConfig);
  SceneManager::inst->mainUIConfig.onUpdate.Add(this, [this](const MainUIConfig& setting) { UpdateSetting(setting); });
}

void MainUI::UnregistEvent() {
  IMainUI::UnregistEvent();
  onBackMainUi.Remove(this);
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Remove(this);
  PlayerController::inst->playerStatus.onUpdateHP.Remove(this);
  SceneManager::inst->mainUIConfig.onUpdate.Remove(this);
}

void MainUI::CheckMenuButtonEnable() {
  IMainUI::CheckMenuButtonEnable();
  bool isSold = GameSystem::battleRoyal() && !GameSystem::isPvPvESoloDungeon() && !TutorialManager::isInTutorialMap();
  arcanaBuildCoin->object().active(coinItemElement && isSold);  // elsewhere it buys nothing
}

/// Potions and chat stand between the buttons and the stick, wherever the player has put these.
void MainUI::UpdateSetting(const MainUIConfig& setting) {
  IMainUI::UpdateSetting(setting);
  const RectTransform& screen = *topUiRoot->rect();
  Rect whole = screen.area(), stick = UIExtension::AreaOn(screen, controlPad->touchStick()->rectTra());
  Rect hand = UIExtension::AreaOn(screen, *controlPad->shortcutButtons()->actionButton()->object().rect());
  UIExtension::SetAnchoredPosX(*itemRoot->rect(), hand.x - whole.right());

  RectTransform& chat = *menuPanel4->object().rect();
  constexpr float usual = 480;
  float most = hand.x - itemRoot->rect()->width() - chat.width() - whole.x;
  bool isLow = stick.y < UIExtension::AreaOn(screen, chat).top();
  UIExtension::SetAnchoredPosX(chat, std::min(isLow ? std::max(usual, stick.right() - whole.x) : usual, most));
}

// --- what is shown

void MainUI::active(bool value) {
  isActive = value;
  for (auto& root : {effectRoot, topUiRoot, pvControllerRoot}) root->active(value);
  if (auto* player = PlayerController::inst.get()) ShowLowHp(player->playerStatus.hp(), player->playerStatus.maxHp());
  for (auto& part : mainUIParts) {
    if (part) part->active(value);
  }
}

void MainUI::menuActive(bool value) {
  for (auto& panel : MenuPanels()) panel->object().active(value);
}

bool MainUI::statusActive() const { return status->object().activeSelf(); }
void MainUI::statusActive(bool value) { status->object().active(value); }
bool MainUI::skillActive() const { return controlPad->shortcutButtons()->skillActive(); }
void MainUI::skillActive(bool value) { controlPad->shortcutButtons()->skillActive(value); }
bool MainUI::stickActive() const { return controlPad->touchStick()->object().activeSelf(); }
void MainUI::stickActive(bool value) { controlPad->touchStick()->object().active(value); }
bool MainUI::touchScreenActive() const { return controlPad->touchScreen()->object().activeSelf(); }
void MainUI::touchScreenActive(bool value) { controlPad->touchScreen()->object().active(value); }
bool MainUI::controlPadEnable() const { return controlPad->inputEnable(); }
void MainUI::controlPadEnable(bool value) { controlPad->inputEnable(value); }

std::vector<SkillTouchButton*> MainUI::skillTouchButtons() const {
  std::vector<SkillTouchButton*> buttons;
  for (auto& button : controlPad->shortcutButtons()->skillButtons()) buttons.push_back(button.get());
  return buttons;
}

void MainUI::DestroyPvpPanel() {
  for (SceneObject* panel : std::vector(pvControllerRoot->children())) Destroy(panel);
}

Task MainUI::CheckMenuButtonUnlock() {
  MenuButtons buttons;
  for (auto& panel : MenuPanels()) {
    for (auto& button : panel->menuButtonList()) buttons.push_back(button.get());
  }
  CheckMenuButtonsUnlockImmediate(buttons);
  return {};
}

SceneObject* MainUI::GetFirstFocusObject() {
  std::vector<SceneObject*> areas;
  for (auto& panel : MenuPanels()) areas.push_back(&panel->object());
  areas.push_back(&status->object());
  for (SceneObject* area : areas) {
    auto* control = area->active() ? area->GetBelow<Selectable>() : nullptr;
    if (control) return &control->object();
  }
  return nullptr;
}

SceneObject* MainUI::GetTutorialFocusObject(FocusObjectType type) {
  using Type = FocusObjectType;
  auto skill = [&](size_t index) { return &controlPad->shortcutButtons()->skillButtons().at(index)->object(); };
  auto menu = [&](UIManagerKind kind) {
    MenuButton* button = menuPanel->Find(kind);
    return button ? &button->object() : nullptr;
  };
  switch (type) {
    case Type::MainUI_Stick:
      return &controlPad->touchStick()->object();
    case Type::MainUI_Attack:
      return skill(3);
    case Type::MainUI_Roll:
      return skill(4);
    case Type::MainUI_Skill1:
      return skill(0);
    case Type::MainUI_Skill2:
      return skill(1);
    case Type::MainUI_Skill3:
      return skill(2);
    case Type::MainUI_Action:
      return &controlPad->shortcutButtons()->actionButton()->object();
    case Type::MainUI_Status:
      return &status->object();
    case Type::MainUI_Potion1:
      return &potionShortcut->object();
    case Type::MainUI_TacticalItem:
      return &tacticalItemShortcut->object();
    case Type::MainUI_ArcanaUnpicked:
      return &arcanaSlots->choices().at(0)->object();
    case Type::MainUI_RelicBag:
      return menu(UIManagerKind::PVPVE_SUBBAG);
    case Type::MainUI_Pouch:
      return menu(UIManagerKind::PVPVE_POUCH);
    default:
      return nullptr;
  }
}

// --- the back key

/// While a pad moves the character, only the keyboard's key leads back.
bool MainUI::OnBackKey() {
  if (!TakesBackKey()) return false;
  if (controlPadEnable() && !Input::Held(Key::Escape) && !Input::Released(Key::Escape)) return false;
  if (!IMainUI::OnBackKey()) onBackMainUi();
  return true;
}

// --- what happens in the field

void MainUI::OnPickUpItem(const ItemElement& item, Vector3 pos) {
  pickUpEffect->CreateEffect(item, pos + Vector3{0, 0.2f, 0});
  UISoundManager::PlaySound(UISoundManager::SoundType::Back);
}

void MainUI::OnPickUpKillBag(Vector3 pos) { killBagEffect->CreateKillBagEffect(pos + Vector3{0, 0.2f, 0}); }
void MainUI::OnPickUpOwnBag(Vector3 pos) { pickUpEffect->CreateKillBagEffect(pos + Vector3{0, 0.2f, 0}); }
void MainUI::OnSafeCircleMove(Vector3 toPos, int32_t toRadius) { minimap->CalcSafeCircleScale(toPos, toRadius); }
void MainUI::ShowGameEventMessage(int32_t messageId) { inGameEventMessage->ShowMessage(messageId); }

void MainUI::ShowLowHp(int32_t now, int32_t most) {
  float rate = most >= 1 ? static_cast<float>(now) / static_cast<float>(most) : 0;
  dyingEffectPanel->object().active(isActive && rate <= 0.45f && now > 0);
  dyingEffectPanel->SetAlpha(rate < 0.25f ? 1 : rate < 0.35f ? 0.6f : 0.2f);
}

void MainUI::ShowBuildCoins(const Items& pouch) {
  if (!coinItemElement) return;
  auto coins = std::ranges::find(pouch, coinItemElement->itemNo, &InventoryListResponsePacket::Bag::itemNo);
  arcanaBuildCoin->SetText(CommonUtil::GetColoredAmountText(coins == pouch.end() ? 0 : coins->itemCount));
}
