#include "app/Services.h"

#include <malloc.h>

#include "platform/AttributionService.h"
#include "platform/AuthManager.h"
#include "platform/DnmPushService.h"
#include "platform/DynamicLinkService.h"
#include "platform/NetworkResourceService.h"
#include "platform/ShopWebApiService.h"
#include "platform/WebShopManager.h"
#include "platform/XMLSettingService.h"
#include "resources/ResourceBundleManager.h"

void Services::OnCreated() {
  SingletonBehaviour::OnCreated();
  SceneObject& place = object();
  place.Add<EnvConfigSettingService>();
  place.Add<MentenansSettingService>();
  place.Add<OperationSettingService>();
  place.Add<AuthManager>();
  place.Add<WebShopManager>();
  place.Add<dnmPushSDK>();
  place.Add<DynamicLinkService>();
  place.Add<AttributionService>();
  place.Add<HttpService>();
  prefs = RecordStorageService::CreateLocalPrefsService();
  place.Add<ShopWebApiService>();
  place.Add<NetworkResourceService>();
}

template <class T>
T& Services::Get() {
  return *instance()->object().template Get<T>();
}
EnvConfigSettingService& Services::envConfigServerSettingService() { return Get<EnvConfigSettingService>(); }
MentenansSettingService& Services::mentenansSettingService() { return Get<MentenansSettingService>(); }
OperationSettingService& Services::operationSettingService() { return Get<OperationSettingService>(); }
AuthManager& Services::dnmAuthService() { return Get<AuthManager>(); }
WebShopManager& Services::dnmWebShopManager() { return Get<WebShopManager>(); }
dnmPushSDK& Services::dnmPushService() { return Get<dnmPushSDK>(); }
DynamicLinkService& Services::dynamicLinkService() { return Get<DynamicLinkService>(); }
AttributionService& Services::attributionService() { return Get<AttributionService>(); }
HttpService& Services::httpService() { return Get<HttpService>(); }
ShopWebApiService& Services::shopWebApiService() { return Get<ShopWebApiService>(); }
NetworkResourceService& Services::networkResourceService() { return Get<NetworkResourceService>(); }

Task Services::InitializeSystem() {
  co_await dynamicLinkService().Initialize();
  co_await attributionService().Initialize();
}

TaskHandle<void> Services::ApplicationQuit(bool) {
  return instance()->StartTask([]() -> Task {
    co_await ResourceBundleManager::instance()->StopForApplicaionQuit();
    Loop::quitting = true;
    co_await Until([] { return false; });
  });
}

bool Services::MemoryGC(bool isForce) {
  if (isForce) malloc_trim(0);
  return isForce;
}

bool Services::UnloadResources(bool isForce) {
  // What nobody refers to is free already, and its memory is wanted at once, for the next field.
  return isForce && !ResourceBundleExtension::AccessingAnyMainAsset();
}
