/*
 * Declares the rows and tables for arena fields, ranks, rewards and seasons, for score attack
 * arenas and for the rules of rooms. Ranks are found by a key packed from rank and step, and
 * questions about the highest rank or step go through ranks(), which gathers the answers from the
 * whole table. A reward row has one threshold for places and one for ranks, and the public getters
 * pick the one that the shared helpers compare.
 */
#pragma once
#include "data/DataAbstract.h"
#include "types/ItemRecords.h"
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"
#include "types/PvRuleTeamType.h"

/// What matches on an arena's field bring.
struct ArenaFieldElement {
  int32_t id = 0;
  int32_t rank = 0;
  int32_t winAP = 0, loseAP = 0, drawAP = 0, killAP = 0;
  int32_t winMRP = 0;
  int32_t winAC = 0, loseAC = 0, drawAC = 0, killAC = 0;  ///< arena coins
  // Columns doesn't read this, so it keeps its 6 after loading.
  int32_t startPlayerNumMax = 6;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ArenaFieldData : public DataParseImmediateDicAbstract<int32_t, ArenaFieldElement> {
 public:
  ArenaFieldData();
  List FindInRank(int32_t rank);
};

/// A step of the ladder that arena and battle royale share.
struct ArenaRankElement {
  int32_t rank = 0, subRank = 0;
  // The step's name may begin with a blank, which fullName relies on to part the two and stepText
  // cuts off.
  std::string rankName, subRankName;
  int32_t ap = 0;
  // Below 1 the step counts points instead, see isMRP.
  int32_t maxStars = 0;
  bool prorectRankDown = false;
  // The least inspection with which IsUnlockArena lets a player of this step in.
  int32_t needInspection = 0;
  bool needSeasonEquip = false;
  // The rank goes into the upper 32 bits, so keys order by rank first and by step second. maxRank
  // relies on this when it shifts.
  int64_t KeyGet() const { return PackedKey(rank, subRank); }
  void Columns(TableRow& row);

  std::string fullName() const { return rankName + subRankName; }
  /// As it stands below the rank's name; empty where the rank has no steps.
  std::string stepText() const;
  /// Counts points, not stars.
  bool isMRP() const { return maxStars < 1; }
};

class ArenaRankData : public DataParseImmediateDicAbstract<int64_t, ArenaRankElement> {
 public:
  ArenaRankData();
  // Spares callers the packing: they pass rank and step, never the key itself.
  const ArenaRankElement* Find(int32_t rank, int32_t subRank) {
    return DataParseImmediateDicAbstract::Find(PackedKey(rank, subRank));
  }
  const ArenaRankElement* Find(const PvPvEBattleRoyalCharacterRankInfo& rankInfo) {
    return Find(rankInfo.rank, rankInfo.sub_rank);
  }
  bool IsUnlockArena(const PvPvEBattleRoyalCharacterRankInfo& rankInfo, int32_t inspection);
  // Takes the rank back out of the key: for rank 7 and step 3 the shift drops the 3 and leaves 7.
  // An empty table gives 0.
  int32_t maxRank() { return static_cast<int32_t>(ranks().maxKey >> 32); }
  bool IsMaxRank(int32_t rank) { return rank == maxRank(); }
  // With >=, a step beyond the highest one in the table counts as the highest too.
  bool IsMaxRank(int32_t rank, int32_t subRank) { return PackedKey(rank, subRank) >= ranks().maxKey; }
  const std::unordered_map<int32_t, int32_t>& maxSubRanks() { return ranks().maxSubRanks; }
  int32_t GetMaxSubRank(int32_t rank);
  std::string GetRankName(int32_t rank);
  bool IsBeginner(const PvPvEBattleRoyalCharacterRankInfo&, int32_t) { return false; }

