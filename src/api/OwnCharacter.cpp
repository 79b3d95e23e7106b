#include "api/OwnCharacter.h"

#include "field/PlayerController.h"
#include "field/PlayerStatus.h"

int32_t OwnNumber() { return PlayerController::inst ? PlayerController::inst->playerNo : 0; }
int32_t OwnLevel() { return PlayerController::inst ? PlayerController::inst->playerStatus.level : 0; }
