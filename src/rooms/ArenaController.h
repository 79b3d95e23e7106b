#pragma once
#include "api/Containers.h"
#include "net/Packets.h"
#include "net/messages/Inventory.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "rooms/IArenaRoomCountPanel.h"

/// What both kinds of arenas share: their potion, the count-down, the end and the way back.
class ArenaController : public DungeonControllerSuperClass {
 public:
  static constexpr double PlayerDataGetInterval = 10;

  bool enableNameColorChange() const override { return true; }
  bool enableResultCamera() const override { return state == PvState::Result || state == PvState::Exit; }
  float countDownStartTime() const override;
  float countDownEmotionStartTime() const override;
  bool enableTacticalItem() const override { return true; }
  bool enablePotionItem() const override { return _enablePotionItem; }
  bool isWarpEmotioningTime() const override;
  SceneObject* countObj() const override { return countPanel ? &countPanel->object() : nullptr; }
  Vector3 CameraAngleOffset() const override { return {}; }
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;

  void ResponseNotify(PvpNotifyType in_type) override;
  virtual void OnPlayerFinish(const ArenaResultEventPacket& packet);
  void OnUpdatePotionCount(int32_t count);
  /// The potion alone.
  const std::vector<InventoryListResponsePacket::Bag>& pouch() const { return dummyPouch; }

  void OnCreated() override;
  void OnDestroyed() override;

 protected:
  // The potion: the main UI uses an item of the pouch, which the arena counts in its own way.
  virtual AnyRequest PotionRequest() const = 0;
  /// The result and how many are left, when this is the answer.
  virtual std::optional<std::pair<ServerApiResult, int32_t>> PotionAnswer(const PacketPtr& packet) const = 0;
  AnyRequest SendPacketModify(const AnyRequest& request);
  AnyRequest ExtraSendPacket();
  PacketPtr ReceivePacketModify(int32_t packetType, const PacketPtr& packet);
  ReceivePacketInfo ExtraReceivePacket();
  void ShowPouch();

  virtual IArenaRoomCountPanel* MakeCountPanel() = 0;
  virtual void OnBattleStart() = 0;
  virtual AnyRequest PlayerDataRequest() const = 0;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void CreateStateExec() override { state = PvState::Waiting; }
  void PlayingStateExec() override;
  void ExitWaitStateExec() override {}
  void CountUICreate() override;
  void BattleStartUICreate() override;
  /// True once the count-down has come to its end.
  bool CountDown();

  // The end.
  virtual Task PlayerFinishTask();
  virtual Task ResultDisp() = 0;
  /// From the last pose to what the battle did to the equipment, then back to where the player came from.
  Task ShowOutcome();
  virtual Task ShowResult() { return {}; }
  void LeaveBattle();
  /// Straight to the result, for a player who comes back too late.
  void SkipToResult();
  static double SecondsLeft(const PvpRoomDetailInfo& roomInfo);

  bool _enablePotionItem = false;
  Ref<SceneObject> darknessEffectPanel;
  double nextPlayerDataGetTime = 0;
  Ref<IArenaRoomCountPanel> countPanel;
  std::vector<InventoryListResponsePacket::Bag> dummyPouch;
  std::optional<ArenaResultEventPacket> resultResponse;

 private:
  void QuietenField();
  void PoseForResult(bool win);
  bool potionUseRequest = false;
  std::optional<std::pair<ServerApiResult, int32_t>> potionUseResponse;
};
