#pragma once
#include "battleroyale/IPvPvEBattleRoyalPreparationController.h"

/// Where a team gets ready: who is there, with which weapons and skills.
class PvPvEBattleRoyalPreparationController {
 public:
  /// Without an element it is for an arena.
  static IPvPvEBattleRoyalPreparationController* Create(Function<void()> onClose, const PvPvEBattleRoyalElement*,
                                                        bool isArena);
};
