#pragma once
#include "battleroyale/UseItemController.h"

struct PvPvEBattleRoyalBattleRecord;
struct PvPvEBattleRoyalSubbagToGoldResponsePacket;

/// Lets the player use an item that raises the gold of a match: the one that has just ended, or a past one.
class GoddessSelectController : public UseItemController {
 public:
  using Packet = PvPvEBattleRoyalSubbagToGoldResponsePacket;
  /// `dest` hears the item that was used, or 0.
  static GoddessSelectController* Create(Function<void(int32_t)> dest, const Packet& toGoldRes);
  static GoddessSelectController* Create(Function<void(int32_t)> dest, const PvPvEBattleRoyalBattleRecord& record);

 protected:
  std::string DescriptionOf(int32_t itemNo) const override;
  void ShowEffect() override;
  TaskOf<ServerApiResult> Use(int32_t itemNo) override;

 private:
  /// Of the match.
  struct Gold {
    int64_t base = 0, total = 0, boost = 0;
    bool earned = false;  ///< a past match; `total` is what it gave
    bool enabledPremiumPass = false;
    float passRate = 0, boostRate = 0;
    int64_t boostToday = 0, boostLimit = 0;
  };
  static GoddessSelectController* Open(Function<void(int32_t)> dest, const Gold& gold, int64_t dungeonUid);
  Gold gold;
  int64_t targetDungeonUid = 0;
};
