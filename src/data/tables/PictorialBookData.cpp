/*
 * Reads the objects of the collection book and their levels, and works out how far an object rises
 * with experience. Level rows are grouped by object id, so a single level is found by searching
 * the group of its object. FindAddExp climbs through these rows one by one.
 */
#include "data/tables/PictorialBookData.h"

void PictorialBookObjectElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(category, "category");
  row.translatedLong(elementName, "elementName", 1);
  row.int32(rare, "rare");
  row.int32(needPlayerLevel, "needPlayerLevel");
  row.translatedLong(informationText[0], "informationText", 2);
  row.translatedLong(informationText[1], "informationText", 3);
  row.translatedLong(informationText[2], "informationText", 4);
  row.text(icon, "icon");
  row.text(picture, "picture");
}

PictorialBookData::PictorialBookData() : DataParseImmediateDicAbstract("PictorialBookObject") {}

int32_t PictorialBookData::GetUnlockCount(int32_t level) {
  // The limit is inclusive: an object that needs level 10 counts for a player of level 10.
  auto unlocked = FindAll([=](const PictorialBookObjectElement& object) { return object.needPlayerLevel <= level; });
  return static_cast<int32_t>(unlocked.size());
}

void PictorialBookObjectLevelElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(level, "level");
  row.int32(exp, "exp");
  row.int32(rewardGold, "rewardGold");
  row.int32(rewardShopCoin, "rewardShopCoin");
  for (auto& [itemNo, itemCount] : rewardItems) {
    row.int32(itemNo, "rewardItems");
    row.int32(itemCount, "rewardItems");
  }
  row.int32(flavorTextLevel, "flavorTextLevel");
}

PictorialBookObjectLevelData::PictorialBookObjectLevelData() : DataParseAllListAbstract("PictorialBookObjectLevel") {}

const PictorialBookObjectLevelElement* PictorialBookObjectLevelData::Find(int32_t id, int32_t level) {
  return First(Find(id), [=](auto& element) { return element.level == level; });
}

// Each level's exp is the price of the step up to it. At level 1 with 5 exp, adding 30 makes a
// pool of 35; if level 2 costs 10 and level 3 costs 20, 5 are left, and level 3 is returned unless
// level 4 costs 5 or less. At the last level there is no next row, so the whole pool is left over.
// The row is null if the current level has none and no step is made.
std::pair<const PictorialBookObjectLevelElement*, int32_t> PictorialBookObjectLevelData::FindAddExp(int32_t id,
                                                                                                    int32_t currentLv,
                                                                                                    int32_t currentExp,
                                                                                                    int32_t addExp) {
  int32_t pool = currentExp + addExp;
  auto* reached = Find(id, currentLv);
  for (auto* next = Find(id, ++currentLv); next && pool >= next->exp; next = Find(id, ++currentLv)) {
    pool -= next->exp;
    reached = next;
  }
  return {reached, pool};
}
