#pragma once
#include "battleroyale/IPvPvEBattleRoyalPreparationController.h"

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalFieldElement;

/// Names the dungeon that a lone player enters, and what has to be done there.
class PvPvEBattleRoyalTitlePanel : public Component, public IPvPvEBattleRoyalPreparationController {
 public:
  static PvPvEBattleRoyalTitlePanel* Create(Function<void()> onClose, const PvPvEBattleRoyalElement&,
                                            const PvPvEBattleRoyalFieldElement&) {
    NotBuilt("the title of a dungeon");
    onClose();
    return nullptr;
  }
};
