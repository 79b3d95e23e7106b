#include "field/SummonMobInfo.h"

#include "field/OPCManager.h"
#include "field/PlayerController.h"

SummonMobInfo::SummonMobInfo(int32_t ownerCharaNo)
    : isSummonMob(true),
      isOwnSummonMob(PlayerController::inst && PlayerController::inst->playerNo == ownerCharaNo),
      ownerCharaNo(ownerCharaNo) {}

FieldPlayerController* SummonMobInfo::ownerFPC() const {
  if (!owner && isSummonMob && OPCManager::inst) owner = OPCManager::inst->GetOPCByPlayerNo(ownerCharaNo);
  return owner;
}
