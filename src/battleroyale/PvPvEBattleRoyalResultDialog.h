#pragma once
#include "ui/framework/UIPanel.h"

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalResultResponsePacket;

/// What a match has brought: points, experience, levels.
class PvPvEBattleRoyalResultDialog : public UIPanel {
 public:
  static PvPvEBattleRoyalResultDialog* Create() { return nullptr; }
};

class PvPvEBattleRoyalResultDialogController : public Component {
 public:
  static PvPvEBattleRoyalResultDialogController* Create(PvPvEBattleRoyalResultDialog*,
                                                        const PvPvEBattleRoyalResultResponsePacket&,
                                                        const PvPvEBattleRoyalElement&) {
    return NotBuilt("the result of a match"), nullptr;
  }
  void Close() {}
};
