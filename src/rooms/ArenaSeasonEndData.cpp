#include "rooms/ArenaSeasonEndData.h"

#include "api/Account.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "net/ConnectingDialogControl.h"
#include "rooms/ArenaSeasonResultDialog.h"
#include "tutorial/TutorialManager.h"

bool ArenaSeasonEndData::seasonEndNotifyChecked() const {
  const PlayerController& player = *PlayerController::inst;
  return checkedPlayerNo == player.playerNo &&
         seasonEndNotifyCheckedSeason >= player.playerStatus.pvpve_rank_info.season_id;
}

Task ArenaSeasonEndData::SeasonEndNotifyTask() {
  if (!TutorialManager::isDoneCompel()) co_return;
  if (!seasonEndNotifyChecked()) {
    responsePacket = nullptr;
    {
      Connecting connecting;
      responsePacket = co_await Exchange<ArenaSeasonResultResponsePacket>(ArenaSeasonResultRequestPacket());
    }
    if (!responsePacket) co_return;
    seasonEndNotifyCheckedSeason = PlayerController::inst->playerStatus.pvpve_rank_info.season_id;
    checkedPlayerNo = PlayerController::inst->playerNo;
  }
  if (!seasonEndNotifyRequire()) co_return;
  {
    Connecting connecting;
    co_await CommonApi::GetCharaStatusStart();
  }
  ArenaSeasonResultDialog::Create({}, responsePacket->old_rankinfo,
                                  PlayerController::inst->playerStatus.pvpve_rank_info);
  co_await NextFrame();
  responsePacket = nullptr;
}
