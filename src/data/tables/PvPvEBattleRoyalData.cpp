/*
 * Reads the tables of the battle royale's modes, floors, areas, entry limits, boosts and dungeon
 * levels, and answers which mode or floor fits a player. Columns methods read by position, with
 * skip passing over values that no field keeps, so reads and skips must stay in the table's order.
 * Most mode lookups filter the whole table by a condition, while floors and levels are first
 * reached by key. The tier check also takes limits from the constants and compares a mode with the
 * other normal modes.
 */
#include "data/tables/PvPvEBattleRoyalData.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

void PvPvEBattleRoyalElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translated(name, "name", 1);
  row.skip(4);
  row.int32(playTimeSec, "playTimeSec");
  row.int32(waitTimeSec, "waitTimeSec");
  row.skip(4);
  row.int32(rankLimitMax, "rankLimitMax");
  row.int32(startPlayerNumMin, "startPlayerNumMin");
  row.int32(startPlayerNumMax, "startPlayerNumMax");
  row.int32(levelTableId, "levelTableId");
  row.int32(successAP, "successAP");
  row.float32(timeAPPerSec, "timeAPPerSec");
  row.int32(playerKillAP, "playerKillAP");
  row.int32(mobKillAP, "mobKillAP");
  row.skipLongText();
  row.int32(treasureBoxAP, "treasureBoxAP");
  row.int32(successExp, "successExp");
  row.int32(TimeExpToFailPerMin, "TimeExpToFailPerMin");
  row.int32(playerKillExp, "playerKillExp");
  row.int32(treasureBoxExp, "treasureBoxExp");
  row.skip(4);
  row.boolean(isSoloDungeon, "isSoloDungeon");
  row.boolean(isRewardAP, "isRewardAP");
  row.int32(type, "type");
  row.int32(enterCountGroupId, "enterCountGroupId");
  row.uint8(useWeaponCategoryNo, "useWeaponCategoryNo");
  row.int32(receptionFieldNo, "receptionFieldNo");
  row.int32(rankLimitMin, "rankLimitMin");
  row.skip(16);
  row.boolean(disableLostProtect, "disableLostProtect");
  row.boolean(disableGoddessItem, "disableGoddessItem");
  row.int32(enterItemNo, "enterItemNo");
  row.translatedLong(description, "description", 4);
  row.translated(categoryName2, "categoryName2", 3);
  row.boolean(isRewardExp, "isRewardExp");
  row.skip(5);
  row.boolean(canUseTacticalItem, "canUseTacticalItem");
  row.boolean(isRewardTP, "isRewardTP");
  row.skip(1);
  row.int32(isRewardAPTime, "isRewardAPTime");
  // Read as an int32 although the field is a bool: the read has to match the column in the table,
  // not the field.
  row.int32(canUseArcana, "canUseArcana");
  row.translated(categoryName, "categoryName", 2);
  row.int32(enterItemAmount, "enterItemAmount");
  row.translatedLong(description2, "description2", 5);
  row.int32(openAchieveID, "openAchieveID");
  row.skip(24);
  row.int32(needInspection, "needInspection");
  row.text(icon, "icon");
  row.int32(marketTier, "marketTier");
  row.skip(8);
  row.int32(recommendedInspection, "recommendedInspection");
  row.skip(4);
  // Rows before revision 32 end here, which leaves both season ids at 0.
  if (row.revision() < 32) return;
  row.int32(needEquipSeasonId, "needEquipSeasonId");
  row.int32(enableSeasonEquipId, "enableSeasonEquipId");
}

