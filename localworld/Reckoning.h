#pragma once
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/BattleRoyalResults.h"

struct PvPvEBattleRoyalElement;

namespace localworld {

struct Account;

/// What a descent has brought its player: experience, rank, gold and relics.
class Reckoning {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  /// How the descent went.
  struct Story {
    std::span<const PvPvEBattleRoyalGlobalsPlayerData> players;  ///< the own one first
    PvPvEBattleRoyalClearConditionData done;
    const Items& lost;  ///< lies where the player has fallen
    bool isEscaped = false, isForfeited = false;
  };

  Reckoning(Account& account, const PvPvEBattleRoyalElement& mode) : account(account), mode(mode) {}
  /// The account gets it all.
  void Settle(const Story& story);
  std::optional<PvPvEBattleRoyalResultResponsePacket> result;  ///< once it is settled
  PvPvEBattleRoyalSubbagToGoldResponsePacket gold{.result = GAMEAPIRESULT_OK};
  /// Those that were brought home.
  int32_t relics() const;

 private:
  int32_t RankPoints(const PvPvEBattleRoyalGlobalsPlayerData& player, int32_t chests) const;
  void GuessFinds(PvPvEBattleRoyalBattleRecordDetail& rival) const;
  void Appraise(const Story& story);
  void SaveRelics(const Items& lost);
  void AddBonuses();
  void RewardTreasurePoints(int32_t seconds);
  void Record(const Story& story, int32_t rankPoints);
  void WearOut();

  Account& account;
  const PvPvEBattleRoyalElement& mode;
};

}  // namespace localworld
