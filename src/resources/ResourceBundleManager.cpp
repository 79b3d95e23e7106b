#include "resources/ResourceBundleManager.h"

#include "app/InitGameSystem.h"
#include "core/StringTable.h"
#include "core/Wordings.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Http.h"
#include "engine/Mesh.h"
#include "engine/ZipArchive.h"
#include "platform/HttpService.h"
#include "platform/WWWUtil.h"
#include "resources/BundleCache.h"

namespace {

std::string FileName(std::string_view path) {
  path.remove_prefix(path.rfind('/') + 1);
  return std::string(path.substr(0, path.rfind('.')));
}

std::string WithExtension(std::string path) {
  return std::filesystem::path(std::move(path)).replace_extension(ResourceBundleManager::FileExtension);
}

bool IsLoaded(const std::shared_ptr<Bundle>& bundle) { return bundle && bundle->loaded(); }

}  // namespace

// --- handles and main assets

ResourceBundleHandler::ResourceBundleHandler(std::string path, std::shared_ptr<Bundle> bundle)
    : resourceBundle(std::move(bundle)), address(std::filesystem::path(std::move(path)).replace_extension()) {}

std::vector<std::string> ResourceBundleHandler::GetAllAssetNames() const {
  if (!resourceBundle) return {};
  return {resourceBundle->names().begin(), resourceBundle->names().end()};
}

void ResourceBundleHandler::Unload() {
  if (resourceBundle) resourceBundle->Unload();
}

bool ResourceBundleExtension::CheckAccessingMainAsset(const std::shared_ptr<Bundle>& bundle) {
  return std::ranges::find(loadingAssetList, bundle.get()) != loadingAssetList.end();
}

Asset ResourceBundleExtension::GetMainAsset(const std::shared_ptr<Bundle>& bundle, std::string_view assetName) {
  return bundle->LoadAny(FileName(assetName));
}

TaskOf<Asset> ResourceBundleExtension::GetMainAssetAsync(std::shared_ptr<Bundle> bundle, std::string assetName) {
  if (!IsLoaded(bundle)) co_return Asset();
  struct Access {  // several may wait for one bundle; it stays until the last has what it wants
    Bundle* bundle;
    explicit Access(Bundle* bundle) : bundle(bundle) { loadingAssetList.push_back(bundle); }
    ~Access() { loadingAssetList.erase(std::ranges::find(loadingAssetList, bundle)); }
  } access(bundle.get());
  // Unpacking a large map takes a while: no frame does more than a part of it.
  constexpr double longest = 5;  // milliseconds
  co_await NextFrame();
  Stopwatch slice;
  for (const std::string& name : std::set(bundle->names())) {
    bundle->Load<Mesh>(name);  // it is kept for those that ask for it
    if (slice.milliseconds() < longest) continue;
    co_await NextFrame();
    slice.Restart();
  }
  co_return GetMainAsset(bundle, assetName);
}

// --- the revision table

void ResourceBundleManager::OnCreated() {
  SingletonBehaviour::OnCreated();
  initialized = false;
}

TaskHandle<void> ResourceBundleManager::Initialize(std::string baseUrl) {
  return StartTask(InitializeTask(std::move(baseUrl)));
}

Task ResourceBundleManager::InitializeTask(std::string baseUrl) {
  initialized = false;
  base = std::move(baseUrl);
  versionTable.clear();
  BundleCache::Tidy();
  while (!co_await LoadRevisions()) {
    co_await InitGameSystem::OfficialSiteDialogTask(Say(Text::SystemUI12), "41", true);
  }
  initialized = true;
}

TaskOf<bool> ResourceBundleManager::LoadRevisions() {
  std::string archive = std::filesystem::path(revisionFileName).replace_extension(".zip");
  auto request = co_await HttpService::SendGetRequest(base + (base.ends_with('/') ? "" : "/") + archive);
  if (!request || !request->succeeded()) co_return false;
  auto table = ZipArchive(request->answer()).Read(revisionFileName);
  if (!table) co_return false;
  ReadRevisions({reinterpret_cast<const char*>(table->data()), table->size()});
  if (!commonResourceBundle) commonResourceBundle = (co_await Download("commonassetbundle")).bundle;
  co_return commonResourceBundle != nullptr;
}

/// After a header, a line for each bundle: its path, its version, something, its checksum.
void ResourceBundleManager::ReadRevisions(std::string_view table) {
  auto lines = SplitAll(table, '\n');
  for (const std::string& line : std::span(lines).subspan(1)) {
    if (line.empty() || line == "\r") return;
    auto cells = SplitAll(line);
    cells.resize(4);
    auto version = ParseNumber<uint32_t>(cells[1]);
    if (!cells[0].empty() && version) {
      versionTable[cells[0]] = {*version, ParseNumber<uint32_t>(cells[3]).value_or(0)};
    }
  }
}

auto ResourceBundleManager::GetBundleInfo(const std::string& path) const -> ResourceBundleInfo {
  auto found = versionTable.find(path);
  ResourceBundleInfo info = found == versionTable.end() ? ResourceBundleInfo() : found->second;
  if (gr().constData.ignoreResourceBundleVersion()) info.ver = 0;
  return info;
}

