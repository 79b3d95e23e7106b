#include "Screens.h"
#include "app/SceneStart.h"
#include "app/TitleWindow.h"
#include "app/UnattendedPlayer.h"
#include "core/CommonUtilBase.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "net/NetManager.h"
#include "platform/Platform.h"
#include "settings/LocalRecords.h"
#include "ui/framework/InputDialogs.h"

namespace {

struct app_start : PlatformTest {
  Screens screens;

  app_start() {
    localworld::DataSet().Pack(Configuration::DataFolder() / "data/dat.zip");
    localworld::ServeArchives(web, Configuration::DataFolder() / "data");
    localworld::ServeBundles(web);
    ServerInfo::currentServerInfo->serverGroupNo = 7;  // a world that the data doesn't know
    ServerInfo::currentServerInfo->port = game.port();
    Scenes::Load(RegisterStartScenes());
  }
  /// Presses what is offered, twice a second, until it is so.
  bool PlayUntil(const Function<bool()>& reached) {
    double next = 0;
    return loop.RunUntil(
        [&] {
          UIPanel* panel = CanvasManager::instance().focusedUIPanel();
          if (!reached() && panel && frameClock.realTime > next) {
            next = frameClock.realTime + 0.5;
            UnattendedPlayer::Act(*panel);
          }
          return reached();
        },
        40);
  }
};

TEST_F(app_start, LeadsThroughTheTermsAndTheTitleToTheFirstCharacter) {
  loop.RunUntil([] { return GameLogoScene::Instance && GameLogoScene::Instance->LoadingWindow; });
  screens.Picture("loading", 0.5);
  loop.RunUntil([] { return CanvasManager::instance().object().GetBelow<YesNoDialog>() != nullptr; });
  screens.Picture("terms");
  TitleWindow* title = nullptr;
  ASSERT_TRUE(PlayUntil([&] {
    title = CanvasManager::instance().object().GetBelow<TitleWindow>();
    return title;
  }));
  EXPECT_EQ(ApplicationConfig::consentTermsVersion(), 1);
  EXPECT_EQ(account().web.termsVersion, 1);
  EXPECT_FALSE(AccountInfo::inst().token.empty());
  loop.RunUntil([&] { return !CommonUtilBase::ExistConnectDialog() && !NetManager::inst->isAuthLogin(); });
  screens.Picture("title");
  title->object().FindBelow("menuButton")->GetBelow<Button>()->Click();
  screens.Picture("title-menu");
  ASSERT_TRUE(
      PlayUntil([] { return CanvasManager::instance().object().GetBelow<PlayerNameInputDialog>() != nullptr; }));
  screens.Picture("character-name");
}

}  // namespace
