#include "battleroyale/PvPvEBattleRoyalPreparationController.h"

IPvPvEBattleRoyalPreparationController* PvPvEBattleRoyalPreparationController::Create(Function<void()> onClose,
                                                                                      const PvPvEBattleRoyalElement*,
                                                                                      bool) {
  NotBuilt("the preparation before a battle");
  onClose();
  return nullptr;
}
