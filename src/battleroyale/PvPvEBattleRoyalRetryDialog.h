#pragma once
#include "ui/framework/UIPanel.h"

struct PvPvEBattleRoyalElement;

/// Offers another try after a defeat.
class PvPvEBattleRoyalRetryDialog : public UIPanel {
 public:
  static PvPvEBattleRoyalRetryDialog* Create() { return nullptr; }
};

class PvPvEBattleRoyalRetryDialogController : public Component {
 public:
  static PvPvEBattleRoyalRetryDialogController* Create(PvPvEBattleRoyalRetryDialog*, const PvPvEBattleRoyalElement&) {
    return NotBuilt("another try"), nullptr;
  }
};
