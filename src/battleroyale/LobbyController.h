#pragma once

struct MatchingSetPreparationStatusResponsePacket;

/// The window from which battles are entered.
class LobbyController {
 public:
  /// Whether the field is a lobby of battles.
  static bool IsLobby(int32_t /*fieldNo*/) { return false; }
  void OnPreparationStatusChanged(const MatchingSetPreparationStatusResponsePacket&) {}
  /// Opens it for a player who arrives there.
  static Task CreateInLoginTask() { return NotBuilt("the battle lobby"), Task(); }
};
