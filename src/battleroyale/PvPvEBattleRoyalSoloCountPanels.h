#pragma once
#include "battleroyale/IPvPvEBattleRoyalCountPanel.h"
#include "core/StringTable.h"
#include "ui/framework/RowList.h"

class APGainNotice;
class CountPanel;
class DungeonItemGainView;
class PvPvEBattleRoyalController;
class WaveAchieveRow;

/// For one player alone: what is still to be done.
class PvPvEBattleRoyalSoloCountPanel : public IPvPvEBattleRoyalCountPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalSoloCountPanel";
  static PvPvEBattleRoyalSoloCountPanel* Create(PvPvEBattleRoyalController* controller);
  void OnUpdateClearCondition(const PvPvEBattleRoyalClearConditionData& data) override;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

  /// One condition, crossed out once it is met.
  struct ConditionBar : Component {
    Ref<Label> Name, Max, Current;
    Ref<Image> Dash;
    void Widgets(Template& t) override { t(Name, "Name"), t(Max, "Max"), t(Current, "Current"), t(Dash, "Dash"); }
  };

 private:
  void AddBar(TextKey name, int32_t target, const std::string& targetText);
  static void ShowCount(ConditionBar& bar, int32_t target, int32_t count);
  Ref<CountPanel> timer;
  Ref<Label> clearTitleText;
  Ref<ConditionBar> conditionBar;
  Ref<APGainNotice> apGainRoot;
  Ref<DungeonItemGainView> itemGainView;
  std::vector<Ref<ConditionBar>> barInsts;  // monsters, boxes, time
  Ref<PvPvEBattleRoyalController> controller;
};

/// For one player who climbs a tower: the wave and its achievements.
class PvPvEBattleRoyalSoloTowerCountPanel : public IPvPvEBattleRoyalCountPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalSoloTowerCountPanel";
  static PvPvEBattleRoyalSoloTowerCountPanel* Create(PvPvEBattleRoyalController* controller);
  void OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket& packet) override;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<CountPanel> timer;
  Ref<Label> waveTimerText, progressText, achieveText;
  Ref<APGainNotice> apGainRoot;
  Ref<DungeonItemGainView> itemGainView;
  Ref<Button> exitButton;
  Ref<WaveAchieveRow> waveAchieveTemplate;
  RowList<WaveAchieveRow> waveAchieveBars;
  Ref<PvPvEBattleRoyalController> controller;
};
