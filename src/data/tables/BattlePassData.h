/*
 * Declares the seasons of the battle pass and the levels they lead through. A season refers to its
 * levels by `levelTableId`, which matches the `tableId` of the level elements, so seasons may
 * share one set of levels.
 */
#pragma once
#include "data/tables/LoginBonusData.h"
#include "types/ItemRecords.h"

struct BattlePassSeasonElement {
  using LanguageType = LoginBonusEventElement::LanguageType;
  int32_t id = 0;
  std::string seasonName;
  DateTime startDate = DataAbstract<>::UnlimitStartDate, endDate = DataAbstract<>::UnlimitEndDate;
  int32_t levelTableId = 0;
  int64_t weeklyExpLimit = 0;
  std::string bannerImage1, bannerImage2;
  LanguageType bannerImage1_LauguageType = LanguageType::Common, bannerImage2_LauguageType = LanguageType::Common;
  bool isAvatarPreview = false;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  // Both ends belong to the period, unlike that of a banner.
  bool InPeriod(DateTime time) const { return startDate <= time && time <= endDate; }
  std::string GetBannerImage1Path() const { return Path(bannerImage1, bannerImage1_LauguageType); }
  std::string GetBannerImage2Path() const { return Path(bannerImage2, bannerImage2_LauguageType); }

 private:
  // Appends the language suffix to the very end, so the stored name has to come without an
  // extension. An empty name stays empty, which lets callers see that there is no image.
  static std::string Path(const std::string& image, LanguageType type) {
    return image.empty() ? image : image + LoginBonusEventElement::GetLangResPrefix(type);
  }
};

class BattlePassSeasonData : public DataParseAllDicAbstract<int32_t, BattlePassSeasonElement> {
 public:
  BattlePassSeasonData();
};

/// A level of a battle pass, and what it gives.
struct BattlePassSeasonLevelsElement {
  int32_t tableId = 0;
  int32_t level = 0;
  int32_t exp = 0;
  int32_t levelUpNeedGem = 0;  ///< its price
  AmountItemInfo rewardItem;
  int32_t rewardGold = 0, rewardGem = 0;
  std::array<AmountItemInfo, 2> premiumRewardItems;
  // Each is the sum of two cells of the row, so it cannot be split between the two premium items.
  int32_t premiumRewardGold = 0, premiumRewardGem = 0;
  // The key is the table and not the level, so all levels of a season form one list and a single
  // one needs the `Find` with two arguments.
  int32_t KeyGet() const { return tableId; }
  void Columns(TableRow& row);
};

class BattlePassSeasonLevelsData : public DataParseAllListAbstract<int32_t, BattlePassSeasonLevelsElement> {
 public:
  BattlePassSeasonLevelsData();
  using DataParseAllListAbstract::Find;
  // Visible beside the base's `Find` by key only thanks to the using-declaration.
  const BattlePassSeasonLevelsElement* Find(int32_t tableId, int32_t lv);
  /// After the last level, the last one again.
  const BattlePassSeasonLevelsElement* FindNextLevel(int32_t tableId, int32_t lv);
  /// All that the levels give, each item once.
  std::vector<AmountItemInfo> GetAllItems(int32_t tableId);
};