// A mode above the tier set in the constants passes at once, unless that tier is 0. Otherwise the
// highest normal tier whose needInspection the player meets is compared with this one. With a
// difference of 2 and tier 4 reached, tier 3 passes (4 - 3 = 1) and tier 2 does not (4 - 2 = 2). A
// tier above the reached one gives a negative number and passes too, so this check alone does not
// tell whether the player is strong enough to enter.
bool PvPvEBattleRoyalElement::IsDungeonTierWithinRange(int32_t playerInspection) const {
  int32_t openFrom = gr().constData.GetValue("PvPvEBattleRoyal_MatchingEnableTierMax", 0);
  if (openFrom != 0 && marketTier > openFrom) return true;
  // Stays 0 if the player meets the needs of no normal mode.
  int32_t reached = 0;
  for (auto* mode : gr().pvPvEBattleRoyalData.FindAll(Type::Normal)) {
    if (mode->needInspection <= playerInspection) reached = std::max(reached, mode->marketTier);
  }
  return reached - marketTier < gr().constData.GetValue("PvPvEBattleRoyal_MatchingEnableTierDiff", 2);
}

PvPvEBattleRoyalData::PvPvEBattleRoyalData() : DataParseImmediateDicAbstract("PvPvEBattleRoyal") {}

PvPvEBattleRoyalData::List PvPvEBattleRoyalData::FindAll(Type category) {
  // None is also the default of a mode's type, so without this line modes that have no type would
  // be returned.
  if (category == Type::None) return {};
  return FindAll([=](const PvPvEBattleRoyalElement& mode) { return mode.type == category; });
}

// Both ends of the rank range count: limits 10 and 20 accept 10 and 20. Modes of the obsolete
// normal type are taken whatever the rank. The list is a temporary, but it holds pointers to the
// table's elements, so the result outlives it.
const PvPvEBattleRoyalElement* PvPvEBattleRoyalData::FindInRank(Type category, int32_t currentRank) {
  bool anyRank = category == Type::Normal_Obsolete;
  return First(FindAll(category), [=](auto& mode) {
    return anyRank || (mode.rankLimitMin <= currentRank && currentRank <= mode.rankLimitMax);
  });
}

// Unlike FindInRank, this checks the rank for the obsolete normal type as well.
PvPvEBattleRoyalData::List PvPvEBattleRoyalData::FindAllInRank(Type category, int32_t currentRank) {
  return FindAll([=](const PvPvEBattleRoyalElement& mode) {
    return mode.type == category && mode.rankLimitMin <= currentRank && currentRank <= mode.rankLimitMax;
  });
}

const PvPvEBattleRoyalElement* PvPvEBattleRoyalData::FindInTier(int32_t tier) {
  // Only normal modes are searched, so a mode of another type with the same tier is not found.
  return First(FindAll(Type::Normal), [=](auto& mode) { return mode.marketTier == tier; });
}

const PvPvEBattleRoyalElement* PvPvEBattleRoyalData::FindByReceptionFieldNo(int32_t fieldNo) {
  // 0 is what a mode without a lobby holds; searching for it would return some unrelated mode.
  if (fieldNo == 0) return nullptr;
  return Find([=](const PvPvEBattleRoyalElement& mode) { return mode.receptionFieldNo == fieldNo; });
}

// 0 is a value like the others here and returns the modes whose weapon category is 0.
PvPvEBattleRoyalData::List PvPvEBattleRoyalData::FindAllByWeaponCategory(uint8_t weaponCategory) {
  return FindAll([=](const PvPvEBattleRoyalElement& mode) { return mode.useWeaponCategoryNo == weaponCategory; });
}

