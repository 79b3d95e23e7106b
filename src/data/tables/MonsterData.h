/*
 * Declares monsters, their placement on fields, status, drops and races, and the NPCs, together
 * with the tables that hold them. MonsterElement holds what belongs to a monster wherever it
 * appears; FieldMonsterElement and the status it names by number add what applies on one field.
 * Tables with a key look up by it, and some overloads narrow the result by a second number.
 * NPCData has no key and searches by condition.
 */
#pragma once
#include "data/DataAbstract.h"

// A declaration is enough, as only a pointer to it is handed out here.
struct AvatarsElement;

/// A volume of a monster that can be hit.
struct DamageArea {
  float damage_radius = 0;
  std::string bone_name;
  float position_x = 0, position_y = 0, position_z = 0;
};

struct MonsterElement {
  enum class IconType : uint8_t { NONE, BOSS, END_BOSS };
  // The numbers are no ranking: Elite is 3 and RaidBoss 2.
  enum class HpBarType : uint8_t { Normal, SuperElite, RaidBoss, Elite, Leader };
  // Rows store these as numbers, so the order is part of the data: a new value belongs at the end,
  // or the later ones would shift.
  enum class ActionType : uint8_t {
    None,
    ActiveFix,
    ActiveMove,
    NonactiveFix,
    NonactiveMove,
    Object,
    ActiveRouteMove,
    NonactiveRouteMove
  };

  int32_t monster_no = 0;
  std::string monster_jname;
  std::string msh_name;  ///< the model
  float model_scale = 0;
  float tall = 2;
  IconType iconType = IconType::NONE;
  std::string iconPath_Unopened, iconPath_Opened;  ///< on the minimap
  std::string overheadIconPath;
  bool alwaysMinimapDisp = false;
  ActionType monsteraction_no = ActionType::None;
  float status_mspd = 0;
  // Not negative once Columns has run.
  int8_t atk_element_no = 0;
  std::string ai_skill_set_id;
  bool not_slip_through_by_skill = false;
  int32_t aura_id = 0;  ///< the item whose model surrounds it
  std::array<DamageArea, 6> damage_area;
  HpBarType hp_bar_type = HpBarType::Normal;
  // Empty is distinct from any real colour, black included.
  std::optional<Color32> model_base_color;
  uint8_t model_mask_color_count = 0;
  std::optional<Color32> model_mask_color_r, model_mask_color_g, model_mask_color_b, model_mask_color_a;
  std::optional<Color32> model_effect_tint_color, model_effect_element_color;
  bool enableSilhouette = false;
  float damageSpriteScale = 1;
  std::string shadowEffectId, spawnEffectId, systemKillEffectId;
  float shadowEffectScale = 1, spawnEffectScale = 0, systemKillEffectScale = 0;
  bool dispWarpEffect = false;
  std::string ingameEventBuffEffectId;
  void Columns(TableRow& row);

  // One of three is enough: the flag, or an image path for either state. The flag asks for an icon
  // even if both paths are empty.
  bool isCreateMinimapIcon() const {
    return alwaysMinimapDisp || !iconPath_Opened.empty() || !iconPath_Unopened.empty();
  }
};

class MonsterData : public DataParseRecordDicAbstract<int32_t, MonsterElement> {
 public:
  MonsterData();
};

/// Where monsters appear on a field, and what they leave.
struct FieldMonsterElement {
  int32_t field_no = 0;
  int32_t monster_no = 0;
  // Names a record of FieldMonsterStatusData, which gives the level and the action on this field.
  int32_t mobstatus_no = 0;
  Vector3 respawn_begin, respawn_end;  ///< the corners of a box
  int32_t group_no = 0;
  float weight = 0;
  int32_t spawnCount = 0;
  int32_t dropTableId1 = 0, dropTableId2 = 0;
  int32_t popGroupNo = 0;  ///< the wave, where they come in waves
  int32_t arcanaChooseCount = 0;
  void Columns(TableRow& row);
};

