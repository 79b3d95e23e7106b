#include "app/InitGameSystem.h"
#include "app/GlobalResourceLoader.h"
#include "app/ServerInfo.h"
#include "core/Wordings.h"
#include "data/tables/GlobalResources.h"
#include "platform/WWWUtil.h"

using Loader = GlobalResourceLoader;

Task InitGameSystem::DownloadSystemDatRevisionInfo() {
  for (;;) {
    auto file =
        co_await WWWUtil::LoadWWW(ServerInfo::currentServerInfo->DataServerDataUrl() + "XlsDatRevisionInfo.txt");
    std::string revision = Loader::ReadRevision(file.text());
    if (file.succeeded && !revision.empty()) {
      Loader::XlsDatDateInfo = revision;
      co_return;
    }
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadRevision);
  }
}

Task InitGameSystem::LoadMultiLanguage() {
  auto load = []() -> Task {
    auto texts = co_await Loader::Download(StringTable::GetLanguageZipName(), "multilingual.zip");
    co_await Loader::LoadMultilingualData(texts, {});
  };
  while (!co_await Loader::Reads(load)) {
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadMultiLanguage);
  }
}

Task InitGameSystem::LoadSystemData() {
  constexpr int mostTries = 3;
  auto load = []() -> Task {
    auto tables = co_await Loader::Download(ServerInfo::currentServerInfo->datFileName);
    co_await Loader::LoadSystemData(gr(), tables, {}, true);
  };
  for (int tries = 1; !co_await Loader::Reads(load); ++tries) {
    if (tries % mostTries) continue;
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadSystemData);
  }
}
