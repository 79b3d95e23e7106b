/*
 * Declares the rows and tables that describe fields: the maps themselves, the entrances where
 * characters arrive, special points, status bounds and fixed cameras. Each row type takes its
 * values from a TableRow in Columns, and a table class of its own hands the rows out. The tables
 * are tied together only by the field number, so a map and its entrances or camera are looked up
 * separately. Some yes-or-no questions are answered simply by whether a field has a row.
 */
#pragma once
#include "data/DataAbstract.h"
#include "types/FieldVsRule.h"

namespace FieldVsRuleExtensions {
bool IsGvG(FieldVsRule rule);
bool IsFreeForAll(FieldVsRule rule);
bool IsSubjugation(FieldVsRule rule);
bool IsRankingRule(FieldVsRule rule);
bool IsKillCountMatch(FieldVsRule rule);
/// Effects of fights between players are needed there.
bool IsPreLoadPvPEffect(FieldVsRule rule);
}  // namespace FieldVsRuleExtensions

// Only some values are written out, and the rest count on from them: Quest is 9, so OfficialPvP is
// 10, WorldBoss 11 and Technical 12; UserRaid is 14, so TotalPointRanking is 16. The values 8 and
// 13 have no name. A name inserted in the middle would shift the unnumbered ones after it.
enum class FieldType : int32_t {
  Mob,
  Lobby,
  MyRoom,
  Random,
  Labyrinth,
  Tutorial,
  Hunt,
  Evolution,
  Quest = 9,
  OfficialPvP,
  WorldBoss,
  Technical,
  UserRaid = 14,
  Defense,
  TotalPointRanking
};

/// A map of the world.
struct FieldElement {
  int32_t field_no = 0;
  std::string field_jname;
  std::string landscape;
  std::vector<std::string> bgmNames;
  std::string ambientSound;
  FieldVsRule field_rule = FieldVsRule::Invalid;
  FieldType field_type = FieldType::Mob;
  int32_t capacity = 0, mobCapacity = 0;
  int32_t mobDrawNMax = 0;  ///< so many monsters are drawn at once
  std::string hightMap;
  std::string add_attr;
  bool is_dual_floor = false;
  bool is_hide_minimap = false, ignore_expand_minimap = false;
  bool is_death_Penalty = false;
  bool heal_item_use = false;
  bool disp_bar_info = false;
  bool isSoloOnly = false;
  bool isManualRevive = false;
  int32_t reviveWaitTime = 0;
  int32_t reviveItemMo = 0;
  std::vector<Color> fogColors;
  std::vector<std::string> fixedObjects;
  void Columns(TableRow& row);

  // Manual revival needs both the flag and a non-zero reviveItemMo. With isManualRevive set and
  // reviveItemMo 0 the field still revives automatically; with reviveItemMo 5 it doesn't.
  bool isAutoRevive() const { return !isManualRevive || reviveItemMo == 0; }
  // Only Lobby counts; a field of type MyRoom gives false.
  bool isHomeOrLobby() const { return field_type == FieldType::Lobby; }
  bool is_random_dungeon() const { return field_type == FieldType::Random || field_type == FieldType::Labyrinth; }
  bool is_non_rule_map() const;
  /// Another one each time; empty when there is none.
  std::string bgmName_Randomized() const;
};

class FieldData : public DataParseRecordDicAbstract<int32_t, FieldElement> {
 public:
  FieldData();
};

/// Where characters arrive.
struct FieldEntranceElement {
  // Counts from 0 up to ReturnFromTutorial at 9, goes on at 11 and jumps to 99 at the end. Values
  // have to stay within 255 to fit the uint8_t, which is also the type of field_entrance_no.
  enum class EntranceNo : uint8_t {
    FirstLogin,
    ReturnFromMainTower,
    ReturnFromMission,
    ReturnFromRandomDungeon,
    DeathReturn,
    ReturnFromPvP,
    ReturnFromSpecialDefeat,
    ReturnFromEventSpecialDefeat,
    ReturnFromGMEventMap,
    ReturnFromTutorial,
    MoveFromEntranceLeft = 11,
    MoveFromEntranceRight,
    ReturnFromTowerAttack,
    ReturnFromTechnicalBattle,
    ReturnFromEventMap,
    ReturnFromTagOrReincarnationMap,
    ReturnFromGuildRoom,
    ReturnFromMyRoom,
    ReturnFromDefense,
    ReturnFromTotalPointRanking = 99
  };
  int32_t field_no = 0;
  // A plain number, so comparing it with an EntranceNo takes a cast, and it can hold numbers the
  // enum has no name for.
  uint8_t field_entrance_no = 0;
  float position_x = 0, position_y = 0, position_z = 0;
  float angle = 0;
  void Columns(TableRow& row);
};

