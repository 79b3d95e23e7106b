#include "battleroyale/LobbyController.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "net/NetManager.h"

bool LobbyController::IsLobby(int32_t fieldNo) {
  return fieldNo == gr().constData.arenaReceptionFieldNo() || gr().pvPvEBattleRoyalData.FindByReceptionFieldNo(fieldNo);
}
bool LobbyController::isInLobby() { return NetManager::inst && IsLobby(NetManager::inst->fieldNo); }
