#pragma once
#include "net/messages/PvpRoom.h"
#include "types/RoomType.h"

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

  virtual void StartWatch() {}
  // --- what the server tells of the room
  virtual void ResponseNotify(PvpNotifyType) {}
  virtual void ReceiveEnemyCountNotify(int32_t /*remaining*/, int32_t /*most*/) {}

 protected:
  PvState state = PvState::Non;
};