void ResourceBundleManager::SetCrc(const std::string& path, uint32_t crc) {
  auto found = versionTable.find(path);
  if (found != versionTable.end()) found->second.crc = crc;
}

bool ResourceBundleManager::CheckExistAtLocal(const std::string& path) {
  if (CheckExistInMemoryCache(path)) return true;
  std::string file = WithExtension(path);
  return versionTable.contains(file) && BundleCache::Has(file, GetVersion(file));
}

// --- bundles in memory

bool ResourceBundleManager::CheckExistInMemoryCache(const std::string& path) const {
  return residentResourceBundleCache.contains(path) || sceneResourceBundleCache.contains(path) ||
         std::ranges::any_of(transientBundleCache, [&](auto& entry) { return entry.first == path; });
}

std::shared_ptr<Bundle> ResourceBundleManager::FindMemoryCache(const std::string& path) {
  for (Cache* cache : {&residentResourceBundleCache, &sceneResourceBundleCache}) {
    if (auto found = cache->find(path); found != cache->end()) return found->second;
  }
  auto found = std::ranges::find(transientBundleCache, path, [](auto& entry) { return entry.first; });
  if (found == transientBundleCache.end()) return nullptr;
  transientBundleCache.splice(transientBundleCache.end(), transientBundleCache, found);
  return transientBundleCache.back().second;
}

void ResourceBundleManager::AddMemoryCache(const std::string& path, std::shared_ptr<Bundle> bundle,
                                           CacheLifeTime lifeTime) {
  if (lifeTime == CacheLifeTime::Transient) transientBundleCache.emplace_front(path, std::move(bundle));
  if (lifeTime == CacheLifeTime::Scene) sceneResourceBundleCache[path] = std::move(bundle);
  if (lifeTime == CacheLifeTime::Resident) residentResourceBundleCache[path] = std::move(bundle);
}

void ResourceBundleManager::RemoveMemoryCache(const std::string& path) {
  auto found = std::ranges::find(transientBundleCache, path, [](auto& entry) { return entry.first; });
  if (found != transientBundleCache.end()) {
    if (found->second) found->second->Unload();
    transientBundleCache.erase(found);
  }
  for (Cache* cache : {&sceneResourceBundleCache, &residentResourceBundleCache}) {
    auto entry = cache->extract(path);
    if (entry && entry.mapped()) entry.mapped()->Unload();
  }
}

void ResourceBundleManager::OnLateUpdate() { UnloadTransientBundleCache(false); }

void ResourceBundleManager::UnloadTransientBundleCache(bool isForceAll) {
  Stopwatch bundleUnloadTime;
  for (auto entry = transientBundleCache.begin(); entry != transientBundleCache.end();) {
    auto current = entry++;
    if (ResourceBundleExtension::CheckAccessingMainAsset(current->second)) continue;
    if (current->second) current->second->Unload();
    transientBundleCache.erase(current);
    if (!isForceAll && bundleUnloadTime.milliseconds() > bundleUnloadExecMaxTime) return;
  }
}

void ResourceBundleManager::UnloadSceneBundleCache() {
  std::erase_if(sceneResourceBundleCache, [](auto& entry) {
    if (ResourceBundleExtension::CheckAccessingMainAsset(entry.second)) return false;
    if (entry.second) entry.second->Unload();
    return true;
  });
}

void ResourceBundleManager::ResetCache() {
  UnloadTransientBundleCache(true);
  UnloadSceneBundleCache();
}

// --- loading

