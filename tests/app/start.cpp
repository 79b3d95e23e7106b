#include "Screens.h"
#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/SceneStart.h"
#include "engine/Configuration.h"
#include "localworld/DataSet.h"
#include "localworld/GameServer.h"
#include "ui/framework/Dialogs.h"

namespace {

TEST(app_start, LeadsFromTheFirstSceneToTheGreetingOfTheSignedInPlayer) {
  TestLoop loop;
  Screens screens;
  localworld::GameServer server;
  localworld::DataSet().Pack(Configuration::DataFolder() / "dat.zip");
  Configuration::Set("dataFolder", Configuration::DataFolder());
  ServerInfo::currentServerInfo = GameConstants::PublicServerInfo();
  ServerInfo::currentServerInfo->serverGroupNo = 7;  // a world that the data doesn't know
  ServerInfo::currentServerInfo->port = server.port();
  AccountInfo::inst().unique_id = "ann";

  Scenes::Load(RegisterStartScenes());
  loop.RunUntil([] { return GameLogoScene::Instance && GameLogoScene::Instance->LoadingWindow; });
  screens.Picture("loading", 0.5);
  OkDialog* greeting = nullptr;
  ASSERT_TRUE(loop.RunUntil(
      [&] {
        greeting = CanvasManager::instance().object().GetBelow<OkDialog>();
        return greeting;
      },
      1e5));
  EXPECT_TRUE(greeting->messageText()->text().find("Signed in as ann") != std::string::npos)
      << greeting->messageText()->text();
  EXPECT_TRUE(greeting->messageText()->text().find("230 items") != std::string::npos);
  screens.Picture("title");
}

}  // namespace
