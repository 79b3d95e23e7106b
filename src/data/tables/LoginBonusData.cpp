/*
 * Loads login bonuses and the gifts of their days, and finds the gifts of one day or of the last.
 * Rows come in several layouts: Columns asks for the build or revision and stops where a shorter
 * row ends, so the fields after that point keep their defaults. Further columns therefore belong
 * after the existing ones, behind a check of their own.
 */
#include "data/tables/LoginBonusData.h"

#include "app/GameConstants.h"

namespace {

// The latest possible date is the fallback for ParseDateTime; getting it back means that the text
// held no date.
std::optional<DateTime> DateOf(const std::string& text) {
  constexpr DateTime none = DateTime::max();
  DateTime date = DataAbstract<>::ParseDateTime(text, none);
  return date == none ? std::nullopt : std::optional(date);
}

}  // namespace

void LoginBonusEventElement::Columns(TableRow& row) {
  row.translated(title_text, "title_text", 1);
  row.int32(bonus_id, "bonus_id");
  row.int32(type, "type");
  row.int32(priority, "priority");
  row.boolean(is_loop, "is_loop");
  row.text(start_date, "start_date");
  row.text(end_date, "end_date");
  StartDate = DateOf(start_date);
  EndDate = DateOf(end_date);
  row.int32(period, "period");
  row.int32(min_not_login_days, "min_not_login_days");
  row.int32(countdown_from, "countdown_from");
  // Build 0 ends before this image, build 1 right after it.
  if (row.build() >= 1) row.text(background_image1, "background_image1");
  if (row.build() < 2) return;
  row.int32(background_image1_lauguage_type, "background_image1_lauguage_type");
  row.text(background_image2, "background_image2");
  row.int32(background_image2_lauguage_type, "background_image2_lauguage_type");
  row.float32(panel_x, "panel_x");
  row.float32(panel_y, "panel_y");
}

std::string LoginBonusEventElement::GetLangResPrefix(LanguageType languageType) {
  switch (languageType) {
    case LanguageType::ALL:
      return GameConstants::multiAllLangResPrefix();
    case LanguageType::JA_EN:
      return GameConstants::multiLangResPrefix();
    default:
      return "";
  }
}

LoginBonusEventData::LoginBonusEventData() : DataParseAllDicAbstract("LoginBonusEvent") {}

void LoginBonusDetailElement::Columns(TableRow& row) {
  row.int32(bonus_id, "bonus_id");
  row.int32(day, "day");
  row.int32(item_no_1, "item_no_1");
  // From revision 2 on, the two narrow columns still take up a byte each and are skipped; the
  // amounts follow further down as 32-bit numbers.
  bool isShort = row.revision() < 2;  // wider columns for the amounts came later
  isShort ? row.uint8(item_amount_1, "item_amount_1") : row.skip(1);
  row.int32(item_no_2, "item_no_2");
  isShort ? row.uint8(item_amount_2, "item_amount_2") : row.skip(1);
  row.text(wording_title_id, "wording_title_id");
  row.text(wording_message_id, "wording_message_id");
  row.int32(expire_days, "expire_days");
  if (row.revision() < 1) return;
  row.int32(shop_coin, "shop_coin");
  row.int32(gold, "gold");
  if (isShort) return;
  row.int32(item_amount_1, "item_amount_1");
  row.int32(item_amount_2, "item_amount_2");
  if (row.revision() < 3) return;
  row.int32(item_no_3, "item_no_3");
  row.int32(item_amount_3, "item_amount_3");
  row.int32(item_no_4, "item_no_4");
  row.int32(item_amount_4, "item_amount_4");
}

LoginBonusDetailData::LoginBonusDetailData() : DataParseAllListAbstract("LoginBonusDetail") {}

const LoginBonusDetailElement* LoginBonusDetailData::Find(int32_t bonus_id, int32_t day) {
  return First(Find(bonus_id), [=](auto& detail) { return detail.day == day; });
}

const LoginBonusDetailElement* LoginBonusDetailData::GetFinalDay(int32_t bonus_id) {
  auto& details = Find(bonus_id);
  // Compares the days, so the records may stand in any order: days 1, 7, 3 give the record of 7.
  // Without records the end comes back and the result is null.
  auto last = std::ranges::max_element(details, {}, &LoginBonusDetailElement::day);
  return last == details.end() ? nullptr : *last;
}
