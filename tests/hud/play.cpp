#include "Screens.h"
#include "api/Account.h"
#include "app/SceneStart.h"
#include "field/MobManager.h"
#include "field/PlayerController.h"
#include "field/TargetCameraWork.h"
#include "hud/BannerListView.h"
#include "hud/IMainUI.h"
#include "hud/MenuButton.h"
#include "hud/TweenMessageManager.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "net/Session.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Combat.h"
#include "resources/ResourceBundleManager.h"
#include "social/Chat.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

/// A player who is on a field of the local world and looks at the screen.
struct hud_play : SessionTest {
  const int scale = std::getenv("PICTURES") ? 1 : 4;
  Screens screens{1280 / scale, 720 / scale};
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

  /// A new character; without a field it stands at home.
  void Enter(int32_t field = 0) {
    SignIn();
    ChrAddRequestPacket wishes{.outName = "Mira", .outJobNo = 1, .faceNo = 1, .setNo = 5, .weaponNo = 1};
    Result(net->StartTask(CommonApi::MakePlayerStart(wishes)));
    localworld::Character& character = server.accounts.SignIn("ann").characters.at(0);
    if (field) character.Move(localworld::Place::Entrance(field));
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character.info);
    info->SetInfo(character.look);
    net->StartLogin(info, true, true, 0, character.info.inFieldNo, false, false);
    bool isThere = Until(
        [&] {
          if (frameClock.frame % 10 == 0) CloseGreetings();
          return net->isLogin() && !net->isLoginWorking;
        },
        60);
    ASSERT_TRUE(isThere);
  }
  /// What greets the player lies over everything.
  void CloseGreetings() {
    UIPanel* panel = CanvasManager::instance().focusedUIPanel();
    if (!panel || dynamic_cast<IMainUI*>(panel)) return;
    auto buttons = panel->object().GetAllBelow<Button>();
    auto whole = std::ranges::find(buttons, "_touchArea", [](Button* button) { return button->object().name(); });
    whole != buttons.end() ? (*whole)->Click() : void(panel->OnBackKey());
  }

  /// With long frames, because drawing a field takes its time.
  bool Until(const Function<bool()>& test, double seconds = 10) {
    for (double end = frameClock.realTime + seconds; !test() && frameClock.realTime < end;) loop.Frame(0.1);
    return test();
  }
  void Wait(double seconds) {
    Until([] { return false; }, seconds);
  }
  static bool Shows(const std::string& text) {
    return std::ranges::any_of(CanvasManager::instance().object().GetAllBelow<Label>(),
                               [&](Label* label) { return label->text().find(text) != std::string::npos; });
  }
  static void Press(UIManagerKind kind) {
    for (auto* button : CanvasManager::instance().object().GetAllBelow<MenuButton>()) {
      if (button->element() && button->element()->id == kind) return button->button()->Click();
    }
    ADD_FAILURE() << "there is no such button";
  }
};

TEST_F(hud_play, FromHomeAllMenusAreReached) {
  Enter();
  EXPECT_TRUE(Until([] {
    auto banners = CanvasManager::instance().object().GetAllBelow<BannerView>();
    return !banners.empty() && banners[0]->object().GetBelow<RawImage>()->texture();
  }));
  SceneManager::tweenMessageManager->AddApplyMessageQueue({"A letter has come", ApplyMessage::TYPE::MAIL});
  Chat::AddMessage("Brannoch", "Who comes to the marsh?", ChatType::SHOUT, 99);
  EXPECT_TRUE(Until([] { return Shows("A letter has come") && Shows("Brannoch: Who"); }));
  screens.Picture("home");
  for (auto [kind, entry] : {std::pair(UIManagerKind::HOME_CHARA, "Salon"),
                             {UIManagerKind::HOME_ETC, "Log out"},
                             {UIManagerKind::GALLERY, "Collection book"}}) {
    Press(kind);
    EXPECT_TRUE(Until([entry] { return Shows(entry); })) << entry;
    screens.Picture(entry);
    bool isHome = Until([] {
      bool focused = UIManager::MainUIFocused();
      if (!focused) CanvasManager::instance().focusedUIPanel()->OnBackKey();
      return focused;
    });
    EXPECT_TRUE(isHome) << entry;
  }
}

TEST_F(hud_play, TheFieldTellsWhoIsWhoAndWhatHappens) {
  Enter(10201);
  EXPECT_TRUE(Until([] { return Shows("1,050 / 1,050") && Shows("To the Harbour") && Shows("Brannoch"); }));
  screens.Picture("field");
  Press(UIManagerKind::DUNGEON_FIXEDCHAT);
  Chat::AddMessage("Mira", "Here I am!", ChatType::SAY, player->playerNo);
  auto* prey = SceneManager::mobManager->spownMonsterList().at(0).get();
  player->SetMoveImmediate(prey->object().position() + Vector3{0, 0, -4}, {});
  player->TargetCameraWork()->SetTarget(prey);
  client().Send(HitSkillResponsePacket{.inHitSeatNumber = prey->seatId, .inDamage = 157, .hit_attribute_type = 1});
  InformTextWindow::ShowText("You found a Healing potion!");
  EXPECT_TRUE(Until([] { return Shows("Here I am!") && Shows("157") && Shows("You found"); }));
  screens.Picture("fight", 0.1);
  MainMenuExec::CreateUIManager(UIManagerKind::MAP);
  EXPECT_TRUE(Until([] { return !UIManager::MainUIVisible(); }));
  screens.Picture("map");
}

}  // namespace