 private:
  struct Ranks {
    // One element for each rank, the first met, from which GetRankName takes the name.
    std::unordered_map<int32_t, const ArenaRankElement*> first;
    // The highest step for each rank.
    std::unordered_map<int32_t, int32_t> maxSubRanks;
    // Starts at 0 and is only ever raised, so it stays 0 for an empty table.
    int64_t maxKey = 0;
  };
  const Ranks& ranks();
  TableIndex<Ranks> _ranks;
};

/// What a season pays, by place or by rank.
struct ArenaRewardElement {
  static constexpr int32_t rewardItemMax = 6;
  // Names a group, not a single row: the getters take it as groupId and look through the rows that
  // share it.
  int32_t id = 0;
  int32_t ranking = 0;  ///< from this place on, or 0
  int32_t rank = 0;     ///< from this rank on, or 0
  int32_t gold = 0;
  // Rewards hands out all six slots, also those whose item number or amount is 0, so callers must
  // expect empty ones.
  std::array<AmountItemInfo, rewardItemMax> rewards;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ArenaRewardData : public DataParseAllListAbstract<int32_t, ArenaRewardElement> {
 public:
  ArenaRewardData();
  // In ascending order of place, without the rows that pay by rank.
  List GetRankingElements(int32_t groupId) { return Sorted(groupId, &ArenaRewardElement::ranking); }
  // In ascending order of rank, without the rows that pay by place.
  List GetRankElements(int32_t groupId) { return Sorted(groupId, &ArenaRewardElement::rank); }
  // Gold and items.
  std::pair<int32_t, std::vector<AmountItemInfo>> GetRankingRewards(int32_t groupId, int32_t ranking) {
    return Rewards(groupId, &ArenaRewardElement::ranking, ranking);
  }
  std::pair<int32_t, std::vector<AmountItemInfo>> GetRankRewards(int32_t groupId, int32_t rank) {
    return Rewards(groupId, &ArenaRewardElement::rank, rank);
  }

 private:
  using Threshold = int32_t ArenaRewardElement::*;
  // The threshold is a pointer to ranking or rank, so one body serves both. The result is a list
  // of its own that callers may change.
  List Sorted(int32_t groupId, Threshold threshold);
  std::pair<int32_t, std::vector<AmountItemInfo>> Rewards(int32_t groupId, Threshold threshold, int32_t reached);
};

struct ArenaSeasonElement {
  int32_t id = 0;
  std::string name;
  DateTime startDateTime = DataAbstract<>::UnlimitStartDate, endDateTime = DataAbstract<>::UnlimitStartDate;
  int32_t resetRank = 0;  ///< where players start again
  int32_t rewardGroupId = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
  /// The name in the player's language, where it is a wording's key.
  std::string title() const;
};

class ArenaSeasonData : public DataParseAllDicAbstract<int32_t, ArenaSeasonElement> {
 public:
  ArenaSeasonData();
  using DataParseAllDicAbstract::Find;
  // Takes a moment, not an id; a season includes both its start and its end.
  const ArenaSeasonElement* Find(DateTime dateTime);
};

struct ScoreAttackArenaElement {
  int32_t id = 0;
  int32_t fieldNo = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ScoreAttackArenaData : public DataParseImmediateDicAbstract<int32_t, ScoreAttackArenaElement> {
 public:
  ScoreAttackArenaData();
};

/// The rules among which the maker of a room chooses.
struct PvRuleElement {
  static constexpr int32_t DEFAULT_LOW_LIMIT_LEVEL = 1, DEFAULT_HIGH_LIMIT_LEVEL = 100;
  enum class PlayerType : uint8_t { None, Avatar, Monster };
  int32_t id = 0;
  std::string jpName, jpDesc;
  int32_t mapNo = 0;
  // The first entry repeats mapNo; the other four have columns of their own.
  std::array<int32_t, 5> mapList{};
  uint8_t isJoin = 0, isWatch = 0;
  // A person count of 0 marks an unused slot, which isEnablePersonNum passes over.
  std::array<uint8_t, 5> personNumList{}, killNumList{};
  std::array<int32_t, 5> limitTimeList{};
  PvRuleTeamType teamType = PvRuleTeamType::FREE;
  int32_t shopNo = 0;  ///< 0: all
  PlayerType team1playerType = PlayerType::None, team2playerType = PlayerType::None;
  int32_t team1PlayerTypeId = 0, team2PlayerTypeId = 0;
  bool isNotEditRoomName = false, isNotEditPassword = false, isNotEditLevel = false, isNotEditRein = false;
  bool isNotEditPlayTime = false;
  std::string permitLanguage;
  int32_t autoCreateFieldNo = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  /// Half of a count is enough.
  bool isEnablePersonNum(int32_t member_cnt) const;
  // Matching is open just to rules of the team type FREE.
  bool isUsableMatching() const { return teamType == PvRuleTeamType::FREE; }
  bool isPermitLocale() const;
};

class PvRuleData : public DataParseAllDicAbstract<int32_t, PvRuleElement> {
 public:
  PvRuleData();
  // Includes the rules with shopNo 0, whichever shop is asked for.
  List FindShopNoList(int32_t shopNo);
};
