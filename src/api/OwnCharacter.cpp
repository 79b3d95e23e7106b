#include "api/OwnCharacter.h"

#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "net/NetManager.h"

int32_t OwnNumber() { return PlayerController::inst ? PlayerController::inst->playerNo : 0; }
int32_t OwnLevel() { return PlayerController::inst ? PlayerController::inst->playerStatus.level : 0; }
int32_t OwnField() { return NetManager::inst ? NetManager::inst->fieldNo : 0; }

bool IsSignedIn() { return NetManager::inst && NetManager::inst->isAuthLogin(); }
bool IsOnline() { return NetManager::inst && NetManager::inst->isLogin(); }
bool IsTravelling() { return NetManager::inst && NetManager::inst->isLoginWorking; }
bool IsSettled() { return IsOnline() && !IsTravelling(); }
