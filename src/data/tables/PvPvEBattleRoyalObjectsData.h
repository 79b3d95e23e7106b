/*
 * Describes the things found on a battle royale's field, their keepers, the arcana cards with
 * their effects, and the cards that a shop may offer. Each row struct fills its own fields in
 * Columns and gives the key it is stored under through KeyGet. Where one number does not tell rows
 * apart, as with an object's id and target or a card's id and level, both are packed into a 64-bit
 * key, and a two-argument Find packs them again for the lookup. Shop rows are grouped by lineup
 * instead, and refer to cards by id and level.
 */
#pragma once
#include "data/DataAbstract.h"

/// Something on a battle royale's field that players can use, or that harms them.
struct PvPvEBattleRoyalObjectElement {
  enum class ObjectType : int32_t {
    Invalid,
    PortalBlue,
    PortalRed,
    BuffAdd,
    DeadBodyPlayer,
    DeadBodyMob,
    Door,
    TrapRockFall,
    TrapSpears,
    PartyRevive,
    TreasureBox,
    EventObject,
    TreasureBox_Disappear,
    TreasureBox_Party,
    Wall,
    Switch,
    StoneStatue,
    TrapSwamp,
    Firebar,
    Sonar,
    Shop,
    Door_Auto
  };
  // Whose body it is and who killed it, as seen by the player; their sum is a `DeadBodyTarget`.
  enum class DeadBody_KillTeam : uint8_t { None, Ally, Enemy };
  // The steps of 100 leave room to add the kill team: Ally (100) plus Enemy (2) gives 102, which
  // is AllyBody_KilledByEnemy. A changed value here must be changed in DeadBodyTarget too.
  enum class DeadBody_Type : uint8_t { Own, Ally = 100, Enemy = 200 };
  enum class DeadBodyTarget : uint8_t {
    MyBody_KilledByUnknown,
    MyBody_KilledByAlly,
    MyBody_KilledByEnemy,
    AllyBody_KilledByUnknown = 100,
    AllyBody_KilledByAlly,
    AllyBody_KilledByEnemy,
    EnemyBody_KilledByUnknown = 200,
    EnemyBody_KilledByAlly,
    EnemyBody_KilledByEnemy
  };

  // Does not name a row by itself, since rows with the same id may differ in target.
  int32_t id = 0;
  uint8_t target = 0;  ///< bodies look different to friend and foe
  ObjectType type = ObjectType::Invalid;
  float interactTimeSec = 0, coolTimeSec = 0;
  int32_t interactCondition1 = 0;  ///< a key that it takes
  int32_t interactCondition2 = 0;  ///< a key that stays
  float collisionSize = 0;
  int32_t dropTableId = 0;
  float dropDelaySec = 0;
  int32_t keeperId = 0;
  std::string modelPath;
  float modelScale = 0;
  bool isFixAngle = false;
  std::string shadowEffectId;
  float shadowEffectScale = 0;
  std::string circleEffectIdUninteract, circleEffectIdInteracting, circleEffectIdInteracted;
  float circleEffectScale = 0;
  std::string spawnEffectId, spawnSe, disappearEffectId;
  std::string interactFinishSEPath;
  std::string interactFinishEffectId_Object, interactFinishEffectId_Player, interactFinishEffectId_Ally;
  std::string interactFinishMessage_Player, interactFinishMessage_Ally;
  std::string overheadName;
  float overheadHeight = 0, overheadDispDistSqr = 0;
  std::string minimapIcon, minimapIcon_Unopened, minimapIcon_Interacted, minimapIcon_Interacted_Ally;
  bool alwaysMinimapDisp = false;
  float sonarRaidus = 0;
  bool appearanceNotification = false;
  // Puts the target above the 32 bits of the id, so id 7 with target 102 gives 102 * 2^32 + 7. The
  // cast to uint32_t keeps the sign bits of a negative id from running over the target.
  static int64_t Key(int32_t id, uint8_t target) { return int64_t{target} << 32 | static_cast<uint32_t>(id); }
  int64_t KeyGet() const { return Key(id, target); }
  void Columns(TableRow& row);

