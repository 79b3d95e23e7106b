#pragma once
#include "net/messages/Arena.h"
#include "net/messages/PvpRoom.h"
#include "ui/framework/UIPanel.h"

/// What an arena shows while it runs. Its controller tells it what changes.
class IArenaRoomCountPanel : public Component {
 public:
  virtual void UpdatePlayerData(const ScoreAttackArenaGetInfoResponsePacket&) {}
  virtual void UpdatePlayerDatas(const std::vector<ArenaPlayerInfo>&) {}
  virtual void UpdatePlayerData(const ArenaPlayerInfo&) {}
  virtual SceneObject* GetTutorialFocusObject(FocusObjectType) { return nullptr; }
  virtual void RoomInfoUpdate(const PvpRoomDetailInfo&) {}
  virtual void ResponseNotify(PvpNotifyType) {}
  virtual void UpdateRoundData(const ArenaRoundInfo&) {}
  virtual void UpdateTeamData(const std::vector<ArenaTeamInfo>&) {}
  virtual void OnUpdatePreparationCompleteCount(int32_t /*count*/, int32_t /*max*/) {}
};
