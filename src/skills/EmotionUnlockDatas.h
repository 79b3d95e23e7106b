#pragma once

struct EmotionElement;

/// The emotions that the account has unlocked, as the game server tells.
class EmotionUnlockDatas {
 public:
  std::vector<int32_t> unlockList;
  void SetUnlockList(std::vector<int32_t> releaseIds) { unlockList = std::move(releaseIds); }
  Task Update();  ///< asks the server; without an answer all stays as it is
  void ClearUnlockList() { unlockList.clear(); }
  bool IsUnlocked(int32_t emotionId) const { return std::ranges::count(unlockList, emotionId); }
  /// Free ones always are.
  bool IsUnlocked(const EmotionElement& element) const;
};
