#pragma once
#include "core/TaskBlockGroup.h"
#include "net/messages/Matching.h"
#include "net/messages/PvpRoom.h"

struct FieldElement;
struct PvPvEBattleRoyalElement;

/// Has the game server look for a room battle, and moves the player into the room that it finds.
class MatchingManager {
 public:
  enum class MatchingState : int32_t { Idle, MatchSearch, RoomFound };
  static constexpr const char* UpdateIsMatchingBlockKey = "UpdateIsMatching";

  // Each change is announced.
  MatchingState latestMatchingState() const { return state; }
  void latestMatchingState(MatchingState value) { Set(state, value, onChangedMatchingState); }
  static bool latestMatchingNow();
  bool latestMatchingAvailable() const { return available; }  ///< the player may start it: alone, or as the leader
  bool latestMatchingActive() const { return active; }        ///< this is a lobby
  Event<MatchingState> onChangedMatchingState;
  Event<bool> onChangedMatchingActive, onChangedMatchingAvailable;
  TaskBlockGroup taskBlockGroup;

  void Update();
  void Reset();
  void UpdateMap(const FieldElement* element);

  /// Asks whether a search runs.
  TaskHandle<void> GetMatchingState();
  bool MatchingStart(PvpRoomMode roomMode, int32_t contentAnyId, bool is_quick_matching, bool dispMessage);
  TaskHandle<std::shared_ptr<MatchingStartResponsePacket>> MatchingStartExchange(PvpRoomMode roomMode,
                                                                                 int32_t contentAnyId,
                                                                                 bool is_quick_matching,
                                                                                 bool dispMessage);
  bool MatchingCancel();
  void ReceiveStartResult(const MatchingStartResponsePacket& packet);
  void ReceiveMatchingResult(const MatchingResultResponsePacket& packet);
  // The lobby's buttons: they also end a search.
  void OnClickMatchingButton(const PvPvEBattleRoyalElement& dungeonElement, bool isQuickMatch);
  void OnClickArenaMatchingButton(bool isQuickMatch);
  /// For a second: who still taps what lay there before doesn't mean them.
  void IgnoreClicks() { lastClickTime = frameClock.realTime + 0.5; }
  void StopUpdateIsMatchingTask() { poll.Stop(); }

 private:
  template <class T>
  static void Set(T& field, T value, Event<T>& changed) {
    if (std::exchange(field, value) != value) changed(value);
  }
  static Task AskState(MatchingManager* self);
  static Task Poll(MatchingManager* self);
  static Task EnterRoom(MatchingManager* self, int64_t roomUid);
  static Task OfferEntry(MatchingManager* self, int32_t modeNo);
  bool TakeClick();
  void StartOrCancel(PvpRoomMode mode, int32_t id, bool isQuickMatch);
  MatchingState state{};
  bool available = false, active = false, dispMessage = true;
  double lastClickTime = -INFINITY;
  TaskHandle<void> poll;
};
