/*
 * Reads the rows of the smaller item tables and answers the lookups that need more than a key.
 * Each Columns method takes the fields from the row in sequence, stepping over data that is not
 * kept, so its calls have to match the layout of the table. The constructors pass the table's name
 * to the base class, which supplies the rows and the lookup by key. On top of that, the Find
 * methods narrow a list down by worn count, category, tier or rarity.
 */
#include "data/tables/ItemGroups.h"

void ItemEquipSetElement::Columns(TableRow& row) {
  row.int32(setNo, "setNo");
  row.translated(setName, "setName", 1);
  row.int32(requireCount, "requireCount");
  // These skips keep the reading position in step. Without them textId and setDesc would be read
  // from the wrong columns.
  row.skipLongText();
  row.skipText();
  row.skip(4);
  // Only needed while the row is read: the id is handed to the row before setDesc is translated,
  // and the element does not keep it.
  int32_t textId = 0;
  row.int32(textId, "textId");
  row.textId(textId);
  row.translated(setDesc, "setDesc", 2);
}

ItemEquipSetData::ItemEquipSetData() : DataParseAllListAbstract("ItemEquipSet") {}

const ItemEquipSetElement* ItemEquipSetData::Find(int32_t setNo, int32_t equipCount) {
  const ItemEquipSetElement* found = nullptr;
  // The last stage that fits wins, so the rows of a set must stand in rising order of
  // requireCount. With stages for 2, 3 and 5 items and 4 worn, the result is the stage for 3; with
  // 1 worn it is null.
  for (auto* stage : Find(setNo)) {
    if (stage->requireCount <= equipCount) found = stage;
  }
  return found;
}

void ItemFilterGroupElement::Columns(TableRow& row) {
  row.int32(groupNo, "groupNo");
  row.translated(groupName, "groupName", 1);
  row.int32(sortPriority, "sortPriority");
}

ItemFilterGroupData::ItemFilterGroupData() : DataParseAllDicAbstract("ItemFilterGroup") {}

void ItemSearchTypeElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.uint8(mainCategory, "mainCategory");
  row.translated(mainCategoryName, "mainCategoryName", 1);
  row.translated(subCategoryName, "subCategoryName", 2);
  row.uint8(minItemKind, "minItemKind");
  row.uint8(minItemSubKind, "minItemSubKind");
  row.uint8(maxItemKind, "maxItemKind");
  row.uint8(maxItemSubKind, "maxItemSubKind");
}

bool ItemSearchTypeElement::IsMatch(const ItemElement& item) const {
  auto within = [](uint8_t value, uint8_t least, uint8_t most) {
    // An upper bound of 0 leaves the range open, so bounds that are all 0 accept every item.
    return value >= least && (most == 0 || value <= most);
  };
  // Kind and sub-kind are tested separately, not as one combined number. With bounds 2/11 to 3/14,
  // an item of 3/5 fails because 5 is below 11, although 3005 lies between 2011 and 3014.
  return within(item.itemKind, minItemKind, maxItemKind) && within(item.itemsubKind, minItemSubKind, maxItemSubKind);
}

ItemSearchTypeData::ItemSearchTypeData() : DataAbstract("ItemSearchTypes") {}

std::vector<uint8_t> ItemSearchTypeData::GetAllKey() {
  std::vector<uint8_t> keys;
  for (auto* type : elements()) {
    // Keeps the first appearance of each category and drops repeats: rows with 3, 1, 3, 2 give 3,
    // 1, 2.
    if (!std::ranges::count(keys, type->mainCategory)) keys.push_back(type->mainCategory);
  }
  return keys;
}

ItemSearchTypeData::List ItemSearchTypeData::Find(uint8_t mainCategory) {
  List found = FindAll([=](const ItemSearchTypeElement& type) { return type.mainCategory == mainCategory; });
  // Sorts the list of pointers by the id they point to; the table itself keeps its order. A
  // category without rows gives an empty list.
  std::ranges::sort(found, {}, &ItemSearchTypeElement::id);
  return found;
}

void DefaultItemsElement::Columns(TableRow& row) {
  row.skip(1);
  row.int32(itemNo, "itemNo");
  row.uint8(itemAmount, "itemAmount");
  row.boolean(isEquip, "isEquip");
  row.int32(setNo, "setNo");
  row.int32(jobNo, "jobNo");
}

DefaultItemsData::DefaultItemsData() : DataParseAllListAbstract("DefaultItems") {}

void CharmElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.skip(4);
  row.int32(evolveMaterialItemNum, "evolveMaterialItemNum");
  row.int32(evolutionItemNo, "evolutionItemNo");
  row.int32(evolveReplacementItemNumPerMaterial, "evolveReplacementItemNumPerMaterial");
  row.int32(evolveRequireGold, "evolveRequireGold");
  row.int32(decomposeEarnItemNum, "decomposeEarnItemNum");
  row.int32(decomposeEarnGold, "decomposeEarnGold");
  row.int32(charmCategoryId, "charmCategoryId");
}

CharmData::CharmData() : DataParseAllDicAbstract("Charm") {}

void CharmBonusElement::Columns(TableRow& row) {
  row.int32(charmCategoryId, "charmCategoryId");
  row.int32(tier, "tier");
  row.int32(rarity, "rarity");
  row.translatedLong(description, "description", 1);
  row.skipLongText();
  row.float32(charmBonus, "charmBonus");
  row.int32(textId, "textId");
  row.textId(textId);
}

CharmBonusData::CharmBonusData() : DataParseImmediateListAbstract("CharmBonus") {}

CharmBonusData::List CharmBonusData::Find(int32_t categoryId, int32_t tier) {
  List found = Find(categoryId);
  // Works on a copy of the category's list, so erasing leaves the table's own list whole.
  std::erase_if(found, [=](auto* bonus) { return bonus->tier != tier; });
  return found;
}

const CharmBonusElement* CharmBonusData::Find(int32_t categoryId, int32_t tier, int32_t rarity) {
  // Starts from the whole category and tests tier and rarity together, which avoids building the
  // shortened list of the two-argument Find.
  return First(Find(categoryId), [=](auto& bonus) { return bonus.tier == tier && bonus.rarity == rarity; });
}

void TacticalItemElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(type, "type");
  // Reads six numbers, first and second of each pair in turn. The size of the array decides how
  // many columns are consumed, so changing it would shift every field after it.
  for (auto& [first, second] : transformInfos) {
    row.int32(first, "transformInfos");
    row.int32(second, "transformInfos");
  }
  row.int32(shieldCout, "shieldCout");
  row.int32(hideSec, "hideSec");
  row.float32(blowRange, "blowRange");
  row.float32(blowDistance, "blowDistance");
  row.float32(hideHalfTansparentInterval, "hideHalfTansparentInterval");
  row.float32(hideFullTansparentInterval, "hideFullTansparentInterval");
  row.int32(castEmotion, "castEmotion");
  row.float32(castTimeSec, "castTimeSec");
  row.float32(castMoveSpeed, "castMoveSpeed");
}

TacticalItemData::TacticalItemData() : DataParseRecordDicAbstract("TacticalItem") {}

void LuckyBoxApprisalIconElement::Columns(TableRow& row) {
  row.skip(4);
  row.int32(itemId, "itemId");
  row.text(iconPath, "iconPath");
}

LuckyBoxApprisalIconData::LuckyBoxApprisalIconData() : DataParseAllDicAbstract("LuckyBoxApprisalIcon") {}
