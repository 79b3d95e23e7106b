#pragma once
#include "platform/TypeUtil.h"

struct Culture;

/// What the running client is, as servers and settings see it.
class Environment {
 public:
  static constexpr const char* maintenanceSettingFileName = "Maintenance.xml";
  static constexpr const char* envConfigSettingFileName = "EnvConfigSetting.xml";
  static constexpr const char* operationSettingFileName = "OperationSetting.xml";
  /// Where these files lie.
  static std::string entryResourceServerUrl();
  /// Beside the client's data folder.
  static std::string networkResourceCacheDir();

  static PlatformCode currentPlatformCode();
  static DistributionCode currentDistributionCode();
  static const Culture& dateCultureInfo();

  static constexpr bool isInheriting = true;  ///< an account without a world is asked for one
  static inline bool isPreview = false;
  /// How far away the effects of skills are shown; 0 or less shows all.
  static float skillEffectiveMaxRange();
  static float skillEffectiveMaxRangeSqr();

  static constexpr bool enableGachaTicket = false;
  static constexpr int32_t wwwRetryCount = 5;
  static constexpr float wwwTimeout = 5;
};
