#pragma once

struct MatchingSetPreparationStatusResponsePacket;

/// The lobby of the battle royale and the arena.
class LobbyController : public Component {
 public:
  /// Whether players enter their battles on this field.
  static bool IsLobby(int32_t fieldNo);
  static bool isInLobby();
  void OnPreparationStatusChanged(const MatchingSetPreparationStatusResponsePacket&) {}
  static void Create() { NotBuilt("the battle lobby"); }
  /// Opens it for a player who arrives there.
  static Task CreateInLoginTask() { return NotBuilt("the battle lobby"), Task(); }
};
