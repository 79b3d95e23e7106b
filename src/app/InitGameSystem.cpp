#include "app/InitGameSystem.h"

#include "api/CommonApi.h"
#include "app/GameSystemBase.h"
#include "app/GlobalResourceLoader.h"
#include "app/LoadingWindow.h"
#include "app/SceneStart.h"
#include "data/tables/GlobalResources.h"
#include "engine/Configuration.h"
#include "engine/ZipArchive.h"

namespace {

GlobalResourceLoader::Archive DataArchive(const std::string& name) {
  return std::make_shared<ZipArchive>(std::filesystem::path(Configuration::Text("dataFolder")) / name);
}

}  // namespace

Task InitGameSystem::OnStarted() {
  co_await Until([this] { return AllowShowDialog; });
  LoadingWindow& window = *GameLogoScene::Instance->LoadingWindow;
  window.SetNetIndicatorView(true);
  window.SetAppVersionView(true);
  auto stretch = [&](float from, float to) {
    return [&window, from, to](float done) { window.SetMainProgress(from + (to - from) * done); };
  };
  co_await GlobalResourceLoader::LoadMultilingualData(DataArchive(StringTable::GetLanguageZipName()), stretch(0, 0.3f));
  window.SetProgressMessage(StringTable::GetStringTable(StringTable::InitUI4));
  co_await GlobalResourceLoader::LoadMasterData(gr(), DataArchive("dat.zip"), stretch(0.3f, 1));
  CommonApi::UpdateServerMappingTask();
  Scenes::LoadAdditive("SceneInitGameSystem");
  co_await Until([] { return GameSystemBase::isInitFinished(); });
  IsDoneInit = true;
}

Task InitGameSystem::OfficialSiteDialogTask(std::string, std::string, bool) {
  return NotBuilt("the message about a failed start"), Task();
}
