#include "app/GameSystemBase.h"

#include "app/PluginUtil.h"
#include "engine/Configuration.h"
#include "types/RuntimePlatform.h"

bool GameSystemBase::IsGoogleplayPlatform() {
  return runtimePlatform == RuntimePlatform::Android &&
         PluginUtil::GetAppliName() == Configuration::Text("googlePlayApplicationId");
}
