#include "app/GlobalResourceLoader.h"

#include "app/GameConstants.h"
#include "app/ServerInfo.h"
#include "core/FontFallbackController.h"
#include "core/LanguageNames.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ServerMappingData.h"
#include "engine/ZipArchive.h"
#include "platform/WWWUtil.h"

std::string GlobalResourceLoader::ReadRevision(std::string_view text) {
  constexpr const char* blank = " \t\r";
  text = text.substr(0, text.find('\n'));
  text.remove_prefix(std::min(text.size(), text.find_first_not_of(blank)));
  return text.starts_with('<') ? "" : std::string(text.substr(0, text.find_last_not_of(blank) + 1));
}

TaskOf<GlobalResourceLoader::Archive> GlobalResourceLoader::Download(std::string name, std::string instead) {
  std::string folder = ServerInfo::currentServerInfo->DataServerDataUrl();
  auto file = co_await WWWUtil::LoadWWW(folder + name);
  if (!instead.empty() && file.status == 404) file = co_await WWWUtil::LoadWWW(folder + instead);
  if (!file.succeeded) throw std::runtime_error(name + ": " + file.error);
  auto archive = std::make_shared<ZipArchive>(std::move(file.bytes));
  if (archive->names().empty()) throw std::runtime_error(name + ": what came is no archive");
  co_return archive;
}

TaskOf<bool> GlobalResourceLoader::Reads(Function<Task()> load) {
  try {
    co_await load();
  } catch (const std::exception& error) {
    LogWarning("the data can't be read: {}", error.what());
    co_return false;
  }
  co_return true;
}

Task GlobalResourceLoader::LoadSystemData(GlobalResources& holder, Archive archive, Progress progress, bool dataCheck) {
  if (dataCheck) co_await MasterDataCheck();
  co_await LoadMasterData(holder, archive, progress);
}

Task GlobalResourceLoader::LoadMasterData(GlobalResources& holder, Archive archive, Progress progress) {
  co_await NextFrame();
  auto servers = BundleResourceLoadBin(archive, ServerMappingData().fileName());
  if (!servers) throw std::runtime_error("the master data names no game servers");
  holder.serverMappingInfoList = CreateServerMappingList(std::move(*servers));
  co_await NextFrame();

  Stopwatch slice;
  auto spent = [&slice] { return slice.milliseconds() >= GameConstants::LoopMaxMsPerFrame; };
  for (size_t done = 0; done < holder.all().size();) {
    ICreate& table = *holder.all()[done];
    auto bytes = BundleResourceLoadBin(archive, table.dataPath());
    if (spent()) {
      co_await NextFrame();
      slice.Restart();
    }
    table.Create(std::move(bytes));
    if (spent()) {
      co_await NextFrame();
      slice.Restart();
    }
    progress(static_cast<float>(++done) / static_cast<float>(holder.all().size()));
  }
  progress(1);
}

Task GlobalResourceLoader::LoadMultilingualData(Archive archive, Progress progress) {
  std::string language = LanguageName(StringTable::languageType());
  auto wordings = BundleResourceLoadBin(archive, language + "Wordings");
  if (auto texts = BundleResourceLoadBin(archive, language + "Texts")) {
    co_await StringTable::StringTableLoad(std::move(texts), [progress](float part) { progress(part * 0.5f); });
    co_await StringTable::WordingDataLoad(std::move(wordings),
                                          [progress](float part) { progress(0.5f + part * 0.5f); });
    co_return;
  }
  StringTable::languageType(LanguageType::Japanese);
  FontFallbackController::SetFallbackFontAssetTable(LanguageType::Japanese);
  if (!wordings) wordings = BundleResourceLoadBin(archive, LanguageName(LanguageType::Japanese) + "Wordings");
  co_await StringTable::WordingDataLoad(std::move(wordings), progress);
}

std::optional<Bytes> GlobalResourceLoader::BundleResourceLoadBin(const Archive& archive, const std::string& name) {
  return archive ? archive->Read(name + ".bytes") : std::nullopt;
}

ServerMappingInfoList GlobalResourceLoader::CreateServerMappingList(Bytes bytes) {
  ServerMappingData table;
  table.Create(std::move(bytes));
  ServerMappingInfoList list;
  for (auto* server : table.elements()) list.push_back(*server);
  return list;
}
