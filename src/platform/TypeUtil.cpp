#include "platform/TypeUtil.h"

const char* TypeUtil::ToRuntimePlatformCode(PlatformCode code) {
  if (code == PlatformCode::PC) return "PC";
  return code == PlatformCode::iOS ? "iOS" : "Android";
}

const char* TypeUtil::RuntimePlatformForShopAPI(PlatformCode code) {
  constexpr const char* codes[] = {"", "android", "iphone", "pc"};
  return static_cast<size_t>(code) < std::size(codes) ? codes[static_cast<size_t>(code)] : "";
}

PlatformCode TypeUtil::RuntimePlatformForShopAPI(std::string_view code) {
  for (auto platform : {PlatformCode::Android, PlatformCode::iOS, PlatformCode::PC}) {
    if (code == RuntimePlatformForShopAPI(platform)) return platform;
  }
  return PlatformCode::None;
}

const char* TypeUtil::ToDistributionCode(DistributionCode code) {
  switch (code) {
    case DistributionCode::AppStore:
      return "AppStore";
    case DistributionCode::Dunmere:
      return "Dunmere";
    case DistributionCode::Steam:
      return "Steam";
    case DistributionCode::Windows:
      return "Windows";
    default:
      return "GooglePlay";
  }
}

const char* TypeUtil::DistributionCodeForShopAPI(DistributionCode code) {
  constexpr const char* codes[] = {"", "googleplay", "dunmere", "dunmere", "amazon", "", "windows"};
  return static_cast<size_t>(code) < std::size(codes) ? codes[static_cast<size_t>(code)] : "";
}

int32_t TypeUtil::DistributionCodeForShopAPI(std::string_view code) {
  if (code == "googleplay") return 1;
  if (code == "dunmere") return 2;
  if (code == "amazon") return 4;
  return code == "windows" ? 6 : 0;
}
