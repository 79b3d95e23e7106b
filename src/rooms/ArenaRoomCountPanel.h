#pragma once
#include "rooms/IArenaRoomCountPanel.h"

class ArenaRoomController;
class ArenaStatusBar;
struct ChatElement;

/// The round's time, and how everybody in both teams is.
class ArenaRoomCountPanel : public IArenaRoomCountPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/ArenaRoomCountPanel";
  static ArenaRoomCountPanel* Create(ArenaRoomController* controller);

  void UpdatePlayerDatas(const std::vector<ArenaPlayerInfo>& datas) override;
  void UpdatePlayerData(const ArenaPlayerInfo& data) override;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnUpdatePreparationCompleteCount(int32_t count, int32_t max) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  static void UpdateHP(ArenaStatusBar& statusBar, int32_t hpPer, bool isAlly);
  void OnHpUpdate(int32_t playerNo, int32_t hpPer);
  void OnChatReveive(const ChatElement& element);
  std::string TimerText() const;
  void ShowPrepared();

  std::vector<Ref<ArenaStatusBar>> _memberStatuses, _enemyStatuses;
  std::vector<Ref<SceneObject>> _memberChat;
  Ref<Label> _preparationCountText, _timer;
  Ref<SceneObject> _preparationCountRoot;
  int32_t prepareCompleteCount = 0, prepareCompleteMax = 0;
  Ref<ArenaRoomController> controller;
};