class FieldMonsterData : public DataParseRecordListAbstract<int32_t, FieldMonsterElement> {
 public:
  FieldMonsterData();
  using DataParseRecordListAbstract::Find;
  const FieldMonsterElement* Find(int32_t field_no, int32_t mobNo);
  // Lists every placement, so a monster may occur repeatedly; GetMobNoListInField names each only
  // once.
  const List& GetMobsInField(int32_t field_no) { return Find(field_no); }
  std::vector<int32_t> GetMobNoListInField(int32_t field_no);
  std::vector<int32_t> GetFieldListInMobNo(int32_t mobNo);
};

struct FieldMonsterStatusElement {
  int32_t mobstatus_no = 0;
  // Goes before the monster's own action in GetActionType.
  MonsterElement::ActionType monsteraction_no = MonsterElement::ActionType::None;
  int16_t lv = 0;
  int32_t attackType = 0;
  void Columns(TableRow& row);
};

class FieldMonsterStatusData : public DataParseRecordDicAbstract<int32_t, FieldMonsterStatusElement> {
 public:
  using ActionType = MonsterElement::ActionType;

  FieldMonsterStatusData();
  using DataParseRecordDicAbstract::Find;
  const FieldMonsterStatusElement* Find(const MonsterElement* mobElement, int32_t fieldNoForMob);
  /// As on the first of the fields that knows the monster, else as usual.
  ActionType GetActionType(const MonsterElement* mobElement, std::span<const int32_t> fieldsNoForMob);
  // Wraps the one field in a span. It points to the parameter, which outlives the call it is
  // passed to.
  ActionType GetActionType(const MonsterElement* mobElement, int32_t fieldNoForMob) {
    return GetActionType(mobElement, std::span(&fieldNoForMob, 1));
  }
};

struct MonsterDropTableElement {
  int32_t id = 0;
  int32_t itemNo = 0;
  int32_t itemCount = 0;
  void Columns(TableRow& row);
};

class MonsterDropTableData : public DataParseRecordListAbstract<int32_t, MonsterDropTableElement> {
 public:
  MonsterDropTableData();
  /// The key that a monster leaves on a field, or 0.
  int32_t GetDropKeyItem(int32_t fieldNo, int32_t monsterNo);
};

struct MonsterRaceElement {
  uint8_t id = 0;
  std::string name;
  bool display_mobbook = false;
  uint8_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

// The key is one byte, so ids go up to 255.
class MonsterRaceData : public DataParseAllDicAbstract<uint8_t, MonsterRaceElement> {
 public:
  MonsterRaceData();
  List GetDisplayMobBookElements();
};

// Starts at 1, so Object is 2 and 0 has no name.
enum class NPCObjectType : uint8_t { Human = 1, Object };

struct NPCElement {
  int32_t npcNo = 0;
  std::string name;
  uint8_t menuType = 0;  ///< what it opens; 0: nothing
  std::string menuParam;
  std::string message1;
  int32_t fieldNo = 0;
  Vector3 position;
  float directionY = 0;
  float tall = 0;
  NPCObjectType objType = NPCObjectType::Human;
  std::string modelPath;
  int32_t avatarId = 0;  ///< looks like a player's character
  std::string tap_start_motion_name, event_end_motion_name;
  std::string resident_effect_id;
  std::string iconName;
  Vector2 iconAdjust;
  std::string permitLangCSV;
  // UnlimitStartDate as the end means no end.
  DateTime dispStartDate = DataAbstract<>::UnlimitStartDate, dispEndDate = DataAbstract<>::UnlimitStartDate;
  void Columns(TableRow& row);

  bool isPermitLocale() const;
  bool is_custom_npc() const { return avatarId > 0; }
  const AvatarsElement* custom_element() const;
  // A message alone counts, even with menuType 0.
  bool isAnyFunction() const { return menuType != 0 || !message1.empty(); }
  bool CheckDispTime(DateTime time) const;
};

class NPCData : public DataAbstract<NPCElement> {
 public:
  NPCData();
  using DataAbstract::Find;
  using DataAbstract::FindAll;
  const NPCElement* Find(int32_t npcNo);
  List FindAll(int32_t fieldNo);
};
