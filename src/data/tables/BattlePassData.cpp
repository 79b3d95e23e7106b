/*
 * Reads the seasons of the battle pass and their levels, and answers questions about a level table
 * as a whole. All level lookups start from the list of one `tableId`, which a season names in its
 * `levelTableId`, and search it from front to back.
 */
#include "data/tables/BattlePassData.h"

void BattlePassSeasonElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translation(seasonName, "seasonName", 1);
  row.date(startDate, "startDate");
  row.date(endDate, "endDate");
  row.text(bannerImage1, "bannerImage1");
  row.text(bannerImage2, "bannerImage2");
  row.int32(levelTableId, "levelTableId");
  row.int32(weeklyExpLimit, "weeklyExpLimit");
  row.int32(bannerImage1_LauguageType, "bannerImage1_LauguageType");
  row.int32(bannerImage2_LauguageType, "bannerImage2_LauguageType");
  row.boolean(isAvatarPreview, "isAvatarPreview");
}

BattlePassSeasonData::BattlePassSeasonData() : DataParseAllDicAbstract("BattlePassSeason") {}

void BattlePassSeasonLevelsElement::Columns(TableRow& row) {
  // An item takes two cells, first its number and then its amount.
  auto item = [&](AmountItemInfo& item, const char* name) {
    row.int32(item.item_no, name);
    row.int32(item.item_amount, name);
  };
  // The row has a second pair of premium gold and gem behind the second premium item. Reading it
  // straight into the fields would overwrite the first pair, so it goes here and is added at the
  // end: 100 and 50 gold make 150.
  int32_t moreGold = 0, moreGem = 0;
  row.int32(tableId, "tableId");
  row.int32(level, "level");
  row.int32(exp, "exp");
  row.int32(levelUpNeedGem, "levelUpNeedGem");
  item(rewardItem, "rewardItem");
  row.int32(rewardGold, "rewardGold");
  row.int32(rewardGem, "rewardGem");
  item(premiumRewardItems[0], "premiumRewardItems");
  row.int32(premiumRewardGold, "premiumRewardGold");
  row.int32(premiumRewardGem, "premiumRewardGem");
  item(premiumRewardItems[1], "premiumRewardItems");
  row.int32(moreGold, "premiumRewardGold");
  row.int32(moreGem, "premiumRewardGem");
  premiumRewardGold += moreGold;
  premiumRewardGem += moreGem;
}

BattlePassSeasonLevelsData::BattlePassSeasonLevelsData() : DataParseAllListAbstract("BattlePassSeasonLevels") {}

const BattlePassSeasonLevelsElement* BattlePassSeasonLevelsData::Find(int32_t tableId, int32_t lv) {
  // Null if the table has no such level, which `FindNextLevel` relies on.
  return First(Find(tableId), [=](auto& level) { return level.level == lv; });
}

const BattlePassSeasonLevelsElement* BattlePassSeasonLevelsData::FindNextLevel(int32_t tableId, int32_t lv) {
  if (auto* next = Find(tableId, lv + 1)) return next;
  int32_t greatest = 0;
  for (auto* level : Find(tableId)) greatest = std::max(greatest, level->level);
  // Brings `lv` into the range from 1 to the last level. With 30 levels, 29 has already returned
  // 30 above, while 30 and 45 both end here with level 30, and -3 gives level 1. For an unknown
  // table there are no levels, and the result is null.
  return Find(tableId, lv < 1 ? 1 : std::min(lv, greatest));
}

std::vector<AmountItemInfo> BattlePassSeasonLevelsData::GetAllItems(int32_t tableId) {
  std::vector<AmountItemInfo> items;
  for (auto* level : Find(tableId)) {
    // Counts the free reward and both premium ones; gold and gems are left out. The braces copy
    // the rewards, so the table stays as it is.
    for (auto& reward : {level->rewardItem, level->premiumRewardItems[0], level->premiumRewardItems[1]}) {
      if (reward.item_no == 0 || reward.item_amount == 0) continue;
      auto same = std::ranges::find(items, reward.item_no, &AmountItemInfo::item_no);
      // Items stand in the order of their first appearance. Item 7 given twice, as 2 and as 3,
      // becomes one entry with 5.
      if (same == items.end()) {
        items.push_back(reward);
      } else {
        same->item_amount += reward.item_amount;
      }
    }
  }
  return items;
}
