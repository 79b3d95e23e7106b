#pragma once
#include "battleroyale/IPvPvEBattleRoyalCountPanel.h"
#include "core/StringTable.h"
#include "ui/framework/RowList.h"

class APGainNotice;
class CountPanel;
class DungeonItemGainView;
class PvPvEBattleRoyalController;
class WaveAchieveRow;

/// What both panels for one player alone show.
class PvPvEBattleRoyalSoloPanel : public IPvPvEBattleRoyalCountPanel {
 public:
  void UpdatePlayerDatas(const std::vector<PvPvEBattleRoyalGlobalsPlayerData>& players) override;
  void UpdatePlayerData(const PvPvEBattleRoyalGlobalsPlayerData& data) override;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void ResponseNotify(PvpNotifyType type) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 protected:
  void Init(PvPvEBattleRoyalController* controller);
  Ref<CountPanel> timer;
  Ref<APGainNotice> apGainRoot;
  Ref<DungeonItemGainView> itemGainView;
  Ref<PvPvEBattleRoyalController> controller;
};

/// What is still to be done.
class PvPvEBattleRoyalSoloCountPanel : public PvPvEBattleRoyalSoloPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalSoloCountPanel";
  static PvPvEBattleRoyalSoloCountPanel* Create(PvPvEBattleRoyalController* controller);
  void OnUpdateClearCondition(const PvPvEBattleRoyalClearConditionData& data) override;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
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
  Ref<Label> clearTitleText;
  Ref<ConditionBar> conditionBar;
  std::vector<Ref<ConditionBar>> barInsts;  // monsters, boxes, time
};

/// In a tower: the wave and its achievements.
class PvPvEBattleRoyalSoloTowerCountPanel : public PvPvEBattleRoyalSoloPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalSoloTowerCountPanel";
  static PvPvEBattleRoyalSoloTowerCountPanel* Create(PvPvEBattleRoyalController* controller);
  void OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket& packet) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> waveTimerText, progressText, achieveText;
  Ref<Button> exitButton;
  Ref<WaveAchieveRow> waveAchieveTemplate;
  RowList<WaveAchieveRow> waveAchieveBars;
};
