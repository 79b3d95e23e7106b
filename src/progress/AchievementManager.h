#pragma once
#include "progress/AchievementInfo.h"

enum class UIManagerKind : int32_t;

/// What the player has achieved, and which mission for beginners comes next.
class AchievementManager : public Component {
 public:
  static constexpr const char* ReceiveBeginnerBlockKey = "ReceiveTargetBeginnerAchieve";
  static constexpr double targetBeginnerUpdateInterval = 10;  ///< seconds

  /// The mission that the main UI shows; there may be none.
  struct BeginnerTarget {
    const AchievementElement* element = nullptr;
    bool cleared = false;
    int64_t progress = 0;
    bool operator==(const BeginnerTarget&) const = default;
  };

  // --- what was reached
  static bool ContainsCleared(int32_t achievementId);
  static bool ContainsClearedAndGained(int32_t achievementId);
  static bool ContainsThisSessionCleared(int32_t achievementId);
  /// Whether the missions of the first days are over, with their rewards received.
  static bool isStartDashFinished();
  static bool isBeginnerFinished();
  /// With it, whether the reward was received.
  const OrderedMap<int32_t, bool>& clearedInfos() const { return cleared; }
  std::vector<AchieveClearInfo> clearedInfoList() const;
  Event<int32_t> onClear, onReceiveReward;

  // --- what the server tells
  /// Something was reached right now: the player hears of it.
  void OnNotified(int32_t achievementNo);
  void OnClearAchievement(int32_t achievementNo);
  void OnReceiveReward(int32_t achievementNo);
  /// Asks for everything. While it asks already, `force` asks again afterwards, and without it nothing happens.
  TaskHandle<void> BeginUpdate(bool force);
  bool isCheckNow() const { return checking; }
  void Reset();

  // --- the missions for beginners
  const BeginnerTarget& targetBeginner() const { return target; }
  Event<const BeginnerTarget&> onUpdateTargetBeginner;
  void ReceiveTargetBeginnerAchieve();

  void StartDashFinishCheck();
  void BeginnerFinishCheck();
  /// Marks the menus that have rewards to give.
  void BadgeCheck();
  /// Opens the window that lists it.
  static void AchiveMessageWindow(int32_t achieveNo);
  static UIManagerKind WindowOf(AchievementElement::Category category);

  static int64_t GetProgress(const AchievementInfo& info);
  /// What is shown for a count of the server; some kinds are known better here.
  static int64_t GetProgress(AchieveType type, int64_t value_a);

  void OnCreated() override { Reset(); }
  void OnUpdate() override;

 private:
  bool AllGained(AchievementElement::Category category) const;
  Task Update(bool waits);
  Task ReceiveTask(const AchievementElement* element);
  void UpdateTargetBeginnerProgress();
  void SetTargetBeginnerAchieve(const BeginnerTarget& value);

  OrderedMap<int32_t, bool> cleared;
  std::unordered_set<int32_t> clearThisSessionIds;
  bool checking = false, startDashFinished = false, beginnerFinished = false;
  BeginnerTarget target;
  double targetBeginnerUpdateTime = 0;
};
