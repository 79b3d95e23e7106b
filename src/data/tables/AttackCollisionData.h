/*
 * Holds the records of the combat tables: hit volumes, their placement in groups, effects, buff
 * icons, buff effects and the events of summoned monsters. A group element places a volume and
 * names it by `hit_area_no`; the collision element with that number gives its shape, targets,
 * damage and timing. Each table class joins an element type to a base that decides how rows are
 * kept, as one element per key or as a list per key. Elements fill themselves through `Columns`,
 * and those with a `KeyGet` name their own key.
 */
#pragma once
#include "data/DataAbstract.h"

/// A volume in which a skill hits.
struct AttackCollisionElement {
  // Counts from 1, so the 0 that `shape_type` starts with names no shape.
  enum : uint8_t { SHAPE_TYPE_SPHERE = 1, SHAPE_TYPE_CYLINDER, SHAPE_TYPE_CONE, SHAPE_TYPE_CYLINDER_2 };
  // Bits that tell whom it hits, and their sums.
  enum : int16_t {
    // The masks are the single bits 1, 2, 4, 8 and 16, to be tested with `&`; the names without
    // MASK are whole values for `hit_target`. `HIT_TARGET_SELF_ENEMY` is 5, which is 4 + 1, and
    // `HIT_TARGET_SELF_PT` is 12, which is 4 + 8. A comparison of such a sum with one mask by `==`
    // would fail.
    HIT_TARGET_MASK_ENEMY = 1,
    HIT_TARGET_MASK_FRIEND,
    HIT_TARGET_MASK_SELF = 4,
    HIT_TARGET_MASK_PT = 8,
    HIT_TARGET_MASK_ExFRIEND = 16,
    HIT_TARGET_ENEMY = 1,
    HIT_TARGET_FRIEND,
    HIT_TARGET_FRIEND_ENEMY,
    HIT_TARGET_SELF,
    HIT_TARGET_SELF_ENEMY,
    HIT_TARGET_SELF_FRIEND,
    HIT_TARGET_PT = 8,
    HIT_TARGET_SELF_PT = 12,
    HIT_TARGET_ExFRIEND = 16,
    HIT_TARGET_SELF_ExFRIEND = 20,
    // The 15 bits below the sign of an `int16_t`, so each mask matches, as would a further bit
    // that has no name here.
    HIT_TARGET_ALL = 32767
  };
  enum : uint8_t { OCCUR_TYPE_NORMAL = 1, OCCUR_TYPE_BALL, OCCUR_TYPE_LAND };
  enum : uint8_t { HIT_TARGET_VANISH = 1, HIT_TARGET_NO_VANISH };
  enum : uint8_t {
    // The numbers follow from the position, so a new kind belongs at the end. One put in the
    // middle would renumber all that come after it.
    DAMAGE_SPECIAL_TYPE_DAMAGE,
    DAMAGE_SPECIAL_TYPE_PROVOKE,
    DAMAGE_SPECIAL_TYPE_INSANE,
    DAMAGE_SPECIAL_TYPE_DEFENSE,
    DAMAGE_SPECIAL_TYPE_STUN,
    DAMAGE_SPECIAL_TYPE_TEMPTATION,
    DAMAGE_SPECIAL_TYPE_DESTRUCTION,
    DAMAGE_SPECIAL_TYPE_SILENCE,
    DAMAGE_SPECIAL_TYPE_RECOVERY_BAD_STATUS,
    DAMAGE_SPECIAL_TYPE_HP_HEAL,
    DAMAGE_SPECIAL_TYPE_DIVINE_PROTECTION,
    DAMAGE_SPECIAL_TYPE_BLESSING,
    DAMAGE_SPECIAL_TYPE_CANCEL_BUFF,
    DAMAGE_SPECIAL_TYPE_HIDE
  };
  /// An element's stronger grades follow in steps of 10, up to `DAMAGE_ELEMENT_FIRE + 40`.
  enum : int8_t {
    DAMAGE_ELEMENT_NORMAL,
    // Fire is 1, so its grades are 1, 11, 21, 31 and 41. The stronger ones have no names here and
    // a comparison with the plain element misses them; the last digit tells the element.
    DAMAGE_ELEMENT_FIRE,
    DAMAGE_ELEMENT_WATER,
    DAMAGE_ELEMENT_WIND,
    DAMAGE_ELEMENT_EARTH,
    DAMAGE_ELEMENT_LIGHT,
    DAMAGE_ELEMENT_DARK
  };
  enum : uint8_t { DAMAGE_MAIN_TYPE_DAMAGE = 1, DAMAGE_MAIN_TYPE_BUFF, DAMAGE_MAIN_TYPE_DEBUFF };
  enum : uint8_t { DAMAGE_CHARACTERISTIC_PHYSICAL = 1, DAMAGE_CHARACTERISTIC_MAGIC };
  enum class CameraShakeSize : uint8_t { None, Small, Medium, Large };
  enum class ClientProcessing : int32_t { None, PortalArrow };