class FieldEntranceData : public DataParseRecordListAbstract<int32_t, FieldEntranceElement> {
 public:
  FieldEntranceData();
  // A field can have several entrances, so it takes both numbers to pick one. This overload hides
  // the base class's Find by field number alone.
  const FieldEntranceElement* Find(int32_t in_field_no, int32_t in_entrance_no);
  // Names the base class because the two-argument Find above hides the inherited one. The result
  // is a reference to a list, not a copy.
  const List& FindMapNoList(int32_t fieldNo) { return DataParseRecordListAbstract::Find(fieldNo); }
};

/// A point of a field with a meaning of its own.
struct FieldSpecialElement {
  // Names only two of the possible values. The type member and Find take a plain int32_t, so
  // points of other types can be stored and searched for as well.
  enum class FieldSpecialType : int32_t { FIELDSPECIAL_BOSSROOM_POS_FROM = 8, CHALLE_DUN_REWARD_BOX_CENTER_POS = 13 };
  int32_t type = 0;
  std::string type_name;
  int32_t fieldId = 0;
  uint8_t entransId = 0;
  std::string hightMapPath;
  Vector3 pos;
  // Points are grouped by field, so several rows can share a key; the type is needed as well to
  // tell them apart.
  int32_t KeyGet() const { return fieldId; }
  void Columns(TableRow& row);
};

class FieldSpecialData : public DataParseImmediateListAbstract<int32_t, FieldSpecialElement> {
 public:
  FieldSpecialData();
  using DataParseImmediateListAbstract::Find;
  // Without the using-declaration above, this overload and the next would hide the ones inherited
  // from the base.
  const FieldSpecialElement* Find(int32_t fieldspecial_type, int32_t field_no);
  const FieldSpecialElement* Find(std::string_view heightMapName);
  /// The lobby that is home to those who have no other.
  const FieldSpecialElement& SystemFieldLoby() const { return systemLobby; }

 private:
  // Const because the base declares it so; a row that replaces systemLobby while it is being read
  // can do that only because the member is mutable.
  void ReadColumns(FieldSpecialElement& element, TableRow& row) const override;
  // Sets the field number alone and leaves the other members at their defaults, so
  // SystemFieldLoby() has a field to offer even before a row is read.
  mutable FieldSpecialElement systemLobby{.fieldId = 10002};  // until the file names another
};

/// The bounds of a character's statuses on a field, and what doesn't count there.
struct FieldStatusElement {
  int32_t field_id = 0;
  int32_t adjust_min_hp = 0, adjust_max_hp = 0;
  int32_t adjust_min_sp = 0, adjust_max_sp = 0;
  int32_t adjust_min_minatk = 0, adjust_max_minatk = 0;
  int32_t adjust_min_maxatk = 0, adjust_max_maxatk = 0;
  int32_t adjust_min_minmatk = 0, adjust_max_minmatk = 0;
  int32_t adjust_min_maxmatk = 0, adjust_max_maxmatk = 0;
  float adjust_magni_muldef = 0;
  int32_t adjust_max_muldef = 0;
  float adjust_magni_mulmdef = 0;
  int32_t adjust_max_mulmdef = 0;
  int32_t adjust_min_adddef = 0, adjust_max_adddef = 0;
  int32_t adjust_min_addmdef = 0, adjust_max_addmdef = 0;
  int32_t adjust_min_critical = 0, adjust_max_critical = 0;
  // These flags switch things off, apart from addingEventStatus, so an element left at its
  // defaults disables nothing.
  bool addingEventStatus = false, crystalCaseDisabled = false, elementCaseDisabled = false;
  bool soulgemDisabled = false;
  int32_t adjust_min_out_brackets_def = 0, adjust_max_out_brackets_def = 0;
  int32_t adjust_min_out_brackets_mdef = 0, adjust_max_out_brackets_mdef = 0;
  bool resistCaseDisabled = false, pyroxeneDisabled = false;
  float field_gravity = 0;
  void Columns(TableRow& row);

  bool hasAdjustStatus() const;
};

class FieldStatusData : public DataParseRecordDicAbstract<int32_t, FieldStatusElement> {
 public:
  FieldStatusData();
  // The pointer from Find becomes the answer: having a row is enough, whatever bounds it holds.
  bool IsAdjustStatusField(int32_t field_id) { return Find(field_id); }
};

struct FixedCameraSettingsElement {
  int32_t mapId = 0;
  float distance = 0, distanceMin = 0, distanceMax = 0;
  float defaultAngle = 0, angleMin = 0, angleMax = 0;
  float playerRunSpeed = 0;
  void Columns(TableRow& row);
};

/// Fields where the camera doesn't turn with the player.
class FixedCameraSettingsData : public DataParseRecordDicAbstract<int32_t, FixedCameraSettingsElement> {
 public:
  FixedCameraSettingsData();
  // A field has a fixed camera exactly when it has a row here; no flag in the row is looked at.
  bool IsFixedCameraMap(int32_t fieldNumber) { return Find(fieldNumber); }
  float GetPlayerRunSpeed(int32_t fieldNumber);
};
