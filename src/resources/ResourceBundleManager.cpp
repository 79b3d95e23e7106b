#include "resources/ResourceBundleManager.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

ResourceBundleHandler::ResourceBundleHandler(std::string path, std::shared_ptr<Bundle> bundle) {}
auto ResourceBundleHandler::GetAllAssetNames() const -> std::vector<std::string> {
  NotBuilt("ResourceBundleHandler::GetAllAssetNames");
  return {};
}
auto ResourceBundleHandler::Unload() -> void { NotBuilt("ResourceBundleHandler::Unload"); }
auto ResourceBundleExtension::CheckAccessingMainAsset(const std::shared_ptr<Bundle>& bundle) -> bool {
  NotBuilt("ResourceBundleExtension::CheckAccessingMainAsset");
  return {};
}
auto ResourceBundleExtension::GetMainAsset(const std::shared_ptr<Bundle>& bundle, std::string_view assetName) -> Asset {
  NotBuilt("ResourceBundleExtension::GetMainAsset");
  return {};
}
auto ResourceBundleExtension::GetMainAssetAsync(std::shared_ptr<Bundle> bundle, std::string assetName)
    -> TaskOf<Asset> {
  NotBuilt("ResourceBundleExtension::GetMainAssetAsync");
  return {};
}
auto ResourceBundleManager::Initialize(std::string baseUrl) -> TaskHandle<void> {
  NotBuilt("ResourceBundleManager::Initialize");
  return {};
}
auto ResourceBundleManager::SetCrc(const std::string& path, uint32_t crc) -> void {
  NotBuilt("ResourceBundleManager::SetCrc");
}
auto ResourceBundleManager::CheckExistAtLocal(const std::string& path) -> bool {
  NotBuilt("ResourceBundleManager::CheckExistAtLocal");
  return {};
}
auto ResourceBundleManager::LoadResourceBundle(std::string path, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskHandle<LoadedBundle> {
  NotBuilt("ResourceBundleManager::LoadResourceBundle");
  return {};
}
auto ResourceBundleManager::LoadResourceBundleObject(std::string assetPath, LoadPriority priority,
                                                     CacheLifeTime lifeTime) -> TaskHandle<LoadedAsset> {
  NotBuilt("ResourceBundleManager::LoadResourceBundleObject");
  return {};
}
auto ResourceBundleManager::LoadResourceBundleObjectFromCache(const std::string& assetPath) -> Asset {
  NotBuilt("ResourceBundleManager::LoadResourceBundleObjectFromCache");
  return {};
}
auto ResourceBundleManager::LoadUnmanagedResourceBundleStart(std::string path, bool isForce)
    -> TaskHandle<std::shared_ptr<ResourceBundleHandler>> {
  NotBuilt("ResourceBundleManager::LoadUnmanagedResourceBundleStart");
  return {};
}
auto ResourceBundleManager::LoadMapBundle(std::string path) -> TaskHandle<LoadedMap> {
  NotBuilt("ResourceBundleManager::LoadMapBundle");
  return {};
}
auto ResourceBundleManager::RemoveMemoryCache(const std::string& path) -> void {
  NotBuilt("ResourceBundleManager::RemoveMemoryCache");
}
auto ResourceBundleManager::ResetCache() -> void { NotBuilt("ResourceBundleManager::ResetCache"); }
auto ResourceBundleManager::StopForApplicaionQuit() -> TaskHandle<void> {
  NotBuilt("ResourceBundleManager::StopForApplicaionQuit");
  return {};
}
auto ResourceBundleManager::OnCreated() -> void { SingletonBehaviour::OnCreated(); }
auto ResourceBundleManager::OnLateUpdate() -> void {}
auto ResourceBundleManager::InitializeTask(std::string baseUrl) -> Task {
  NotBuilt("ResourceBundleManager::InitializeTask");
  return {};
}
auto ResourceBundleManager::ReadRevisions(std::string_view table) -> void {
  NotBuilt("ResourceBundleManager::ReadRevisions");
}
auto ResourceBundleManager::Queued(std::string path, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskOf<LoadedBundle> {
  NotBuilt("ResourceBundleManager::Queued");
  return {};
}
auto ResourceBundleManager::Download(std::string path) -> TaskOf<LoadedBundle> {
  NotBuilt("ResourceBundleManager::Download");
  return {};
}
auto ResourceBundleManager::LoadObject(std::string assetPath, LoadPriority priority, CacheLifeTime lifeTime)
    -> TaskOf<LoadedAsset> {
  NotBuilt("ResourceBundleManager::LoadObject");
  return {};
}
auto ResourceBundleManager::LoadUnmanaged(std::string path, LoadPriority priority)
    -> TaskOf<std::shared_ptr<ResourceBundleHandler>> {
  NotBuilt("ResourceBundleManager::LoadUnmanaged");
  return {};
}
auto ResourceBundleManager::LoadMap(std::string path) -> TaskOf<LoadedMap> {
  NotBuilt("ResourceBundleManager::LoadMap");
  return {};
}
auto ResourceBundleManager::MayStart(const std::list<ReserveInfo>::iterator& own) const -> bool {
  NotBuilt("ResourceBundleManager::MayStart");
  return {};
}
auto ResourceBundleManager::GetBundleInfo(const std::string& path) const -> ResourceBundleInfo {
  NotBuilt("ResourceBundleManager::GetBundleInfo");
  return {};
}
auto ResourceBundleManager::CheckExistInMemoryCache(const std::string& path) const -> bool {
  NotBuilt("ResourceBundleManager::CheckExistInMemoryCache");
  return {};
}
auto ResourceBundleManager::FindMemoryCache(const std::string& path) -> std::shared_ptr<Bundle> {
  NotBuilt("ResourceBundleManager::FindMemoryCache");
  return {};
}
auto ResourceBundleManager::AddMemoryCache(const std::string& path, std::shared_ptr<Bundle> bundle,
                                           CacheLifeTime lifeTime) -> void {
  NotBuilt("ResourceBundleManager::AddMemoryCache");
}
auto ResourceBundleManager::UnloadTransientBundleCache(bool isForceAll) -> void {
  NotBuilt("ResourceBundleManager::UnloadTransientBundleCache");
}
auto ResourceBundleManager::UnloadSceneBundleCache() -> void {
  NotBuilt("ResourceBundleManager::UnloadSceneBundleCache");
}
