#pragma once
#include "field/FieldPlayerController.h"
#include "field/PlayerStatus.h"

/// The local player's character.
class PlayerController : public FieldPlayerController {
 public:
  static inline Ref<PlayerController> inst;
  PlayerStatus playerStatus;

  void OnCreated() override;
};
