#include "Screens.h"
#include "api/Account.h"
#include "app/SceneStart.h"
#include "field/PlayerController.h"
#include "field/MobManager.h"
#include "hud/IMainUI.h"
#include "field/TargetCameraWork.h"
#include "hud/MenuButton.h"
#include "net/messages/Combat.h"
#include "social/Chat.h"
#include "ui/widgets/InformTextWindow.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "net/Session.h"
#include "net/messages/CharacterStatus.h"
#include "resources/ResourceBundleManager.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIManager.h"

namespace {

/// A player who is on a field of the local world and looks at the screen.
struct hud_play : SessionTest {
  Screens screens;
  Ref<PlayerController> player;

  hud_play() {
    localworld::LoadData();
    RegisterStartScenes();
    player = PlayerController::Create();
    localworld::ServeBundles(web);
    Result(ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl()));
    using Atlas = SpritePackManager::AtlasType;
    Result(net->StartTask(SpritePackManager::instance()->LoadSpritePack(
        {Atlas::ItemIcon, Atlas::SkillIcon, Atlas::PictorialBook, Atlas::GameEvent})));
    UIManager::inst->CreateOverheadUI();
  }
  localworld::Character& character() { return server.accounts.SignIn("ann").characters.at(0); }
  void Enter(int32_t field) {
    SignIn();
    ChrAddRequestPacket wishes{.outName = "Mira", .outJobNo = 1, .faceNo = 1, .setNo = 5, .weaponNo = 1};
    Result(net->StartTask(CommonApi::MakePlayerStart(wishes)));
    if (field) character().Move(localworld::Place::Entrance(field));
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character().info);
    info->SetInfo(character().look);
    net->StartLogin(info, true, false, 0, character().info.inFieldNo, false, false);
    bool isThere = Until([&] {
      if (frameClock.frame % 10 == 0) CloseGreetings();
      return net->isLogin() && !net->isLoginWorking;
    }, 60);
    ASSERT_TRUE(isThere);
  }
  /// With long frames, because drawing a field takes its time.
  bool Until(const Function<bool()>& test, double seconds = 10) {
    for (double end = frameClock.realTime + seconds; !test() && frameClock.realTime < end;) loop.Frame(0.1);
    return test();
  }
  /// What greets the player lies over everything.
  void CloseGreetings() {
    UIPanel* panel = CanvasManager::instance().focusedUIPanel();
    if (!panel || dynamic_cast<IMainUI*>(panel)) return;
    auto buttons = panel->object().GetAllBelow<Button>();
    auto whole = std::ranges::find(buttons, "_touchArea", [](Button* button) { return button->object().name(); });
    whole != buttons.end() ? (*whole)->Click() : void(panel->OnBackKey());
  }
  void Wait(double seconds) {
    Until([] { return false; }, seconds);
  }
};

TEST_F(hud_play, Home) {
  Enter(0);
  screens.Picture("home");
  for (auto [kind, name] : {std::pair(UIManagerKind::HOME_CHARA, "home_chara"), {UIManagerKind::HOME_ETC, "home_etc"}, {UIManagerKind::GALLERY, "gallery"}}) {
    MainMenuExec::CreateUIManager(kind);
    Wait(2);
    screens.Picture(name);
    CanvasManager::instance().focusedUIPanel()->OnBackKey();
    Wait(2);
  }
  screens.Picture("home2");
}

TEST_F(hud_play, Field) {
  Enter(10201);
  Wait(3);
  screens.Picture("field");
  auto menu = [](UIManagerKind kind) {
    for (auto* button : CanvasManager::instance().object().GetAllBelow<MenuButton>()) {
      if (button->element() && button->element()->id == kind) button->button()->Click();
    }
  };
  menu(UIManagerKind::DUNGEON_FIXEDCHAT);
  Chat::AddMessage("Mira", "Hello, everybody!", ChatType::SAY, player->playerNo, false, 0);
  auto* prey = SceneManager::mobManager->spownMonsterList().at(0).get();
  player->SetMoveImmediate(prey->object().position() + Vector3{0, 0, -4}, {});
  player->TargetCameraWork()->SetTarget(prey);
  Wait(1.5);
  InformTextWindow::ShowText("You found a Healing potion!");
  InformTextWindow::ShowText("Brannoch has joined your party.");
  for (int i = 0; i < 3; ++i) client().Send(HitSkillResponsePacket{.inHitSeatNumber = prey->seatId, .inDamage = 100 * i + 57, .criticaled = i == 1, .hit_attribute_type = 1});
  Wait(0.4);
  screens.Picture("fight", 0.1);
  MainMenuExec::CreateUIManager(UIManagerKind::MAP);
  Wait(2);
  screens.Picture("map");
}

}  // namespace
