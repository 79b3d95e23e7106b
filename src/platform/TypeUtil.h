#pragma once

enum class PlatformCode : uint8_t { None, Android, iOS, PC };
/// The shop that an installation came from.
enum class DistributionCode : int16_t { None, GooglePlay, AppStore, Dunmere, Steam, Facebook, Windows };

/// The codes under which servers and their settings know platforms and shops.
namespace TypeUtil {

const char* ToRuntimePlatformCode(PlatformCode code);
inline const char* PlatformFilePrefix(PlatformCode code) { return ToRuntimePlatformCode(code); }
const char* RuntimePlatformForShopAPI(PlatformCode code);
PlatformCode RuntimePlatformForShopAPI(std::string_view code);

const char* ToDistributionCode(DistributionCode code);
inline const char* DistributionCodeForSettingPrefix(DistributionCode code) { return ToDistributionCode(code); }
const char* DistributionCodeForShopAPI(DistributionCode code);
/// In the web API's own numbering.
int32_t DistributionCodeForShopAPI(std::string_view code);

}  // namespace TypeUtil
