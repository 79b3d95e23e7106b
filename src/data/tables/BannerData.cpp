/*
 * Reads the banner table and picks the banners to show at a given time. `FindDisplayAll` keeps
 * those that pass `DisplayCheck`, which asks `IsTargetPlatform` here, and sorts them by priority.
 * The image paths are adapted to the language only when they are asked for.
 */
#include "data/tables/BannerData.h"

#include "app/GameConstants.h"
#include "core/LoadedText.h"

void BannerElement::Columns(TableRow& row) {
  row.uint8(contentType, "contentType");
  row.int32(contentTypeId, "contentTypeId");
  row.int32(contentTypeParameter, "contentTypeParameter");
  row.int32(priority, "priority");
  row.date(startDateTime, "startDateTime");
  row.date(endDateTime, "endDateTime");
  row.boolean(windows, "windows");
  row.boolean(android, "android");
  row.boolean(ios, "ios");
  row.longText(bannerURL, "bannerURL");
  row.longText(popupURL, "popupURL");
  row.numbers(achieveIds, "achieveIds");
  // Taken as text and parsed here, with the field's initial value as second argument.
  createDateTime = DataAbstract<>::ParseDateTime(row.longText("createDateTime"), createDateTime);
  row.uint8(createDateType, "createDateType");
  row.uint8(bannerURL_LanguageType, "bannerURL_LanguageType");
  row.uint8(popupURL_LanguageType, "popupURL_LanguageType");
  row.uint8(popupDispType, "popupDispType");
  row.int32(id, "id");
  // Needs the id, so it must come after the line that reads it; here that is near the end of the
  // row. The translated text follows it.
  row.textId(id);
  row.translation(popupText, "popupText", 1);
}

bool BannerElement::IsTargetPlatform() const {
  std::string code = GameConstants::WebAPIPlatformCode();
  // The code for iOS is "iphone". A code that is none of the three matches no banner.
  return (code == "android" && android) || (code == "iphone" && ios) || (code == "pc" && windows);
}

namespace {

/// banner/event.png becomes banner/event_EN.png.
std::string ForLanguage(std::string path, BannerElement::LanguageType type) {
  // No image stays no image, instead of turning into a bare language suffix.
  if (path.empty()) return path;
  std::string extension = std::filesystem::path(path).extension().string();
  // Without an extension there is nothing to cut off, and the suffix simply goes to the end.
  if (!extension.empty()) ReplaceAll(path, extension, "");
  return path + LoginBonusEventElement::GetLangResPrefix(type) + extension;
}

}  // namespace

std::string BannerElement::GetBannerURL() const { return ForLanguage(bannerURL, bannerURL_LanguageType); }
std::string BannerElement::GetPopupURL() const { return ForLanguage(popupURL, popupURL_LanguageType); }

BannerData::BannerData() : DataAbstract("Banner") {}

BannerData::List BannerData::FindDisplayAll(DateTime currentTime) {
  List banners = FindAll([=](const BannerElement& banner) { return banner.DisplayCheck(currentTime); });
  // `std::greater` puts the highest first: 1, 5, 3 becomes 5, 3, 1. The order of equal priorities
  // is not fixed.
  std::ranges::sort(banners, std::greater(), &BannerElement::priority);
  return banners;
}
