#pragma once
#include "battleroyale/IPvPvEBattleRoyalPreparationController.h"
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "ui/framework/UIPanel.h"

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalFieldElement;

/// A wave of a tower, with room for its stars.
class TowerWaveRow : public Component {
 public:
  Ref<Label> title;
  Ref<SceneObject> stars;
  void Widgets(Template& t) override { t(title, "title"), t(stars, "stars"); }
};

/// Names the dungeon that a lone player enters, and what has to be done there. It closes when its tweens have ended.
class PvPvEBattleRoyalTitlePanel : public UIPanel, public IPvPvEBattleRoyalPreparationController {
 public:
  static PvPvEBattleRoyalTitlePanel* Create(Function<void()> onClose, const PvPvEBattleRoyalElement& element,
                                            const PvPvEBattleRoyalFieldElement& fieldElement);
  int32_t GetTeamIndex(int32_t) const override { return -1; }
  void Close() override;
  void OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket&) override {}
  void OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket&) override {}
  void Widgets(Template& t) override;

 private:
  void Init(const PvPvEBattleRoyalElement& element, const PvPvEBattleRoyalFieldElement& fieldElement);
  void ShowWaves(int32_t dungeonId);
  Ref<SceneObject> conditionPanel;
  Ref<TowerWaveRow> waveCellPrefab;
  Ref<Label> titleText, clearTitleText, clearValueText, waveAchieveTitleText;
  Function<void()> onClose;
};
