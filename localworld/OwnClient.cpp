#include "localworld/OwnClient.h"

#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/SceneStart.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/GameServer.h"
#include "localworld/WebServer.h"

void localworld::StartClient(WebServer& web, const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  if (!std::filesystem::exists(folder / "dat.zip")) DataSet().Pack(folder / "dat.zip");
  ServeArchives(web, folder);
  ServeBundles(web);
  web.Use();
  ServerInfo::currentServerInfo->port = web.game.port();
  AccountInfo::inst() = {};
  Scenes::Load(RegisterStartScenes());
}
