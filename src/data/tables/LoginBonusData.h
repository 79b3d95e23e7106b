/*
 * Holds the shapes of a login bonus and of its gifts by day, with the two tables that look them up
 * by bonus_id. The bonus says when it runs and which images it shows; the image paths are put
 * together on demand from a stored name and a language suffix. An id can have several details, so
 * their lookups also take a day or pick the last one.
 */
#pragma once
#include "data/DataAbstract.h"

/// Gifts for those who come back each day.
struct LoginBonusEventElement {
  /// For which languages an image exists.
  enum class LanguageType : int32_t { Common, JA_EN, ALL };
  int32_t bonus_id = 0;
  std::string title_text;
  int32_t type = 0;
  int32_t priority = 0;
  bool is_loop = false;
  std::string start_date, end_date;
  // Parsed from the texts above in Columns; empty where these hold no date.
  std::optional<DateTime> StartDate, EndDate;
  int32_t period = 0;
  int32_t min_not_login_days = 0;
  int32_t countdown_from = 0;
  std::string background_image1, background_image2;
  // Common adds nothing to the image's name.
  LanguageType background_image1_lauguage_type = LanguageType::Common;
  LanguageType background_image2_lauguage_type = LanguageType::Common;
  float panel_x = 0, panel_y = 0;
  int32_t KeyGet() const { return bonus_id; }
  void Columns(TableRow& row);

  std::string GetBackgroundImage1Path() const {
    return background_image1 + GetLangResPrefix(background_image1_lauguage_type);
  }
  std::string GetBackgroundImage2Path() const {
    return background_image2 + GetLangResPrefix(background_image2_lauguage_type);
  }
  /// How the image's name ends for the display language.
  static std::string GetLangResPrefix(LanguageType languageType);
};

class LoginBonusEventData : public DataParseAllDicAbstract<int32_t, LoginBonusEventElement> {
 public:
  LoginBonusEventData();
};

struct LoginBonusDetailElement {
  int32_t bonus_id = 0;
  int32_t day = 0;
  int32_t item_no_1 = 0, item_no_2 = 0, item_no_3 = 0, item_no_4 = 0;
  // Columns fills the amounts of items 3 and 4 only from revision 3 on.
  int32_t item_amount_1 = 0, item_amount_2 = 0, item_amount_3 = 0, item_amount_4 = 0;
  int32_t shop_coin = 0, gold = 0;
  std::string wording_title_id, wording_message_id;
  int32_t expire_days = 0;
  int32_t KeyGet() const { return bonus_id; }
  void Columns(TableRow& row);
};

class LoginBonusDetailData : public DataParseAllListAbstract<int32_t, LoginBonusDetailElement> {
 public:
  LoginBonusDetailData();
  using DataParseAllListAbstract::Find;
  const LoginBonusDetailElement* Find(int32_t bonus_id, int32_t day);
  const LoginBonusDetailElement* GetFinalDay(int32_t bonus_id);
};
