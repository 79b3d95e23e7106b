#include "field/PlayerController.h"

void PlayerController::OnCreated() {
  inst = this;
  playerType = PlayerType::Pc;
  teamType = TeamType::Pc;
}

SummonMobInfo::SummonMobInfo(int32_t ownerCharaNo)
    : isSummonMob(true),
      isOwnSummonMob(PlayerController::inst && PlayerController::inst->playerNo == ownerCharaNo),
      ownerCharaNo(ownerCharaNo) {}
