/*
 * Reads the tables that govern how items grow and answers questions about levels, experience and
 * materials. ItemLevelData and ItemBuildUpMaterialData group their flat rows by tableId into an
 * index, and their other lookups by table go through it. The index holds pointers to the rows, not
 * copies. The level calculations rely on the levels of a table being sorted upwards, which the
 * std::map provides. Rarities and tiers are plain dictionaries with a search for the highest key.
 */
#include "data/tables/ItemLevelData.h"

void ItemLevelElement::Columns(TableRow& row) {
  row.int16(level, "level");
  row.int32(exp, "exp");
  row.skip(4);
  row.int32(tableId, "tableId");
  row.float32(successRate, "successRate");
  row.int32(maxAccumulationValue, "maxAccumulationValue");
  row.int32(buildUpATK, "buildUpATK");
  row.int32(buildUpMATK, "buildUpMATK");
  row.int32(buildUpHP, "buildUpHP");
  row.int32(buildUpAddDEF, "buildUpAddDEF");
  row.int32(buildUpAddMDEF, "buildUpAddMDEF");
  row.int32(unlockedSubSlotNum, "unlockedSubSlotNum");
  row.int32(buildUpCri, "buildUpCri");
  row.int32(buildUpResistCri, "buildUpResistCri");
  row.int32(buildUpBlock, "buildUpBlock");
  row.int32(buildUpHit, "buildUpHit");
}

ItemLevelData::ItemLevelData() : DataAbstract("ItemLevels") {}

const ItemLevelData::Levels* ItemLevelData::Find(int32_t tableId) {
  auto& tables = dictionary.Get(*this, [this] {
    std::unordered_map<int32_t, Levels> made;
    // Creates the inner map on first use of a tableId, so a table in the index has at least one
    // level. If two rows share table and level, the later one replaces the earlier.
    for (auto* element : elements()) made[element->tableId][element->level] = element;
    return made;
  });
  auto table = tables.find(tableId);
  return table == tables.end() ? nullptr : &table->second;
}

const ItemLevelElement* ItemLevelData::Find(int32_t tableId, int32_t level) {
  auto* levels = Find(tableId);
  if (!levels) return nullptr;
  auto element = levels->find(level);
  return element == levels->end() ? nullptr : element->second;
}

int32_t ItemLevelData::GetMaxLv(int32_t tableId) {
  auto* levels = Find(tableId);
  // The map is sorted, so its last key is the highest level. Reading it is valid because a table
  // that was found is never empty. An unknown table gives 0.
  return levels ? std::max(0, levels->rbegin()->first) : 0;
}

int32_t ItemLevelData::allItemMaxLevel() {
  int32_t level = 0;
  // The type is spelled out because level is 16 bits wide and std::max cannot deduce one type from
  // two.
  for (auto* element : elements()) level = std::max<int32_t>(level, element->level);
  return level;
}

int64_t ItemLevelData::CalcTotalExp(int32_t tableId, int32_t fromLv, int32_t toLv) {
  auto* levels = Find(tableId);
  if (!levels) return 0;
  if (toLv == -1) toLv = GetMaxLv(tableId);
  int64_t exp = 0;
  // Counts fromLv but not toLv, since a row's exp is the cost of leaving its level. With 100, 200
  // and 300 for levels 1 to 3, going from 1 to 3 costs 300. If fromLv is not below toLv, the sum
  // is 0.
  for (auto level = levels->lower_bound(fromLv); level != levels->end() && level->first < toLv; ++level) {
    exp += level->second->exp;
  }
  return exp;
}

std::pair<const ItemLevelElement*, int64_t> ItemLevelData::FindByAddExp(int32_t tableId, int32_t currentLevel,
                                                                        int64_t currentExp, int64_t addExp) {
  const ItemLevelElement* reached = nullptr;
  int64_t pool = currentExp + addExp;
  // Pays for one level after another until the pool is too small or the table ends. With costs 10,
  // 20 and 30, level 1 with 5 exp and 30 added starts at 35, drops to 25, then to 5, and stops at
  // level 3 with 5 left. An unknown table or level gives null and the whole pool.
  while (auto* element = Find(tableId, currentLevel++)) {
    reached = element;
    if (pool < element->exp) break;
    pool -= element->exp;
  }
  return {reached, pool};
}