  int64_t hit_area_no = 0;
  std::string display_effect_id_ally, display_effect_id_enemy;
  float display_effect_start_time = 0, display_effect_exist_time = 0;
  // A factor, so it starts at 1 and not at 0 like the times around it.
  float effectScale = 1;
  std::string display_sound_id;
  float display_sound_start_time = 0;
  // The hit test has its own start and duration, apart from those of the picture and the sound.
  // Moving one of them leaves the others where they are.
  float judgement_start_time = 0, judgement_exist_time = 0;
  uint8_t shape_type = 0;
  float shape_radius = 0, shape_length = 0;
  float shape_vertical_angle = 0, shape_horizontal_angle = 0, shape_center_angle = 0;
  // A sum of the `HIT_TARGET_MASK_` bits; 0 matches none of them.
  int16_t hit_target = 0;
  uint8_t occur_type = 0;
  bool hit_target_vanish = false;  ///< ends with its first hit
  uint8_t multistage_damage_count = 0;
  float multistage_damage_interval = 0;
  float periphery_damage_coefficient = 0;
  uint8_t damage_special_type = 0;
  int8_t damage_element = 0;
  float damage_player_coefficient = 0, damage_monster_coefficient = 0;
  std::string damage_effect_id;
  float damage_effect_start_time = 0, damage_effect_exist_time = 0;
  std::string damage_sound_id;
  float damage_sound_start_time = 0;
  uint8_t hit_attribute_type = 0;  ///< as in `WeaponCategoryElement::HitType`
  bool invalid_hit_on_dodge = false;
  bool dead_end_effect = false;
  uint8_t ranteType = 0;
  float knockbackDistance = 0;
  CameraShakeSize attackShakeSize = CameraShakeSize::None, damageShakeSize = CameraShakeSize::None;
  bool enableArcana = false, affectDefaultAttackLv = false;
  ClientProcessing clientProcessing = ClientProcessing::None;
  void Columns(TableRow& row);

  // The kinds exclude each other, so this is an equality test and not a bit test.
  // `DAMAGE_SPECIAL_TYPE_DAMAGE` is 0, the field's initial value, so an element that was never
  // filled also counts as a damage skill.
  bool isDamageSkill() const { return damage_special_type == DAMAGE_SPECIAL_TYPE_DAMAGE; }
  bool isHealSkill() const { return damage_special_type == DAMAGE_SPECIAL_TYPE_HP_HEAL; }
  // The vertical angle becomes x and the horizontal one y, while z stays 0. `shape_center_angle`
  // is not part of the result and has to be read on its own.
  Vector3 getAngle() const { return {shape_vertical_angle, shape_horizontal_angle, 0}; }
};

class AttackCollisionData : public DataParseRecordDicAbstract<int64_t, AttackCollisionElement> {
 public:
  AttackCollisionData();
};

/// One of the volumes that a skill makes, and where.
struct AttackCollisionGroupElement {
  enum : uint8_t {
    // Counts from 1 up to 5 for the field; the initial 0 of `base_position` stands for none of
    // these.
    BASE_POSITION_OWN = 1,
    BASE_POSITION_TARGET,
    BASE_POSITION_OWN_CREATEPOS,
    BASE_POSITION_TARGET_CREATEPOS,
    BASE_POSITION_FIELD
  };
  enum : uint8_t { POSITION_TYPE_COORDINATES = 1, POSITION_TYPE_VECTOR_LENGTH };
  enum : uint8_t { DIRECTION_TYPE_SPECIFIED = 1, DIRECTION_TYPE_TARGET, DIRECTION_TYPE_CAMERA };
  enum : uint8_t {
    MOVEMENT_TYPE_STOP = 1,
    MOVEMENT_TYPE_STRAIGHT,
    MOVEMENT_TYPE_TARGET_HOMING,
    MOVEMENT_TYPE_OWN_HOMING,
    MOVEMENT_TYPE_BONE_HOMING
  };
  enum : uint8_t { HIT_STOP_ON = 1 };

  int64_t hit_group_no = 0;
  int64_t hit_area_no = 0;
  float hit_start_time = 0;
  uint8_t base_position = 0;
  uint8_t position_type = 0;
  // `position_type` names two ways to take these numbers, as coordinates or as a vector with a
  // length, so they mean little without it.
  float position_x = 0, position_y = 0, position_z = 0;
  uint8_t direction_type = 0;
  float direction_vertical = 0, direction_horizontal = 0, direction_z = 0;
  uint8_t move_type = 0;
  std::string move_type_opt;
  float move_speed = 0;
  uint8_t hit_stop_enable = 0;
  void Columns(TableRow& row);

  /// From its base position.
  Vector3 getPosition() const;
  Vector3 getAngle() const;
};

class AttackCollisionGroupData : public DataParseRecordListAbstract<int64_t, AttackCollisionGroupElement> {
 public:
  AttackCollisionGroupData();
};

struct EffectElement {
  std::string effect_id;
  std::string effect_path;
  std::string low_effect_path;  ///< for low quality, where there is one
  uint8_t necessary_pvp = 0;    ///< 1: useful between players, from 2 on needed, the lower ones first
  bool is_sys_effect = false;   ///< stays loaded
  bool is_load_first = true;
  // An empty optional means that no colour was given, which a plain `Color32` could not tell apart
  // from a real one.
  std::optional<Color32> overwriteColor;
  std::string KeyGet() const { return effect_id; }
  void Columns(TableRow& row);

