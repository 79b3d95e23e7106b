#include "app/InitGameSystem.h"
#include "app/GlobalResourceLoader.h"
#include "app/ServerInfo.h"
#include "core/Wordings.h"
#include "data/tables/GlobalResources.h"
#include "platform/WWWUtil.h"

namespace {

using Loader = GlobalResourceLoader;

TaskOf<WWWUtil::Loaded> LoadFile(const std::string& name) {
  return WWWUtil::LoadWWW(ServerInfo::currentServerInfo->DataServerDataUrl() + name);
}

}  // namespace

Task InitGameSystem::DownloadSystemDatRevisionInfo() {
  for (;;) {
    auto file = co_await LoadFile("XlsDatRevisionInfo.txt");
    std::string revision = Loader::ReadRevision(file.text());
    if (file.succeeded && !revision.empty()) {
      Loader::XlsDatDateInfo = revision;
      co_return;
    }
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadRevision);
  }
}

Task InitGameSystem::LoadMultiLanguage() {
  for (;;) {
    auto file = co_await LoadFile(StringTable::GetLanguageZipName());
    if (file.status == 404) file = co_await LoadFile("multilingual.zip");
    if (file.succeeded && co_await Loader::Reads([&]() -> Task {
          co_await Loader::LoadMultilingualData(Loader::OpenArchive(std::move(file.bytes)), {});
        })) {
      co_return;
    }
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadMultiLanguage);
  }
}

Task InitGameSystem::LoadSystemData() {
  constexpr int mostTries = 3;
  for (int tries = 1;; ++tries) {
    auto file = co_await LoadFile(ServerInfo::currentServerInfo->datFileName);
    if (file.succeeded && co_await Loader::Reads([&]() -> Task {
          co_await Loader::LoadSystemData(gr(), Loader::OpenArchive(std::move(file.bytes)), {}, true);
        })) {
      break;
    }
    if (tries % mostTries) continue;
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadSystemData);
  }
}
