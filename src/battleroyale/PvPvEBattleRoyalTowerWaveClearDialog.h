#pragma once
#include "progress/AchievementCells.h"
#include "ui/framework/DialogBase.h"

class DungeonControllerSuperClass;
class PvPvEBattleRoyalController;

/// An achievement that a wave has brought, or may still bring.
class PvPvEBattleRoyalTowerWaveClearAchieveCell : public Component, public IAchieveRewardUI {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalTowerWaveClearAchieveCell";
  const AchievementElement* element = nullptr;
  void UpdateContent(const AchievementElement& achievement);
  void UpdateStatus();
  void Widgets(Template& t) override;

 private:
  Ref<Label> titleText, receiveStatus;
  Ref<TowerAchieveProgressIcon> progressIcon;
};

/// What a wave of the tower has brought. It closes by itself.
class PvPvEBattleRoyalTowerWaveClearDialog : public MessageDialogBase_Rich<> {
 public:
  static constexpr double CloseTapInvalidSec = 1.5, AutoCloseSec = 10;
  static SceneObject* Create(Function<void()> onClose, DungeonControllerSuperClass* controller);

  void Close() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { backgroundButton()->Select(); }  // not what was won
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  using Cell = PvPvEBattleRoyalTowerWaveClearAchieveCell;
  void SetWave(int32_t dungeonId, int32_t waveCount);
  void AddCell(const AchievementElement& element);
  void OnClearAchieve(int32_t achievementNo);
  void CloseByTap();
  Ref<SceneObject> cellRoot;
  Ref<Label> clearText, timeText;
  std::vector<Ref<Cell>> cellList;
  std::vector<const AchievementElement*> towerAchieves;
  Function<void()> resultAction;
  Ref<PvPvEBattleRoyalController> controller;
  double startTime = frameClock.realTime;
};
