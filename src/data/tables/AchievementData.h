/*
 * Holds one achievement per row and offers the table of them, keyed by achive_no. An element keeps
 * its kind as the plain number from the table, which achieveType turns into the enum, and its
 * rewards in one list whatever column they came from. The table adds a Find that checks the
 * locale, a list per category, and tower queries that build on the category lists.
 */
#pragma once
#include "data/DataAbstract.h"

/// What an achievement counts.
enum class AchieveType : int16_t {
  // The numbers have to match the table's kind column, as achieveType casts without a check. An
  // entry put in between would shift those after it; the last one, MissionClearCount, comes to 97,
  // the upper bound in simulateDenominatorValue.
  OverallSubjugate = 1,
  SpecificSubjugate,
  MapArrival,
  // Set by hand because 4 has no name here.
  NpcTalk = 5,
  ItemBuy,
  LevelArrival,
  ItemUse,
  Money,
  PvpSubjugate,
  PvpDead,
  PvpWin,
  PvpLose,
  OverallDead,
  EmotionPlay,
  RoginTime,
  FriendCount,
  MultipleTypesAchieve,
  GuildMemberCount,
  OverallAchive,
  PartyMemberCount,
  LearnSkill,
  StatusEdit,
  ReachStatus,
  JobChange,
  MissionClearTime,
  MissionClearRanking,
  CollectBookRegistCount,
  UseFacebook,
  UseGoogleReview,
  SystemFlag,
  UseIosReview,
  QuestClear,
  SnowEventPvpSubjugate,
  SnowEventPvpDead,
  SnowEventPvpWin,
  SnowEventPvpLose,
  ChangeEquip,
  ChangeAvatar,
  EquipUpgrade,
  VirtualCurrency,
  ChangeTakePet,
  CrystalCase,
  ElementCase,
  DefenceBattle,
  TargetAttackHit,
  ExplicitItemBuy,
  SubjugatePoint,
  LeagueWinCount,
  TechnicalBattle,
  AccountCreatingElapsedDays,
  ChallengeDungeonClear,
  AccountCreateBeforeDate,
  ReachedCombatPower,
  PvpWinWithField,
  PvpLoseWithField,
  TotalPlayTime,
  SpecificSubjugateMulti,
  ItemCreate,
  PvPvEBattleRoyalPlay,
  PvPvEBattleRoyalInteract,
  PvPvEBattleRoyalAliveTime,
  PvPvEBattleRoyalRank,
  LoginDay,
  ReachedCombatPower2,
  Gold,
  RegistMySet,
  PvPVEExit,
  PvPvEExit2,
  Creation,
  Relottery,
  Repair,
  Decompose,
  PvPvEEquipGet,
  PvPvERamdomStatusEquipGet,
  PvPvERelicGet,
  EquipUpgrade2,
  PvPvETotalRelicGet,
  PvPvEMRP,
  GuildLeader,
  JoinedGuild,
  AvatarGet,
  PutOnMarket,
  EquipmentRestored,
  // Comes to 85. Its value[1] is the dungeon's number.
  PvPvEBattleRoyalDungeonClear,
  // Comes to 86. Its value[1] is the dungeon's number and its value[2] the wave.
  PvPvEBattleRoyalTowerWaveClear,
  ArenaJoinCount,
  ArenaKillCount,
  ArenaWinCount,
  ArenaWinStreak,
  ArenaAtkDamageInAMatch,
  ArenaHealSkillCount,
  CharmEvolution,
  BuildStatusRateMerge,
  PvPvEBattleRoyalEquipGetRarity,
  EquipAttributeCollect,
  MissionClearCount
};

