#pragma once
#include "data/DataAbstract.h"
#include "types/ItemRecords.h"

/// A step of the tutorial: where it leads and what it gives.
struct TutorialElement {
  int32_t id = 0;
  int32_t version = 0;
  uint8_t weaponCategory = 0;
  int32_t nextMapNo = 0;
  int64_t rewardGold = 0;
  std::array<AmountItemInfo, 10> rewardItems;
  int64_t KeyGet() const;
  void Columns(TableRow& row);
};

class TutorialData : public DataParseAllDicAbstract<int64_t, TutorialElement> {
 public:
  TutorialData();
  using DataParseAllDicAbstract::Find;
  /// The step for this weapon, else the one for all.
  const TutorialElement* Find(int32_t id, int32_t version, uint8_t weaponCategory);
  static int64_t Key(int32_t id, int32_t version, uint8_t weaponCategory) {
    return PackedKey(id, version << 8 | weaponCategory);
  }
};

/// A page of the story that opens the tutorial.
struct TutorialIntroElement {
  enum class Direction : int32_t { None, Right, Left, Up, Down };
  int32_t id = 0;
  std::string text;
  std::string imagePath;
  Direction scroll = Direction::None;
  float duration = 0;
  void Columns(TableRow& row);
};

class TutorialIntroData : public DataAbstract<TutorialIntroElement> {
 public:
  TutorialIntroData();
  using DataAbstract::Find;
  const TutorialIntroElement* Find(int32_t id);
};

/// A page that explains something when it first matters.
struct TutorialTipsElement {
  enum class Type : int32_t {
    None,
    Arcana,
    Skill,
    Item,
    Interact,
    Portal,
    Apprisal,
    Upgrade,
    Relottery,
    Equip,
    Lobby,
    LobbyRetry,
    DungeonFinish,
    FinishAll,
    RankReach,
    Decompose,
    MarketTierReach,
    CharmEquip,
    CharmEvolution,
    DungeonWinCount,
    DungeonLoseCount,
    Attribute,
    Pouch,
    PortalCompass,
    ItemDailyBonus,
    GoldDailyBonus,
    SeasonDungeon
  };

  Type type = Type::None;
  uint16_t type_id = 0;  ///< which rank, count or the like
  std::string title, message;
  std::string imagePath, videoPath;
  int32_t KeyGet() const { return static_cast<int32_t>(type); }
  void Columns(TableRow& row);
};

class TutorialTipsData : public DataParseAllListAbstract<int32_t, TutorialTipsElement> {
 public:
  using Type = TutorialTipsElement::Type;

  TutorialTipsData();
  using DataParseAllListAbstract::Find;
  const List& Find(Type type) { return Find(static_cast<int32_t>(type)); }
  List Find(Type type, uint16_t type_id);
};

/// What players read while a map loads.
struct TipsElement {
  int16_t id = 0;
  std::string title, text;
  int32_t fieldNoMin = 0, fieldNoMax = 0;
  std::string image_resource_path;
  int16_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  bool IsMatchPlayerLevel(int32_t loginFieldNo) const {
    return fieldNoMin <= loginFieldNo && loginFieldNo <= fieldNoMax;
  }
};

class TipsData : public DataParseAllDicAbstract<int16_t, TipsElement> {
 public:
  TipsData();
  using DataParseAllDicAbstract::FindAll;
  /// Those for a field, or all when it has none.
  List FindAll(int32_t loginFieldNo);
};
