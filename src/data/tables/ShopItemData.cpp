/*
 * Reads the rows of shops and random boxes in stored order, and turns a shop item's trigger ids
 * into achievement rows.
 */
#include "data/tables/ShopItemData.h"

#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"

void ShopItemElement::Columns(TableRow& row) {
  row.int32(shopNo, "shopNo");
  row.int32(itemNo, "itemNo");
  row.ids(triggerAchieveIds, "triggerAchieveIds");
  row.boolean(isORtriggerAchieve, "isORtriggerAchieve");
}

std::vector<const AchievementElement*> ShopItemElement::triggerAchieveElements() const {
  return gr().achievementData.FindAll(triggerAchieveIds);
}

ShopItemData::ShopItemData() : DataParseRecordListAbstract("ShopItems") {}

void RandomBoxElement::Columns(TableRow& row) {
  row.int32(boxId, "boxId");
  // Steps over data that has no field here, so that itemNo is read from its own place.
  row.skip(5);
  row.int32(itemNo, "itemNo");
}

RandomBoxData::RandomBoxData() : DataParseImmediateListAbstract("RandomBoxs") {}
