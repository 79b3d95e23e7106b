#pragma once
#include <deque>

#include "hud/TweenMessages.h"

/// Shows notices one after the other, where and when they may be shown.
class TweenMessageManager : public Component {
 public:
  /// Not when it waits already, or one of its type is on the screen.
  void AddApplyMessageQueue(ApplyMessage::Info info);
  void AddAchieveQueue(AchieveMessage::Info info) { achieveMessageQueue.push_back(std::move(info)); }
  void AddSafeCircleMessageQueue() { safeCircleMessageQueue.push_back({SafeCircleMessage::TYPE::SafeCircle}); }
  void AddInGameEventMessageQueue(SafeCircleMessage::Info info) { inGameEventMessageQueue.push_back(info); }
  void ClearAchieveQueue() { achieveMessageQueue.clear(); }
  /// No notice begins for so many seconds.
  void SetHoldTime(double seconds) { holdTime = std::max(holdTime, frameClock.realTime + seconds); }
  /// Forgets the news of a field; with `achieveClear` also the player's own.
  void Reset(bool achieveClear);
  /// How far news of a battle reach down from where they begin.
  float eventsHeight() const;
  bool existDispMessage() const { return dispMessage.alive(); }
  bool existInGameMessage() const { return inGameDispMessage.alive(); }
  bool existAnyMessage() const { return existDispMessage() || existInGameMessage(); }
  void OnUpdate() override;

 private:
  static SceneObject& Root(Ref<SceneObject>& root, const char* path);
  template <class Notice, class Info>
  bool ShowNext(std::deque<Info>& queue, Ref<TweenMessageBase>& place, SceneObject& root);
  Ref<SceneObject> messageRoot, lobbyMessageRoot, homeMessageRoot, inGameEventRoot;
  std::deque<ApplyMessage::Info> applyMessageQueue;
  std::deque<AchieveMessage::Info> achieveMessageQueue;
  std::deque<SafeCircleMessage::Info> safeCircleMessageQueue, inGameEventMessageQueue;
  Ref<TweenMessageBase> dispMessage, inGameDispMessage;  // at most one of each is shown
  double holdTime = 0;
};
