#pragma once
#include "data/tables/AchievementData.h"
#include "net/messages/Progress.h"

/// An achievement, with how far the player is.
struct AchievementInfo {
  const AchievementElement* element = nullptr;
  std::optional<AchieveStatus> status;
  std::optional<AchieveClearInfo> clearInfo;  ///< once it is cleared
  bool rewardLocked = false;                  ///< others must be cleared before

  bool isClear() const { return clearInfo.has_value(); }
  bool isComplete() const { return clearInfo && clearInfo->gained; }
  /// The reward can be received now.
  bool hasReward() const { return !rewardLocked && clearInfo && !clearInfo->gained; }
  int64_t progressValueA() const { return status ? status->value_a : 0; }
  int64_t progressValueB() const { return status ? status->value_b : 0; }
};

/// What the game server says about all achievements at one time.
struct AchievementState {
  std::unordered_map<int32_t, AchieveStatus> statuses;
  OrderedMap<int32_t, bool> cleared;  ///< and whether the reward was received
  DateTime serverTime;

  bool IsCleared(int32_t no) const { return cleared.contains(no); }
  bool IsGained(int32_t no) const {
    const bool* gained = cleared.Find(no);
    return gained && *gained;
  }
  AchievementInfo InfoOf(const AchievementElement& element) const;
};

/// What a page lists, by the keys of its tabs and in their order.
using AchievementLists = std::vector<std::pair<int32_t, std::vector<AchievementInfo>>>;