  bool isCreateMinimapIcon() const;
  // Door_Auto is a type of its own and gives false here, and so in isIterableInteract too.
  bool isDoor() const { return type == ObjectType::Door; }
  bool isIterableInteract() const { return isDoor(); }
  bool isRockFall() const { return type == ObjectType::TrapRockFall; }
  bool isSpears() const { return type == ObjectType::TrapSpears; }
  bool isSwamp() const { return type == ObjectType::TrapSwamp; }
  bool isFirebar() const { return type == ObjectType::Firebar; }
  // False for TreasureBox_Disappear and TreasureBox_Party, which must be tested for by type.
  bool isTreasureBox() const { return type == ObjectType::TreasureBox; }
  // Leaves out the swamp, which isTrap adds: a TrapSwamp is a trap but gives false here.
  bool isNotInteractableTrap() const { return isRockFall() || isSpears() || isFirebar(); }
  bool isTrap() const { return isNotInteractableTrap() || isSwamp(); }
  // Zero means that no key is asked for; a key of either kind is enough to give true.
  bool requireKeyItem() const { return interactCondition1 != 0 || interactCondition2 != 0; }
};

// The using line keeps the base class's Find by packed key in view, which the Find by id and
// target would otherwise hide.
class PvPvEBattleRoyalObjectsData : public DataParseImmediateDicAbstract<int64_t, PvPvEBattleRoyalObjectElement> {
 public:
  PvPvEBattleRoyalObjectsData();
  using DataParseImmediateDicAbstract::Find;
  /// The object as this player sees it, else as all do.
  const PvPvEBattleRoyalObjectElement* Find(int32_t id, uint8_t target);
  // Refers to the list inside the table's Keys and is no copy.
  const std::vector<int32_t>& consumeKeyItemNos() { return keys().consumed; }
  const std::vector<int32_t>& infiniteKeyItemNos() { return keys().infinite; }
  /// Of either kind.
  bool IsKey(int32_t itemNo);

 private:
  struct Keys {
    std::vector<int32_t> consumed, infinite;
  };
  const Keys& keys();
  TableIndex<Keys> _keys;
};

struct PvPvEBattleRoyalObjectKeeperElement {
  int32_t id = 0;
  std::string guideEffectId;  ///< leads to what it keeps
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalObjectKeeperData : public DataParseAllDicAbstract<int32_t, PvPvEBattleRoyalObjectKeeperElement> {
 public:
  PvPvEBattleRoyalObjectKeeperData();
};

/// A card at one of its levels.
struct PvPvEBattleRoyalArcanaElement {
  enum class Type : int32_t { None, Support, Attack, Extension, Evolve };
  int32_t id = 0, lv = 0;
  Type type = Type::None;
  std::string name, description;
  std::string iconName;
  // Together these have the form of this table's key, so Find(need_id, need_lv) looks up the card
  // they name.
  int32_t need_id = 0, need_lv = 0;  ///< the card that must be owned before
  int32_t need_support_id = 0;
  int32_t effectId = 0;
  std::string card_effect;
  int32_t rarity = 0;
  // The level is part of the key because every level of a card has its own row.
  int64_t KeyGet() const { return PackedKey(id, lv); }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalArcanasData : public DataParseImmediateDicAbstract<int64_t, PvPvEBattleRoyalArcanaElement> {
 public:
  PvPvEBattleRoyalArcanasData();
  using DataParseImmediateDicAbstract::Find;
  // Must pack the numbers in the same order as KeyGet, or the key would not match the stored row.
  const PvPvEBattleRoyalArcanaElement* Find(int32_t id, int32_t lv) { return Find(PackedKey(id, lv)); }
};

struct PvPvEBattleRoyalArcanaEffectElement {
  int32_t id = 0;
  std::string name;
  // SkillElement::GetEffectsBySkills takes such a footer and appends it to effect ids.
  std::string effectFooter;  ///< ends the names of a skill's effects
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalArcanaEffectData
    : public DataParseImmediateDicAbstract<int32_t, PvPvEBattleRoyalArcanaEffectElement> {
 public:
  PvPvEBattleRoyalArcanaEffectData();
};

/// A card that a shop in the match may offer.
struct PvPvEBattleRoyalShopObjectLineupElement {
  int32_t lineupId = 0;
  // The two numbers that PvPvEBattleRoyalArcanasData::Find takes.
  int32_t arcanaId = 0, arcanaLv = 0;
  int32_t price = 0;
  int32_t weight = 0;
  // Shared by the cards of a lineup, so this key stands for a list of rows and not for one.
  int32_t KeyGet() const { return lineupId; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalShopObjectLineupData
    : public DataParseAllListAbstract<int32_t, PvPvEBattleRoyalShopObjectLineupElement> {
 public:
  PvPvEBattleRoyalShopObjectLineupData();
  using DataParseAllListAbstract::Find;
  // Takes the card as well, since the lineup's number alone does not single out a row.
  const PvPvEBattleRoyalShopObjectLineupElement* Find(int32_t lineupId, int32_t arcanaId, int32_t arcanaLv);
};