void PvPvEBattleRoyalFieldElement::Columns(TableRow& row) {
  row.int32(battleRoyalId, "battleRoyalId");
  row.int32(floorNo, "floorNo");
  row.int32(fieldNo, "fieldNo");
  row.int32(extMobNo, "extMobNo");
  row.int32(startSafeCircleRadius, "startSafeCircleRadius");
  // The five waves stand one after another, each with its portals before its radius. WaveInfo
  // declares them the other way round, so the reads must not be sorted to match it.
  for (WaveInfo& wave : waveInfos) {
    row.int32(wave.startSec, "waveInfos");
    row.int32(wave.endSec, "waveInfos");
    row.int32(wave.portalNumBlue, "waveInfos");
    row.int32(wave.portalNumRed, "waveInfos");
    row.int32(wave.safeCircleEndRadius, "waveInfos");
  }
  row.skip(20);
  row.int32(remainPlayerCountHideTime, "remainPlayerCountHideTime");
  row.skip(36);
  row.int32(clearConditionMobKill, "clearConditionMobKill");
  row.int32(clearConditionBoxOpen, "clearConditionBoxOpen");
  row.skip(12);
  row.int32(clearConditionElapseTime, "clearConditionElapseTime");
  row.int32(remainPlayerCountHideNum, "remainPlayerCountHideNum");
}

PvPvEBattleRoyalFieldData::PvPvEBattleRoyalFieldData() : DataParseImmediateListAbstract("PvPvEBattleRoyalField") {}

const PvPvEBattleRoyalFieldElement* PvPvEBattleRoyalFieldData::Find(int32_t battleRoyalId, int32_t fieldNo) {
  // Goes by fieldNo, not by floorNo, among the floors of this mode alone.
  return First(FindAll(battleRoyalId), [=](auto& floor) { return floor.fieldNo == fieldNo; });
}

void PvPvEBattleRoyalFieldAreaElement::Columns(TableRow& row) {
  row.int32(fieldNo, "fieldNo");
  row.int32(areaNo, "areaNo");
  row.int32(areaBuffNo, "areaBuffNo");
  row.int32(areaStartTimeSec, "areaStartTimeSec");
  row.int32(areaEndTimeSec, "areaEndTimeSec");
  row.int32(areaAppearWeight, "areaAppearWeight");
  row.float32(minPointX, "minPointX");
  row.float32(minPointZ, "minPointZ");
  row.float32(maxPointX, "maxPointX");
  row.float32(maxPointZ, "maxPointZ");
  row.longText(buffScript, "buffScript");
}

PvPvEBattleRoyalFieldAreaData::PvPvEBattleRoyalFieldAreaData()
    : DataParseAllListAbstract("PvPvEBattleRoyalFieldArea") {}

void PvPvEBattleRoyalEnterCountGroupElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(maxCount, "maxCount");
  row.skip(4);
  row.int32(maxRecoverCount, "maxRecoverCount");
  row.int32(costGem, "costGem");
}

PvPvEBattleRoyalEnterCountGroupData::PvPvEBattleRoyalEnterCountGroupData()
    : DataParseImmediateDicAbstract("PvPvEBattleRoyalEnterCountGroup") {}

void PvPvEBattleRoyalItemBoostElement::Columns(TableRow& row) {
  row.int32(dungeonID, "dungeonID");
  row.int32(itemNo, "itemNo");
  row.int32(limitNum, "limitNum");
}

PvPvEBattleRoyalItemBoostData::PvPvEBattleRoyalItemBoostData()
    : DataParseAllListAbstract("PvPvEBattleRoyalItemBoost") {}

void PvPvEBattleRoyalDLevelElement::Columns(TableRow& row) {
  row.int32(levelTableId, "levelTableId");
  row.int32(level, "level");
  row.int64(exp, "exp");
}

PvPvEBattleRoyalDLevelData::PvPvEBattleRoyalDLevelData() : DataParseImmediateDicAbstract("PvPvEBattleRoyalDLevel") {}

// The table holds totals, so the level before is subtracted: with 100 at level 2 and 250 at level
// 3, level 3 costs 150. Level 1 has nothing before it and costs its own total. A level that is not
// in the table costs 0.
int64_t PvPvEBattleRoyalDLevelData::CurrentLvNeedExp(int32_t levelTableId, int32_t lv) {
  auto* level = Find(levelTableId, lv);
  if (!level) return 0;
  return level->exp - (lv > 1 ? FieldOf(Find(levelTableId, lv - 1), &PvPvEBattleRoyalDLevelElement::exp) : 0);
}
