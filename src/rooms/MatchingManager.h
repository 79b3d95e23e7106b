#pragma once

struct FieldElement;
struct MatchingResultResponsePacket;
struct MatchingStartResponsePacket;

/// Looks for a room and for players to fight with.
class MatchingManager {
 public:
  enum class State : int32_t { Idle, Searching, RoomFound };
  Event<State> onChangeState;
  static bool latestMatchingNow() { return false; }
  void Update() {}
  void UpdateMap(const FieldElement*) {}
  void ReceiveStartResult(const MatchingStartResponsePacket&) { NotBuilt("matching"); }
  void ReceiveMatchingResult(const MatchingResultResponsePacket&) { NotBuilt("matching"); }
  void Reset() { NotBuilt("matching"); }
};
