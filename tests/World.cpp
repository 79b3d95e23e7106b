/*
 * Brings a client up to the point where it can enter a field, against servers in the same program.
 * The constructor serves and loads the bundles, then builds the player and the main UI. Enter
 * makes a character, places it on the server and logs in, and Arrives runs the loop until the
 * field is there.
 */
#include "World.h"

#include "api/Account.h"
#include "api/OwnCharacter.h"
#include "app/GlobalResourceLoader.h"
#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "hud/IMainUI.h"
#include "localworld/Bundles.h"
#include "net/NetManager.h"
#include "resources/DownloadResourceBundle.h"
#include "resources/ResourceBundleManager.h"

WorldTest::WorldTest() {
  if (std::getenv("PICTURES")) screens.emplace();
  Window::unseen = true;  // also where an earlier test left one open
  StringTable::SystemWordingDataLoad();
  RegisterStartScenes();
  PlayerController::Create();
  // Has to come before Initialize, which asks this server for the bundles.
  localworld::ServeBundles(web);
  Result(ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl()));
  SceneManager::dlResourceBundle = SceneObject::Create("Downloads")->Add<DownloadResourceBundle>();
  SceneManager::dlResourceBundle->object().SurviveScenes();
  // The limit is only a last resort; the loop stops as soon as the download is done.
  loop.RunUntil([] { return SceneManager::dlResourceBundle->IsDoneForLogin; }, 1e5);
  PlayerController::inst->InitShadowObject();
  UIManager::inst->CreateMainUI(nullptr);
  UIManager::inst->CreateOverheadUI();
  server.On<LoginBonusInfoGetRequestPacket>(  // no gifts, whose window waits for its player
      [](localworld::Client& client, auto&) { client.Send(LoginBonusInfoGetResponsePacket()); });
  web.On("/resources/game_resources_pub/XlsDatRevisionInfo.txt",
         [](auto&) { return localworld::WebAnswer{"today's"}; });
  // The same text as the server's answer above, so that both sides agree on the revision.
  GlobalResourceLoader::XlsDatDateInfo = "today's";
}

// This is kept outside the test object and would otherwise reach the next test.
WorldTest::~WorldTest() { MainMenuExec::ForgetUnlocked(); }

std::shared_ptr<PlayerInfo> WorldTest::CreateCharacter() {
  if (!IsSignedIn()) SignIn();
  auto answer = Result(CommonApi::MakePlayerStart(localworld::Newcomer("Wren")));
  EXPECT_TRUE(answer && answer->inResult == ChrAddResponsePacket::SUCCESS);
  auto info = std::make_shared<PlayerInfo>();
  // Both parts are taken from the server's record, so the client logs in with what was really
  // stored.
  info->SetInfo(character().info);
  info->SetInfo(character().look);
  return info;
}

bool WorldTest::IsOn(int32_t field) { return IsSettled() && OwnField() == field; }

bool WorldTest::IsPlace(UIPanel& panel) {
  return dynamic_cast<IMainUI*>(&panel) || panel.object().name() == "LobbyFrameWindow";
}

bool WorldTest::Arrives(int32_t field) {
  auto arrived = [&] { return IsOn(field); };
  for (int seconds = 0; !arrived() && seconds < 100; ++seconds) {
    // Runs in slices of a second, so that a panel that comes up on the way is answered soon, at
    // most 100 times.
    loop.RunUntil(arrived, 1);
    UIPanel* panel = CanvasManager::instance().focusedUIPanel();
    if (panel && !arrived() && !IsPlace(*panel)) UnattendedPlayer::Act(hand, *panel);
  }
  UIPanel* last = CanvasManager::instance().focusedUIPanel();
  EXPECT_TRUE(arrived()) << "it stays at " << (last ? last->object().name() : "the loading");
  return arrived();
}

bool WorldTest::Enter(int32_t field) {
  auto info = CreateCharacter();
  // The server must have the character at the entrance before the login asks for it.
  character().Move(localworld::Place::Entrance(field));
  net->StartLogin(info, true, false, 0, field, false, false);
  return Arrives(field);
}

void WorldTest::GoBack() {
  bool isBack = loop.RunUntil([] {
    bool focused = UIManager::MainUIFocused();
    // The condition itself does the work: each time it is checked and a menu is still open, it
    // presses back once.
    if (!focused) CanvasManager::instance().focusedUIPanel()->OnBackKey();
    return focused;
  });
  EXPECT_TRUE(isBack);
}
