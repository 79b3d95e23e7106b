#include "Screens.h"
#include "app/GameSystem.h"
#include "app/SceneStart.h"
#include "app/TitleWindow.h"
#include "app/UnattendedPlayer.h"
#include "core/CommonUtilBase.h"
#include "field/PlayerController.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "net/NetManager.h"
#include "platform/Platform.h"
#include "settings/LocalRecords.h"
#include "shop/GemManager.h"
#include "shop/PaidShopController.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/MainMenuExec.h"

namespace {

struct app_start : PlatformTest {
  std::optional<Screens> screens;  // drawing takes long

  app_start() {
    if (std::getenv("PICTURES")) screens.emplace();
    localworld::DataSet().Pack(Configuration::DataFolder() / "data/dat.zip");
    localworld::ServeArchives(web, Configuration::DataFolder() / "data");
    localworld::ServeBundles(web);
    ServerInfo::currentServerInfo->serverGroupNo = 7;  // a world that the data doesn't know
    ServerInfo::currentServerInfo->port = game.port();
    Scenes::Load(RegisterStartScenes());
  }
  static TitleWindow* Title() { return CanvasManager::instance().object().GetBelow<TitleWindow>(); }
  void Picture(const std::string& name, double after = 1.2) {
    if (screens) screens->Picture(name, after);
  }
  /// Presses what is offered, or only what dialogs offer, twice a second, until it is so.
  bool PlayUntil(const Function<bool()>& reached, bool onlyDialogs = false) {
    double next = 0;
    return loop.RunUntil(
        [&] {
          UIPanel* panel = CanvasManager::instance().focusedUIPanel();
          if (onlyDialogs && !dynamic_cast<DialogBase*>(panel)) panel = nullptr;
          if (!reached() && panel && frameClock.realTime > next) {
            next = frameClock.realTime + 0.5;
            UnattendedPlayer::Act(*panel);
          }
          return reached();
        },
        40);
  }
};

TEST_F(app_start, LeadsThroughTheTermsAndTheTitleIntoTheGame) {
  loop.RunUntil([] { return GameLogoScene::Instance && GameLogoScene::Instance->LoadingWindow; });
  Picture("loading", 0.5);
  loop.RunUntil([] { return CanvasManager::instance().object().GetBelow<YesNoDialog>() != nullptr; });
  Picture("terms");
  ASSERT_TRUE(PlayUntil([] { return Title() != nullptr; }));
  EXPECT_EQ(ApplicationConfig::consentTermsVersion(), 1);
  EXPECT_EQ(account().web.termsVersion, 1);
  EXPECT_FALSE(AccountInfo::inst().token.empty());
  loop.RunUntil([&] { return !CommonUtilBase::ExistConnectDialog() && !NetManager::inst->isAuthLogin(); });
  Picture("title");
  Title()->object().FindBelow("menuButton")->GetBelow<Button>()->Click();
  Picture("title-menu");
  ASSERT_TRUE(
      PlayUntil([] { return CanvasManager::instance().object().GetBelow<PlayerNameInputDialog>() != nullptr; }));
  Picture("character-name");
  bool arrived = PlayUntil([] { return NetManager::inst->isLogin() && !NetManager::inst->isLoginWorking; });
  Picture("first-field", 3);
  ASSERT_TRUE(arrived);
  ASSERT_EQ(account().characters.size(), 1u);
  EXPECT_EQ(PlayerController::inst->playerName, account().characters[0].info.inCharaName);
}

TEST_F(app_start, GemsAreBoughtForMoney) {
  ASSERT_TRUE(PlayUntil([] { return Title() != nullptr; }));
  loop.RunUntil([] { return !CommonUtilBase::ExistConnectDialog() && !NetManager::inst->isAuthLogin(); });
  Result([] { return NetManager::inst->StartAuth(); });
  int32_t gems = account().web.paidCoin;
  MainMenuExec::Open(PaidShopController::CreateAndOpenProductId(302, false));
  ASSERT_TRUE(PlayUntil([&] { return account().web.paidCoin > gems; }, true));
  EXPECT_FALSE(account().web.birthDate.empty()) << "nobody has asked how old the player is";
  EXPECT_TRUE(loop.RunUntil([&] { return GameSystem::inst->gemManager->data.paidGem() == account().web.paidCoin; }));
}

}  // namespace
