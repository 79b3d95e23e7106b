#include "app/InitGameSystem.h"
#include "app/GlobalResourceLoader.h"
#include "app/ServerInfo.h"
#include "core/Wordings.h"
#include "data/tables/GlobalResources.h"
#include "engine/ZipArchive.h"
#include "platform/WWWUtil.h"

namespace {

TaskOf<WWWUtil::Loaded> LoadFile(const std::string& name) {
  return WWWUtil::LoadWWW(ServerInfo::currentServerInfo->DataServerDataUrl() + name);
}

/// Throws when it is none: the login page of a hotel's network comes with a good status too.
std::shared_ptr<ZipArchive> OpenArchive(WWWUtil::Loaded& file) {
  auto archive = std::make_shared<ZipArchive>(std::move(file.bytes));
  if (archive->names().empty()) throw std::runtime_error("what came is no archive");
  return archive;
}

/// Whether the data could be taken over.
TaskOf<bool> Reads(Function<Task()> load) {
  try {
    co_await load();
  } catch (const std::exception& error) {
    LogWarning("the data can't be read: {}", error.what());
    co_return false;
  }
  co_return true;
}

}  // namespace

Task InitGameSystem::DownloadSystemDatRevisionInfo() {
  for (;;) {
    auto file = co_await LoadFile("XlsDatRevisionInfo.txt");
    std::string text(file.text());
    if (file.succeeded && !text.empty()) {
      text.resize(std::min(text.size(), text.find('\n')));
      size_t start = std::min(text.size(), text.find_first_not_of(" \t\r"));
      GlobalResourceLoader::XlsDatDateInfo = text.substr(start, text.find_last_not_of(" \t\r") + 1 - start);
      co_return;
    }
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadRevision);
  }
}

Task InitGameSystem::LoadMultiLanguage() {
  for (;;) {
    auto file = co_await LoadFile(StringTable::GetLanguageZipName());
    if (file.status == 404) file = co_await LoadFile("multilingual.zip");
    if (file.succeeded &&
        co_await Reads([&]() -> Task { co_await GlobalResourceLoader::LoadMultilingualData(OpenArchive(file), {}); })) {
      co_return;
    }
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadMultiLanguage);
  }
}

Task InitGameSystem::LoadSystemData() {
  constexpr int mostTries = 3;
  for (int tries = 1;; ++tries) {
    auto file = co_await LoadFile(ServerInfo::currentServerInfo->datFileName);
    if (file.succeeded && co_await Reads([&]() -> Task {
          co_await GlobalResourceLoader::LoadSystemData(gr(), OpenArchive(file), {}, true);
        })) {
      break;
    }
    if (tries % mostTries) continue;
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadSystemData);
  }
}
