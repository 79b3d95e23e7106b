#pragma once
#include "net/messages/BattlePass.h"
#include "types/ItemRecords.h"

struct BattlePassSeasonElement;
struct BattlePassSeasonLevelsElement;

/// False for null.
bool IsRunning(const BattlePassSeasonElement* season);

/// How far the player is in the battle pass.
class BattlePassDatas {
 public:
  const BattlePassUserData& data() const { return userData; }
  /// The one that the player takes part in, or null.
  const BattlePassSeasonElement* season() const;
  Event<const BattlePassUserData&> onUpdate;
  /// Asks the server. An answer that is an error changes nothing.
  TaskHandle<void> Update();
  void Update(const BattlePassUserData& newData);

 private:
  BattlePassUserData userData;
};

/// A season of the battle pass as the master data has it. Its last level is given again for every level beyond.
struct BattlePassSeason {
  explicit BattlePassSeason(int32_t seasonId);

  const BattlePassSeasonElement* season = nullptr;  ///< null when there is none
  std::vector<const BattlePassSeasonLevelsElement*> levels;
  int32_t maxLv = 0;

  /// What this level gives; null where the table has a gap.
  const BattlePassSeasonLevelsElement* RewardOf(int32_t level) const;
  bool canBuyLevel(int32_t level) const { return level < maxLv - 1; }
  std::string title() const;
  /// Everything that it gives, each item once.
  std::vector<AmountItemInfo> allItems() const;
};

/// All that some levels bring together.
struct BattlePassRewards {
  OrderedMap<int32_t, int32_t> items;
  int64_t gold = 0, gem = 0;
  void AddFree(const BattlePassSeasonLevelsElement& level);
  void AddPremium(const BattlePassSeasonLevelsElement& level);
};
