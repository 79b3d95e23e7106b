#pragma once
#include "types/RoomType.h"

/// Decoration of a stage that follows the room's clock.
class PvpStageEffect : public Component {
 public:
  virtual void UpdatePvState(PvController::PvState pvState, int32_t remainingTimeSeconds) = 0;
};
