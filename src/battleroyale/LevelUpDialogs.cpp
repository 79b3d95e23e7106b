#include "battleroyale/LevelUpDialogs.h"

Task ShowLevelUp(int32_t, int32_t) {
  NotBuilt("the dialogs of a new level");
  return {};
}