int32_t ItemLevelData::GetRandomStatusUnlockLevel(int32_t tableId, int32_t subSlotIndex) {
  if (auto* levels = Find(tableId)) {
    for (auto& [level, element] : *levels) {
      // The index counts from 0, hence "greater than": slot 1 needs two unlocked slots. If levels
      // 1 to 4 unlock 0, 1, 1 and 2, the answer for it is level 4. Going upwards makes the first
      // hit the lowest level.
      if (element->unlockedSubSlotNum > subSlotIndex) return level;
    }
  }
  return -1;
}

std::optional<int32_t> ItemLevelData::CalcUnlockedSubSlotNum(int32_t tableId, int32_t lv) {
  auto* element = Find(tableId, lv);
  // Keeps "no such level" apart from a level that unlocks 0 slots.
  return element ? std::optional(element->unlockedSubSlotNum) : std::nullopt;
}

void ItemRarityElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translated(name, "name", 1);
  row.color(effectColor, "effectColor");
  row.int32(pickUpEffectEmitCount, "pickUpEffectEmitCount");
  row.text(dropEffect, "dropEffect");
}

ItemRarityData::ItemRarityData() : DataParseImmediateDicAbstract("ItemRarity") {}

int32_t ItemRarityData::MaxRarity() {
  int32_t most = 0;
  // Here elements() yields pairs of key and element, and the key is the rarity. An empty table
  // gives 0.
  for (auto& [rarity, element] : elements()) most = std::max(most, rarity);
  return most;
}

void ItemTierElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translated(name, "name", 1);
  // Rows of a build below 1 have one more text at this point. It must be passed over before the
  // colour is read.
  if (row.build() < 1) row.skipText();
  row.color(effectColor, "effectColor");
  row.translated(equipNameHeader, "equipNameHeader", 2);
  row.translated(relicNameHeader, "relicNameHeader", 3);
  row.int32(buildStatusRateInheritCost, "buildStatusRateInheritCost");
}

void ItemTierElement::Finish() {
  for (std::string* header : {&equipNameHeader, &relicNameHeader}) {
    // An empty header stays empty, so a name without one does not begin with a blank. This must
    // run just once after the row is read, as each run adds another blank.
    if (!header->empty()) *header += ' ';
  }
}

ItemTierData::ItemTierData() : DataParseImmediateDicAbstract("ItemTier") {}

int32_t ItemTierData::MaxTier() {
  int32_t most = 0;
  for (auto& [tier, element] : elements()) most = std::max(most, tier);
  return most;
}

void ItemBuildStatusRateElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(value, "value");
}

ItemBuildStatusRateData::ItemBuildStatusRateData() : DataParseAllListAbstract("ItemBuildStatusRate") {}

void ItemBuildUpMaterialElement::Columns(TableRow& row) {
  row.int32(tableId, "tableId");
  row.int32(itemId, "itemId");
}

ItemBuildUpMaterialData::ItemBuildUpMaterialData() : DataAbstract("ItemBuildUpMaterial") {}

const ItemBuildUpMaterialData::Materials* ItemBuildUpMaterialData::Of(int32_t tableId) {
  auto& tables = materialData.Get(*this, [this] {
    std::unordered_map<int32_t, Materials> made;
    for (auto* element : elements()) {
      // List and set are filled in the same pass: the list keeps the order of the rows and any
      // repeats, the set allows a quick test whether an item is accepted.
      made[element->tableId].elements.push_back(element);
      made[element->tableId].items.insert(element->itemId);
    }
    return made;
  });
  auto table = tables.find(tableId);
  return table == tables.end() ? nullptr : &table->second;
}

const ItemBuildUpMaterialData::List* ItemBuildUpMaterialData::Find(int32_t tableId) {
  auto* materials = Of(tableId);
  return materials ? &materials->elements : nullptr;
}

const std::unordered_set<int32_t>& ItemBuildUpMaterialData::FindHashSet(int32_t tableId) {
  // Lives as long as the program, so the returned reference stays valid for an unknown table, and
  // callers need no null check as they do with Find.
  static const std::unordered_set<int32_t> none;
  auto* materials = Of(tableId);
  return materials ? materials->items : none;
}