struct AchievementElement {
  enum class Category : int32_t {
    // Counted from 0 and read straight from the category column, so the order must not change.
    Main,
    Daily,
    Season,
    Special,
    StartDash,
    CharacterTitle,
    MasterRanked,
    Beginner,
    Tower,
    BattlePass_Daily,
    BattlePass_Weekly,
    BattlePass_Season
  };
  // The numbers jump after Title, which is 5: SkillPoint is 103 and BattlePassExp 104. The
  // otherReward column stores them directly.
  enum class RewardType : int32_t { None, Item, Gem, Exp, Money, Title, StatusPoint = 102, SkillPoint, BattlePassExp };
  enum class HideType : uint8_t { None, UntilClear, TotallyHide };
  enum class ResetType : uint8_t { None, Daily, ArenaSeason, Weekly, BattlePassSeason };
  enum class DisplayType : int32_t { Normal, Hide };
  struct RewardInfo {
    RewardType type = RewardType::None;
    // Stays 0 for rewards that are a mere amount, such as money or gems.
    int32_t typeId = 0;  ///< the item or the title
    int32_t amount = 0;
    bool operator==(const RewardInfo&) const = default;
  };

  int32_t achive_no = 0;
  Category category = Category::Main;
  std::string name;
  HideType hide = HideType::None;
  bool isImmediate = false;
  int16_t kind = 0;
  std::array<std::string, 3> value;  ///< what exactly the kind counts, and how many
  // 0 for kinds without a count and for texts that aren't numbers, so check it before dividing by
  // it.
  int64_t denominatorValue = 0;      ///< the count to reach
  DisplayType progressDisplayType = DisplayType::Normal;
  std::string buff;
  // Filled in the order of the columns: money, exp, items, gems, the other reward, the title and
  // last the battle pass exp.
  std::vector<RewardInfo> rewards;
  // From 1 on it also stands in rewards as a Title with amount 1.
  int32_t characterTitleId = 0;
  std::string permitLangCSV;
  DateTime startDate = DataAbstract<>::UnlimitStartDate, endDate = DataAbstract<>::UnlimitEndDate;
  ResetType resetType = ResetType::None;
  int32_t battlePassRotationMod = 0, battlePassRotationMax = 0;  ///< on which days or weeks the battle pass offers it
  bool isAccountAchieve = false;
  int32_t sortPriority = 0;
  std::vector<int32_t> showConditionAchieveIds, rewardConditionAchieveIds;
  int32_t KeyGet() const { return achive_no; }
  void Columns(TableRow& row);
  // Needs the name and the value texts, so it belongs after Columns.
  void Finish();

  AchieveType achieveType() const { return static_cast<AchieveType>(kind); }
  DisplayType countDisplayType() const { return progressDisplayType; }
  bool isPermitLocale() const;
  // Both ends count: a time equal to endDate is still within the period.
  bool isDuringPeriod(DateTime currentTime) const { return startDate <= currentTime && currentTime <= endDate; }
  int64_t simulateDenominatorValue() const;
};

class AchievementData : public DataParseAllDicAbstract<int32_t, AchievementElement> {
 public:
  using Category = AchievementElement::Category;

  AchievementData();
  using DataParseAllDicAbstract::Find;
  using DataParseAllDicAbstract::FindAll;
  /// Null for one that isn't offered in the display language.
  const AchievementElement* Find(const int32_t& achive_no);
  // Also holds achievements that Find by number withholds because of their locale.
  const List& FindAll(Category category);
  /// Those with the numbers of a list; null for one that there isn't.
  List FindAll(const std::vector<int32_t>& achieveIds);
  // Null where the Tower category has no clear achievement for the dungeon; GetTowerAchieves is
  // then empty.
  const AchievementElement* GetTowerClearAchieve(int32_t dungeonId);
  /// What a cleared tower opens, wave by wave.
  List GetTowerAchieves(int32_t dungeonId);
  /// Those of one wave, or of all for 0.
  List GetTowerWaveAchieves(int32_t dungeonId, int32_t waveCount);

 private:
  // The lists hold pointers to the elements, not copies of them.
  TableIndex<std::unordered_map<Category, List>> categorizeDict;
};
