#pragma once
#include "core/SingletonBehaviour.h"
#include "settings/RecordStorageService.h"

class AttributionService;
class AuthManager;
class DynamicLinkService;
class EnvConfigSettingService;
class HttpService;
class MentenansSettingService;
class NetworkResourceService;
class OperationSettingService;
class ShopWebApiService;
class WebShopManager;
class dnmPushSDK;

/// Makes the services of the platform and holds them for the whole run.
class Services : public SingletonBehaviour<Services> {
 public:
  static EnvConfigSettingService& envConfigServerSettingService();
  static MentenansSettingService& mentenansSettingService();
  static OperationSettingService& operationSettingService();
  static AuthManager& dnmAuthService();
  static WebShopManager& dnmWebShopManager();
  static dnmPushSDK& dnmPushService();
  static DynamicLinkService& dynamicLinkService();
  static AttributionService& attributionService();
  static const RecordStorageService& localPrefsService() { return *instance()->prefs; }
  static HttpService& httpService();
  static ShopWebApiService& shopWebApiService();
  static NetworkResourceService& networkResourceService();

  /// Starts those that need a start.
  static Task InitializeSystem();
  /// The only way to end the client: downloads stop first. Who waits for it never goes on.
  static TaskHandle<void> ApplicationQuit(bool isForce);

  /// Gives memory back to the system.
  static bool MemoryGC(bool isForce);
  /// The same for resources that nobody uses. False while one is being loaded.
  static bool UnloadResources(bool isForce);

  void OnCreated() override;

 private:
  template <class T>
  static T& Get();
  std::unique_ptr<RecordStorageService> prefs;
};
