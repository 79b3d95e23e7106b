/*
 * Brings the live data of a match together in one panel of child widgets. Player data, match
 * events, preparation counts and area information arrive through the interface's overrides, while
 * private handlers take HP, level, chat and pin changes. BarOf takes the same player number that
 * the HP and level handlers receive. The widgets are held as Ref members.
 */
#pragma once
#include "battleroyale/IPvPvEBattleRoyalCountPanel.h"
#include "hud/PinManager.h"

// Incomplete types are enough here, as the header names these just through pointers, references
// and Ref. PinManager has to be included instead, because PinInfo is nested in it and a nested
// type cannot be declared ahead.
class EarnedGoldPanel;
class DungeonItemGainView;
class FootstepsIndicatorPanel;
class PvPvEBattleRoyalInGameMessageView;
class PinBar;
class PvPvEBattleRoyalAreaBuffPanel;
class PvPvEBattleRoyalController;
class TeamMemberStatusBar;
struct ChatElement;

/// What a team sees of its match: the time, who is left, how the others are, their pins and the gold so far.
class PvPvEBattleRoyalCountPanel : public IPvPvEBattleRoyalCountPanel {
 public:
  static constexpr const char* resourcePath = "UGUI/DungeonController/PvPvEBattleRoyalCountPanel";
  static PvPvEBattleRoyalCountPanel* Create(PvPvEBattleRoyalController* controller);

  void UpdatePlayerDatas(const std::vector<PvPvEBattleRoyalGlobalsPlayerData>& datas) override;
  void UpdatePlayerData(const PvPvEBattleRoyalGlobalsPlayerData& data) override;
  void OnEventReceive(bool isFinish, const PvPvEBattleRoyalInGameEventElement& element) override;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnUpdatePreparationCompleteCount(int32_t count, int32_t max) override;
  void OnUpdateAreaInfo(const PvPvEBattleRoyalAreaInfoEventPacket& packet) override;
  /// It flies to the gold panel from a place of the field.
  void ShowGainedGold(int64_t gold, Vector3 place);
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  TeamMemberStatusBar* BarOf(int32_t playerNo) const;
  // Static, like the two below: what they show has to come from the arguments, as they have no
  // panel to read from.
  static void ShowHp(TeamMemberStatusBar& bar, int32_t hpPer, bool isFinished);
  static void ShowState(TeamMemberStatusBar& bar, bool isFinished, bool isEscaped, bool isDead);
  static void Follow(TeamMemberStatusBar& bar);
  void OnHpUpdate(int32_t playerNo, int32_t hpPer);
  void OnLvUpdate(int32_t playerNo, int32_t lv);
  void OnChatReveive(const ChatElement& element);

  void OnAddPin(const PinManager::PinInfo& pin);
  PinBar* CreatePinBar(int32_t charaNo);
  void OnClickRePin(PinBar* bar);
  void OnClickRemovePin(PinBar* bar);
  // Const for the panel but not for the bar, so what it changes is on the bar.
  void UpdatePin(PinBar& bar) const;

  void ShowEvent();
  void ShowCounts();
  void ShowRevival(TeamMemberStatusBar& bar) const;

  std::vector<Ref<TeamMemberStatusBar>> memberStatuses;
  std::vector<Ref<SceneObject>> memberChat;
  Ref<Label> timer, remainPlayer, ingameEventText;
  Ref<SceneObject> pinList, events, ingameEvent;
  Ref<EarnedGoldPanel> goldPanel;
  Ref<PvPvEBattleRoyalInGameMessageView> inGameMessages;
  Ref<FootstepsIndicatorPanel> footsteps;
  Ref<DungeonItemGainView> itemGainView;
  Ref<PvPvEBattleRoyalAreaBuffPanel> pvpvEBattleRoyalAreaBuffPanel;
  std::vector<Ref<PinBar>> pinBarInstList;
  // The zeros matter, since plain integers without an initialiser would start out indeterminate.
  int32_t dispIngameEventNo = 0, prepareCompleteCount = 0, prepareCompleteMax = 0;
  Ref<PvPvEBattleRoyalController> controller;
};