  // The cast cuts the `size_t` of `std::hash` to 32 bits, so the result can be negative and two
  // ids can share it. The hash also differs between standard libraries, so it must not be stored
  // or compared with one made by another program.
  int32_t idHash() const { return static_cast<int32_t>(std::hash<std::string>()(effect_id)); }
};

class EffectData : public DataParseImmediateDicAbstract<std::string, EffectElement> {
 public:
  EffectData();
  using DataParseImmediateDicAbstract::Find;
  // The using-declaration above keeps the base's other `Find` overloads visible; without it this
  // one would hide them.
  const EffectElement* Find(const std::string& effect_id);
  List GetNecessaryPvPEffects();
  List GetRequirePvPEffects();
  List GetSystemEffects();
  List GetFirstLoadElements();
  List GetAfterLoadElements();
};

struct BuffIconElement {
  // Both offsets split one range of ids. The targets below run from 100001 to 100021, thus
  // `STATUS_VALUE_OFFSET` + 1 to + 21, and stay clear of `CONDITION_OFFSET`. `SHIELD`, the tenth,
  // is 100010.
  static constexpr int32_t STATUS_VALUE_OFFSET = 100000, CONDITION_OFFSET = 200000;
  enum class Target : int32_t {
    SPEED = 100001,
    ATTACK_SPEED,
    COOL_SPEED,
    RANGE_RATE,
    COLLISION_RATE,
    BULLET_NUM,
    AVATAR_SCALE,
    INTERACT_SPEED,
    TRANSFORM,
    SHIELD,
    HIDDING,
    SUPER_ARMOR,
    INTERACT_SPEED_TREASUREBOX,
    INTERACT_SPEED_DOOR,
    INTERACT_SPEED_TREASUREBOX_DISAPPAR_VERSION,
    INTERACT_SPEED_REVIVE_BONUS,
    DEFAULT_ATTACK_SPEED,
    ROLLING_RANGE,
    ONE_PUNCH_KILL,
    ROLLING_INVINCIBLE,
    ROLLING_COOLTIME
  };

  int32_t id = 0;
  std::string upIconName, downIconName;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class BuffIconData : public DataParseImmediateDicAbstract<int32_t, BuffIconElement> {
 public:
  BuffIconData();
};

struct BuffExElement {
  enum class BuffExEffectType : uint8_t {
    None,
    Str,
    Vit,
    Dex,
    Int,
    Men,
    Mhp,
    Msp,
    AtkMin,
    AtkMax,
    Def,
    Hit,
    MAtkMin,
    MAtkMax,
    MDef,
    Critical,
    Exp,
    JobExp,
    Drop,
    // From here to `Msp_Rate100` the order repeats that of `Str` to `Msp`, 18 higher: `Str` is 1
    // and this is 19, `Msp` is 7 and `Msp_Rate100` is 25. A name added between them would break
    // that distance.
    Str_Rate100,
    Vit_Rate100,
    Dex_Rate100,
    Int_Rate100,
    Men_Rate100,
    Mhp_Rate100,
    Msp_Rate100,
    Skill_PowerUp,
    Skill_CostSpCutDown,
    Skill_CooltimeCutDown,
    Skill_SpellSpeedUp,
    Skill_AtkSpeedUp,
    Script,
    BagAdd,
    // Set by hand because the count leaves gaps: `BagAdd` is 32, and neither 33 nor 35 has a name.
    // Code that walks the range must expect them.
    AvatarSubscription = 34,
    ExtendAuto = 36
  };

  int32_t id = 0;
  BuffExEffectType effect_type = BuffExEffectType::None;
  int32_t effect_value = 0;
  int32_t effect_time = 0;
  // Tells how `effect_time` is to be taken, so the two have to be read together.
  bool effect_is_time_abs = false;
  std::string effect_script;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

// Kept as lists, so several effects can share one `id` and a lookup by it does not yield a single
// element.
class BuffExData : public DataParseAllListAbstract<int32_t, BuffExElement> {
 public:
  BuffExData();
};

struct SummonEventElement {
  enum class EventType : uint8_t { NONE, SPAWN, TEAM_OWN, TEAM_ALLY, TEAM_ENEMY };
  int32_t id = 0;
  int32_t monsterNo = 0;
  EventType eventType = EventType::NONE;
  std::string effectId;
  float effectScale = 0;
  // The key is the monster and not the row's own `id`, so all events of a monster end up in one
  // list.
  int32_t KeyGet() const { return monsterNo; }
  void Columns(TableRow& row);
};

class SummonEventData : public DataParseAllListAbstract<int32_t, SummonEventElement> {
 public:
  SummonEventData();
  using DataParseAllListAbstract::Find;
  // The monster alone leads to a list; the event type picks the one element from it.
  const SummonEventElement* Find(int32_t monsterNo, SummonEventElement::EventType eventType);
};
