/*
 * Declares the rows of the battle royale's tables and the classes that hold and search them.
 * KeyGet decides how a table is grouped: modes, entry groups and dungeon levels have one row for a
 * key, while floors, areas and boosts share a key among several rows and are found as lists. A
 * mode is the centre: floors carry its id, and it carries the ids of its entry group and its level
 * table. Lookups return pointers to rows or lists of them, so callers do not own what they get.
 */
#pragma once
#include "data/DataAbstract.h"

/// A mode of the battle royale.
struct PvPvEBattleRoyalElement {
  // Columns fills this straight from a number in the table, so the order of the names must stay as
  // it is.
  enum class Type : int32_t { None, Normal, Normal_Obsolete, Solo_Weapon, Solo_Gold, Tutorial };
  int32_t id = 0;
  Type type = Type::None;
  std::string name, categoryName, categoryName2, description, description2;
  std::string icon;

  int32_t receptionFieldNo = 0;  ///< the lobby where players enter
  // Both limits belong to the range.
  int32_t rankLimitMin = 0, rankLimitMax = 0;
  int32_t startPlayerNumMin = 0, startPlayerNumMax = 0;
  int32_t enterCountGroupId = 0;
  int32_t enterItemNo = 0, enterItemAmount = 0;
  uint8_t useWeaponCategoryNo = 0;
  int32_t needInspection = 0, recommendedInspection = 0;
  int32_t openAchieveID = 0;
  // Compared among normal modes to decide which tiers a player may pick.
  int32_t marketTier = 0;
  // Both stay 0 in tables before revision 32.
  int32_t needEquipSeasonId = 0, enableSeasonEquipId = 0;

  int32_t playTimeSec = 0, waitTimeSec = 0;
  int32_t levelTableId = 0;
  bool isRewardAP = false, isRewardExp = false, isRewardTP = false;
  int32_t isRewardAPTime = 0;
  int32_t successAP = 0;
  float timeAPPerSec = 0;
  int32_t playerKillAP = 0, mobKillAP = 0, treasureBoxAP = 0;
  int32_t successExp = 0, TimeExpToFailPerMin = 0, playerKillExp = 0, treasureBoxExp = 0;
  bool isSoloDungeon = false;
  bool disableLostProtect = false, disableGoddessItem = false;
  bool canUseTacticalItem = false, canUseArcana = false;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  /// Whether players of this power may pick the mode's tier.
  bool IsDungeonTierWithinRange(int32_t playerInspection) const;
};

class PvPvEBattleRoyalData : public DataParseImmediateDicAbstract<int32_t, PvPvEBattleRoyalElement> {
 public:
  using Type = PvPvEBattleRoyalElement::Type;

  PvPvEBattleRoyalData();
  using DataParseImmediateDicAbstract::FindAll;
  // The using line above keeps the inherited FindAll visible, which takes a condition; this
  // overload calls it, and would hide it otherwise.
  List FindAll(Type category);
  // Null if no mode of the type takes this rank.
  const PvPvEBattleRoyalElement* FindInRank(Type category, int32_t currentRank);
  List FindAllInRank(Type category, int32_t currentRank);
  // Looks at modes of type Normal alone.
  const PvPvEBattleRoyalElement* FindInTier(int32_t tier);
  // Null for field 0.
  const PvPvEBattleRoyalElement* FindByReceptionFieldNo(int32_t fieldNo);
  List FindAllByWeaponCategory(uint8_t weaponCategory);
};

