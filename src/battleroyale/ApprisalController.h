#pragma once

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalResultResponsePacket;

/// Shows what the found relics are.
class ApprisalController : public Component {
 public:
  /// Null when there is nothing to appraise.
  static ApprisalController* Create(const PvPvEBattleRoyalResultResponsePacket&, const PvPvEBattleRoyalElement&) {
    return NotBuilt("the appraisal of relics"), nullptr;
  }
};
