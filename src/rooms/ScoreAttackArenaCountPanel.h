#pragma once
#include "engine/Controls.h"
#include "rooms/IArenaRoomCountPanel.h"
#include "ui/widgets/DisplayWidgets.h"

class ScoreAttackArenaController;

/// Time, points, wave and the monsters left.
class ScoreAttackArenaCountPanel : public IArenaRoomCountPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/ScoreAttackArenaCountPanel";
  static ScoreAttackArenaCountPanel* Create(ScoreAttackArenaController* controller);
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void ShowTime(const ScoreAttackArenaGetInfoResponsePacket& info);
  void ShowScore(const ScoreAttackArenaGetInfoResponsePacket& info, bool isNewWave);
  void ShowTargets(int32_t wave, bool isNewWave);
  void Blink(bool blinks);
  Ref<Label> _timer, _bonuScore;
  Ref<LabelTextPair> _score, _wave, _target;
  Ref<Button> _exitButton;
  Ref<ScoreAttackArenaController> controller;
  int64_t scoreValue = -1;
  int32_t waveValue = -1, targetValue = -1;
  bool timeBlinking = false;
};
