#include "app/Environment.h"

#include "app/ServerInfo.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Configuration.h"
#include "types/RuntimePlatform.h"

std::string Environment::entryResourceServerUrl() { return ServerInfo::currentServerInfo->ResourceServerXmlUrl(); }
std::string Environment::networkResourceCacheDir() { return Configuration::DataFolder().string() + "LoadingImage"; }

PlatformCode Environment::currentPlatformCode() {
  if (runtimePlatform == RuntimePlatform::Android) return PlatformCode::Android;
  return runtimePlatform == RuntimePlatform::IPhone ? PlatformCode::iOS : PlatformCode::PC;
}

DistributionCode Environment::currentDistributionCode() {
  switch (runtimePlatform) {
    case RuntimePlatform::Android:
      return DistributionCode::GooglePlay;
    case RuntimePlatform::IPhone:
      return DistributionCode::AppStore;
    case RuntimePlatform::WindowsStore:
      return DistributionCode::None;
    default:
      return DistributionCode::Windows;
  }
}

const Culture& Environment::dateCultureInfo() { return CommonUtilBase::GetDateCultureInfo(); }

float Environment::skillEffectiveMaxRange() { return gr().constData.GetValue("SkillEffectiveMaxRange", -1.0f); }
float Environment::skillEffectiveMaxRangeSqr() {
  return isPreview ? 0 : skillEffectiveMaxRange() * skillEffectiveMaxRange();
}
