#pragma once
#include "types/RoomType.h"
#include "types/SeatNo.h"

class FieldPlayerController;

/// Runs one room battle, from its preparation to the way back.
class DungeonControllerSuperClass : public Component {
 public:
  using PvState = PvController::PvState;
  using RoomType = ::RoomType;

  virtual RoomType roomType() const = 0;
  virtual bool enablePreparationCamera() const = 0;
  virtual bool enableResultCamera() const = 0;
  virtual bool isWatching() const = 0;
  virtual bool inPreparation() const = 0;
  virtual Vector3 CameraAngleOffset() const { return {}; }
  PvState GetState() const { return state; }
  /// Seconds that are left, never below 0.
  virtual int32_t GetCountTime() const { return 0; }
  /// Characters only show their emotions for now.
  virtual bool isWarpEmotioningTime() const { return false; }
  virtual void StartWatch() {}

  // --- what happens in the fight
  virtual void OnDamage(FieldPlayerController* /*attacker*/, FieldPlayerController* /*hit*/, int32_t /*damage*/) {}
  virtual void OnKilled(SeatNo) {}

 protected:
  PvState state = PvState::Non;
};
