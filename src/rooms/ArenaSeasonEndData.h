#pragma once
#include "net/messages/Arena.h"

/// Tells the player once how an arena season ended.
class ArenaSeasonEndData {
 public:
  int32_t seasonEndNotifyCheckedSeason = 0;
  int32_t checkedPlayerNo = 0;  ///< the character that was told
  bool seasonEndNotifyChecked() const;
  bool seasonEndNotifyRequire() const { return responsePacket && responsePacket->need_show_season_result; }
  Task SeasonEndNotifyTask();

 private:
  std::shared_ptr<ArenaSeasonResultResponsePacket> responsePacket;
};
