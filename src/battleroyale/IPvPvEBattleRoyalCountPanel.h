#pragma once
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/PvpRoom.h"
#include "ui/framework/UIPanel.h"

struct PvPvEBattleRoyalInGameEventElement;

/// What a match shows while it runs. Its controller tells it what changes.
class IPvPvEBattleRoyalCountPanel : public Component {
 public:
  virtual void UpdatePlayerDatas(const std::vector<PvPvEBattleRoyalGlobalsPlayerData>&) {}
  virtual void UpdatePlayerData(const PvPvEBattleRoyalGlobalsPlayerData&) {}
  virtual void OnEventReceive(bool /*isFinish*/, const PvPvEBattleRoyalInGameEventElement&) {}
  virtual SceneObject* GetTutorialFocusObject(FocusObjectType) { return nullptr; }
  virtual void OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket&) {}
  virtual void OnUpdateClearCondition(const PvPvEBattleRoyalClearConditionData&) {}
  virtual void RoomInfoUpdate(const PvpRoomDetailInfo&) {}
  virtual void ResponseNotify(PvpNotifyType) {}
  virtual void OnUpdatePreparationCompleteCount(int32_t /*count*/, int32_t /*max*/) {}
  virtual void OnUpdateAreaInfo(const PvPvEBattleRoyalAreaInfoEventPacket&) {}
};