/// A floor of a mode.
struct PvPvEBattleRoyalFieldElement {
  struct WaveInfo {
    // Seconds, like the times of the mode.
    int32_t startSec = 0, endSec = 0;
    int32_t safeCircleEndRadius = 0;
    int32_t portalNumBlue = 0, portalNumRed = 0;
  };
  int32_t battleRoyalId = 0;
  int32_t floorNo = 0;
  // Together with battleRoyalId this finds a floor; floorNo plays no part in the lookup.
  int32_t fieldNo = 0;
  int32_t extMobNo = 0;
  int32_t startSafeCircleRadius = 0;
  std::array<WaveInfo, 5> waveInfos;
  int32_t remainPlayerCountHideTime = 0, remainPlayerCountHideNum = 0;
  int32_t clearConditionMobKill = 0, clearConditionBoxOpen = 0, clearConditionElapseTime = 0;
  // The floors of one mode share this key, which is why the table keeps lists.
  int32_t KeyGet() const { return battleRoyalId; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalFieldData : public DataParseImmediateListAbstract<int32_t, PvPvEBattleRoyalFieldElement> {
 public:
  PvPvEBattleRoyalFieldData();
  using DataParseImmediateListAbstract::FindAll;
  // Returns the table's own list by reference, without a copy. The base is named because the Find
  // below hides the inherited one.
  const List& FindAll(int32_t battleRoyalId) { return DataParseImmediateListAbstract::Find(battleRoyalId); }
  const PvPvEBattleRoyalFieldElement* Find(int32_t battleRoyalId, int32_t fieldNo);
};

/// A part of a field that strengthens those who stand there.
struct PvPvEBattleRoyalFieldAreaElement {
  int32_t fieldNo = 0;
  int32_t areaNo = 0, areaBuffNo = 0;
  int32_t areaStartTimeSec = 0, areaEndTimeSec = 0;
  int32_t areaAppearWeight = 0;
  // Two opposite corners on the ground; the height does not matter, as there is no y.
  float minPointX = 0, minPointZ = 0, maxPointX = 0, maxPointZ = 0;
  std::string buffScript;
  // One field may have several areas, so areaNo is needed to tell them apart.
  int32_t KeyGet() const { return fieldNo; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalFieldAreaData : public DataParseAllListAbstract<int32_t, PvPvEBattleRoyalFieldAreaElement> {
 public:
  PvPvEBattleRoyalFieldAreaData();
};

/// How often modes may be entered, and what more entries cost.
struct PvPvEBattleRoyalEnterCountGroupElement {
  int32_t id = 0;
  int32_t maxCount = 0;
  int32_t maxRecoverCount = 0;
  int32_t costGem = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalEnterCountGroupData
    : public DataParseImmediateDicAbstract<int32_t, PvPvEBattleRoyalEnterCountGroupElement> {
 public:
  PvPvEBattleRoyalEnterCountGroupData();
};

struct PvPvEBattleRoyalItemBoostElement {
  int32_t dungeonID = 0;
  int32_t itemNo = 0;
  int32_t limitNum = 0;
  // A dungeon has one row for each boosted item.
  int32_t KeyGet() const { return dungeonID; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalItemBoostData : public DataParseAllListAbstract<int32_t, PvPvEBattleRoyalItemBoostElement> {
 public:
  PvPvEBattleRoyalItemBoostData();
  // One row for the dungeon is enough, whatever its item and limit are.
  bool IsEnableItemBoostDungeon(int32_t dungeonID) { return !Find(dungeonID).empty(); }
};

struct PvPvEBattleRoyalDLevelElement {
  int32_t levelTableId = 0;
  int32_t level = 0;
  int64_t exp = 0;  ///< from the start
  // Levels start anew in each level table, so the key needs both numbers; the level alone would
  // mix the tables up.
  int64_t KeyGet() const { return PackedKey(levelTableId, level); }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalDLevelData : public DataParseImmediateDicAbstract<int64_t, PvPvEBattleRoyalDLevelElement> {
 public:
  PvPvEBattleRoyalDLevelData();
  // Hides the inherited Find, so callers give the two numbers and need not know how the key is
  // packed.
  const PvPvEBattleRoyalDLevelElement* Find(int32_t levelTableId, int32_t level) {
    return DataParseImmediateDicAbstract::Find(PackedKey(levelTableId, level));
  }
  /// What this level costs alone.
  int64_t CurrentLvNeedExp(int32_t levelTableId, int32_t lv);
};
