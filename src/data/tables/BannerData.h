/*
 * Describes a banner and the conditions under which it appears. `DisplayCheck` joins platform,
 * language and period; the remaining conditions are mere data here and are left to the caller.
 */
#pragma once
#include "data/tables/LoginBonusData.h"

/// A picture on the home screen that leads somewhere.
struct BannerElement {
  enum class BannerContentType : int32_t { Notification = 1, GameMenu };
  enum class CreateDateType : uint8_t { None, Before, After };
  enum class PopupDispType : uint8_t { None, Once, Everyday };
  using LanguageType = LoginBonusEventElement::LanguageType;

  int32_t id = 0;
  BannerContentType contentType = BannerContentType::Notification;
  int32_t contentTypeId = 0, contentTypeParameter = 0;
  int32_t priority = 0;
  // Start out as the unlimited dates, so the period is open until a row narrows it.
  DateTime startDateTime = DataAbstract<>::UnlimitStartDate, endDateTime = DataAbstract<>::UnlimitEndDate;
  // All start as false, so a banner appears on no platform until its row names one.
  bool windows = false, android = false, ios = false;
  std::string bannerURL, popupURL;
  LanguageType bannerURL_LanguageType = LanguageType::Common, popupURL_LanguageType = LanguageType::Common;
  PopupDispType popupDispType = PopupDispType::None;
  std::string popupText;
  std::vector<int32_t> achieveIds;
  // For characters that were made before or after a day.
  DateTime createDateTime = DataAbstract<>::UnlimitStartDate;
  // Says on which side of `createDateTime` a character has to be. `DisplayCheck` looks at neither
  // of them, nor at `achieveIds`.
  CreateDateType createDateType = CreateDateType::None;
  void Columns(TableRow& row);

  bool DisplayCheck(DateTime currentServerTime) const {
    return IsTargetPlatform() && IsTargetLanguage() && IsWithinPeriod(currentServerTime);
  }
  bool IsTargetPlatform() const;
  bool IsTargetLanguage() const { return true; }
  // Both ends are excluded: a banner is not yet shown at exactly `startDateTime` and no longer at
  // exactly `endDateTime`.
  bool IsWithinPeriod(DateTime current) const { return startDateTime < current && current < endDateTime; }
  // The images for the display language.
  std::string GetBannerURL() const;
  // Empty if the banner has no popup image.
  std::string GetPopupURL() const;
};

class BannerData : public DataAbstract<BannerElement> {
 public:
  BannerData();
  /// The most important first.
  List FindDisplayAll(DateTime currentTime);
};
