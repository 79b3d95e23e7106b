#pragma once
#include "Screens.h"
#include "api/Account.h"
#include "app/GlobalResourceLoader.h"
#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "field/PlayerController.h"
#include "hud/IMainUI.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "net/Session.h"
#include "resources/DownloadResourceBundle.h"
#include "resources/ResourceBundleManager.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// A player before its first step into the local world: everything that a start of the client loads is there.
/// Only with PICTURES in the environment there is a window, and it is drawn only for its pictures.
struct WorldTest : WithData, SessionTest {
  std::optional<Screens> screens;
  Hand hand{[this] { loop.Frame(); }};

  WorldTest() {
    if (std::getenv("PICTURES")) screens.emplace();
    Window::unseen = true;  // also where an earlier test left one open
    StringTable::SystemWordingDataLoad();
    RegisterStartScenes();
    PlayerController::Create();
    localworld::ServeBundles(web);
    Result(ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl()));
    SceneManager::dlResourceBundle = SceneObject::Create("Downloads")->Add<DownloadResourceBundle>();
    SceneManager::dlResourceBundle->object().SurviveScenes();
    loop.RunUntil([] { return SceneManager::dlResourceBundle->IsDoneForLogin; }, 1e5);
    PlayerController::inst->InitShadowObject();
    UIManager::inst->CreateMainUI(nullptr);
    UIManager::inst->CreateOverheadUI();
    server.On<LoginBonusInfoGetRequestPacket>(  // no gifts, whose window waits for its player
        [](localworld::Client& client, auto&) { client.Send(LoginBonusInfoGetResponsePacket()); });
    web.On("/resources/game_resources_pub/XlsDatRevisionInfo.txt",
           [](auto&) { return localworld::WebAnswer{"today's"}; });
    GlobalResourceLoader::XlsDatDateInfo = "today's";
  }
  ~WorldTest() override { MainMenuExec::ForgetUnlocked(); }

  localworld::Character& character() { return server.accounts.SignIn("ann").characters.at(0); }
  std::shared_ptr<PlayerInfo> CreateCharacter() {
    if (!net->isAuthLogin()) SignIn();
    auto answer = Result(net->StartTask(CommonApi::MakePlayerStart(localworld::Newcomer("Wren"))));
    EXPECT_TRUE(answer && answer->inResult == ChrAddResponsePacket::SUCCESS);
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character().info);
    info->SetInfo(character().look);
    return info;
  }
  bool IsOn(int32_t field) const { return net->isLogin() && !net->isLoginWorking && net->fieldNo == field; }
  /// The screens that stay, on a field and in a lobby. Their golden button would lead on.
  static bool IsPlace(UIPanel& panel) {
    return dynamic_cast<IMainUI*>(&panel) || panel.object().name() == "LobbyFrameWindow";
  }
  /// On the way the player reads and closes whatever comes up.
  bool Arrives(int32_t field) {
    auto arrived = [&] { return IsOn(field); };
    for (int seconds = 0; !arrived() && seconds < 100; ++seconds) {
      loop.RunUntil(arrived, 1);
      UIPanel* panel = CanvasManager::instance().focusedUIPanel();
      if (panel && !arrived() && !IsPlace(*panel)) UnattendedPlayer::Act(hand, *panel);
    }
    UIPanel* last = CanvasManager::instance().focusedUIPanel();
    EXPECT_TRUE(arrived()) << "it stays at " << (last ? last->object().name() : "the loading");
    return arrived();
  }
  /// A new character, on this field at once.
  bool Enter(int32_t field) {
    auto info = CreateCharacter();
    character().Move(localworld::Place::Entrance(field));
    net->StartLogin(info, true, false, 0, field, false, false);
    return Arrives(field);
  }
  /// Leaves all menus.
  void GoBack() {
    bool isBack = loop.RunUntil([] {
      bool focused = UIManager::MainUIFocused();
      if (!focused) CanvasManager::instance().focusedUIPanel()->OnBackKey();
      return focused;
    });
    EXPECT_TRUE(isBack);
  }
  void Picture(const std::string& name) {
    if (screens) screens->Picture(name);
  }
};