auto ResourceBundleManager::LoadResourceBundle(std::string path, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskHandle<LoadedBundle> {
  return StartTask(Queued(std::move(path), priority, lifeTime));
}

/// A place in one of the lists, given back however the load ends.
struct ResourceBundleManager::Slot {
  std::list<ReserveInfo>* list;
  std::list<ReserveInfo>::iterator place;
  Slot(std::list<ReserveInfo>& list, ReserveInfo info) : list(&list), place(list.insert(list.end(), std::move(info))) {}
  ~Slot() { list->erase(place); }
  Slot(const Slot&) = delete;
  void MoveTo(std::list<ReserveInfo>& next) {
    next.splice(next.end(), *list, place);
    list = &next;
  }
};

/// Free slots are held back for those that are more urgent; alike ones start as they came.
bool ResourceBundleManager::MayStart(const std::list<ReserveInfo>::iterator& own) const {
  if (isEmergencyStop) return false;
  auto running = static_cast<int>(downloadProgressList.size());
  auto higher = static_cast<int>(
      std::ranges::count_if(downloadReserveList, [&](auto& other) { return other.priority > own->priority; }));
  auto first = std::ranges::find(downloadReserveList, own->priority, &ReserveInfo::priority);
  return multiDownloadMax - running - higher > 0 && &*first == &*own;
}

auto ResourceBundleManager::Queued(std::string path, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskOf<LoadedBundle> {
  if (path.empty()) co_return LoadedBundle();
  std::string name = FileName(path);
  auto isLoading = [&] {
    auto same = [&](const ReserveInfo& other) { return other.name == name; };
    return std::ranges::any_of(downloadProgressList, same) || std::ranges::any_of(downloadReserveList, same);
  };
  for (;;) {
    if (!isEmergencyStop) {
      if (auto known = FindMemoryCache(path); IsLoaded(known)) co_return LoadedBundle{"", known};
      if (!isLoading()) break;
    }
    co_await NextFrame();
  }
  Slot slot(downloadReserveList, {priority, name});
  while (!MayStart(slot.place)) co_await NextFrame();
  slot.MoveTo(downloadProgressList);
  LoadedBundle loaded = co_await Download(path);
  if (loaded) AddMemoryCache(path, loaded.bundle, lifeTime);
  co_return loaded;
}

auto ResourceBundleManager::Download(std::string path) -> TaskOf<LoadedBundle> {
  std::string file = path + FileExtension, error;
  for (int tries = 0; tries < bundleDownloadTryMax; ++tries) {
    if (tries) co_await Seconds(5);
    ResourceBundleInfo info = GetBundleInfo(file);
    auto fits = [&](const std::vector<uint8_t>& bytes) { return !info.crc || Crc32(bytes) == info.crc; };
    if (auto kept = BundleCache::Find(file, info.ver); kept && fits(*kept)) {
      if (auto bundle = Bundle::FromBytes(std::move(*kept))) co_return LoadedBundle{"", bundle};
      BundleCache::Clear(file);
    }
    auto request = std::make_shared<HttpRequest>(base + file);
    request->Send();
    bool isTimeout = co_await WWWUtil::IsDoneOrTimeoutWWW(request, 30);
    if (!isTimeout && request->succeeded() && fits(request->answer())) {
      if (auto bundle = Bundle::FromBytes(request->answer())) {
        BundleCache::Store(file, info.ver, request->answer());
        co_return LoadedBundle{"", bundle};
      }
    }
    error = isTimeout ? "TimeoutWWW" : "WWWError";
    if (request->status() == 404) break;
    // A file that has changed on the server is better than none.
    if (!isTimeout && request->succeeded()) SetCrc(file, 0);
  }
  co_return LoadedBundle{error, nullptr};
}

auto ResourceBundleManager::LoadResourceBundleObject(std::string assetPath, LoadPriority priority,
                                                     CacheLifeTime lifeTime) -> TaskHandle<LoadedAsset> {
  return StartTask(LoadObject(std::move(assetPath), priority, lifeTime));
}

auto ResourceBundleManager::LoadObject(std::string assetPath, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskOf<LoadedAsset> {
  if (assetPath.empty()) co_return LoadedAsset{"Error", {}};
  auto loaded = co_await Queued(assetPath, priority, lifeTime);
  if (!loaded) co_return LoadedAsset{loaded.error, {}};
  Asset asset = co_await ResourceBundleExtension::GetMainAssetAsync(loaded.bundle, assetPath);
  co_return LoadedAsset{"", asset};
}

Asset ResourceBundleManager::LoadResourceBundleObjectFromCache(const std::string& assetPath) {
  auto bundle = FindMemoryCache(assetPath);
  return IsLoaded(bundle) ? ResourceBundleExtension::GetMainAsset(bundle, assetPath) : Asset();
}

auto ResourceBundleManager::LoadUnmanagedResourceBundleStart(std::string path, bool isForce)
    -> TaskHandle<std::shared_ptr<ResourceBundleHandler>> {
  return StartTask(LoadUnmanaged(std::move(path), isForce ? LoadPriority::Interrupt : LoadPriority::Normal));
}

auto ResourceBundleManager::LoadUnmanaged(std::string path, LoadPriority priority)
    -> TaskOf<std::shared_ptr<ResourceBundleHandler>> {
  auto loaded = co_await Queued(path, priority, CacheLifeTime::UnManaged);
  co_return loaded ? std::make_shared<ResourceBundleHandler>(path, loaded.bundle) : nullptr;
}

auto ResourceBundleManager::LoadMapBundle(std::string path) -> TaskHandle<LoadedMap> {
  return instance()->StartTask(instance()->LoadMap(std::move(path)));
}

auto ResourceBundleManager::LoadMap(std::string path) -> TaskOf<LoadedMap> {
  if (path.empty()) co_return LoadedMap{"Error", {}, ""};
  if (currentLoadSceneMap) {
    std::exchange(currentLoadSceneMap, nullptr)->Unload();
    co_await NextFrame();
  }
  auto loaded = co_await Queued(path, LoadPriority::Interrupt, CacheLifeTime::UnManaged);
  if (!loaded) co_return LoadedMap{loaded.error, {}, ""};
  Asset asset = co_await ResourceBundleExtension::GetMainAssetAsync(loaded.bundle, path);
  currentLoadSceneMap = loaded.bundle;
  co_return LoadedMap{"", asset, ""};
}

TaskHandle<void> ResourceBundleManager::StopForApplicaionQuit() {
  return StartTask([this]() -> Task {
    isEmergencyStop = true;
    co_await Until([] { return !ResourceBundleExtension::AccessingAnyMainAsset(); });
  });
}
