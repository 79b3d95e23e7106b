#pragma once
#include "core/StringTable.h"

/// What the client asks of the device's system.
class PlatformUtil {
 public:
  static constexpr const char* noId = "00000000-0000-0000-0000-000000000000";
  /// Of this device. The system has no id for advertisers, so that one is always `noId`.
  static std::string WidevideUUID();
  static std::string AdvertisementId() { return noId; }
  static std::string AnyAdvertisementId() { return WidevideUUID(); }

  /// 0 to 1; below 0 the system decides. Kept for who asks: a window can't change it.
  static inline float screenBrightness = -1;
  static std::string GetCultureCode(SystemLanguage language);
  /// Opens another program through its own kind of address.
  static void OpenApp(const std::string& id, const std::string& scheme, const std::string& host);
};

/// The same for small facts and helps.
class PluginUtility {
 public:
  static std::string CountryCode();   ///< "JP", of the device's language
  static std::string CurrencyCode();  ///< "JPY"
  static std::string VersionName();
  static std::string DeviceId();
  static std::string PackageName();
  static constexpr int MAX_SIGANAL_STRENGTH = 5;
  /// 0 to 4; 0 without a wireless connection.
  static int32_t WifiLevel();
  static void Toast(const std::string& text);
  static void Log(const std::string& text, bool debugOnly);
  static void CopyClipBoard(const std::string& text);
  static void OpenReviewURL(const std::string& url);
  static constexpr bool IsReviewSupported = true;
};
