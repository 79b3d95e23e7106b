/*
 * Answers questions about the device and the app by passing them on to the account, ICU and the
 * engine. Country and currency both start from the language: CountryCode finds its likeliest
 * country and CurrencyCode builds on that, so neither depends on where the device is. The device
 * id comes from AccountInfo in two shapes, plain from DeviceId and with dashes from WidevideUUID.
 */
#include "platform/PlatformUtil.h"

#include <unicode/ucurr.h>
#include <unicode/uloc.h>

#include <fstream>

#include "app/AccountInfo.h"
#include "app/PluginUtil.h"
#include "core/CommonUtilBase.h"
#include "engine/Application.h"
#include "engine/Input.h"
#include "engine/Links.h"
#include "ui/widgets/InformTextWindow.h"

std::string PlatformUtil::WidevideUUID() {
  std::string id = AccountInfo::inst().device_uid;  // 32 digits
  if (id.size() != 32) return noId;
  // Goes from back to front, so a new dash doesn't shift the places still to come; the groups end
  // up with 8, 4, 4, 4 and 12 digits.
  for (size_t dash : {20, 16, 12, 8}) id.insert(dash, 1, '-');
  return id;
}

std::string PlatformUtil::GetCultureCode(SystemLanguage language) { return CommonUtilBase::GetCultureCode(language); }

void PlatformUtil::OpenApp(const std::string& id, const std::string& scheme, const std::string& host) {
  std::string link = (scheme.empty() ? "android-app" : scheme) + "://" + id;
  Links::Open(host.empty() ? link : link + "/" + host + "/");
}

std::string PluginUtility::CountryCode() {
  char country[ULOC_COUNTRY_CAPACITY] = "", full[ULOC_FULLNAME_CAPACITY] = "";
  UErrorCode error = U_ZERO_ERROR;
  uloc_addLikelySubtags(Application::language().c_str(), full, sizeof full, &error);  // "ja" is spoken in Japan
  // Takes "JP" out of "ja_Jpan_JP". ICU functions do nothing once the error holds a failure, so a
  // failed first step leaves the country empty.
  uloc_getCountry(full, country, sizeof country, &error);
  return country;
}

std::string PluginUtility::CurrencyCode() {
  // Room for three letters and the closing zero.
  UChar code[4] = {};
  UErrorCode error = U_ZERO_ERROR;
  // The language is left undetermined because the country alone decides: "und_JP" gives "JPY".
  ucurr_forLocale(("und_" + CountryCode()).c_str(), code, 4, &error);
  return U_FAILURE(error) ? "" : std::string(code, code + 3);
}

std::string PluginUtility::VersionName() { return Application::version; }
std::string PluginUtility::DeviceId() { return AccountInfo::inst().device_uid; }
std::string PluginUtility::PackageName() { return PluginUtil::GetAppliName(); }

// Nothing calls it yet.
int32_t PluginUtility::WifiLevel() {
  std::ifstream file("/proc/net/wireless");
  std::string line, device, status;
  double link = 0, level = 0;
  std::getline(file, line), std::getline(file, line);
  if (!(file >> device >> status >> link >> level)) return 0;
  constexpr double weakest = -100, strongest = -55;  // dBm
  double part = (level - weakest) / (strongest - weakest);
  return std::clamp(static_cast<int32_t>(part * (MAX_SIGANAL_STRENGTH - 1)), 0, MAX_SIGANAL_STRENGTH - 1);
}

void PluginUtility::Toast(const std::string& text) { InformTextWindow::ShowText(text); }
void PluginUtility::Log(const std::string& text, bool debugOnly) {
  if (!debugOnly) LogInfo("{}", text);
}
void PluginUtility::CopyClipBoard(const std::string& text) { Input::clipboard(text); }
void PluginUtility::OpenReviewURL(const std::string& url) { Links::Open(url); }
