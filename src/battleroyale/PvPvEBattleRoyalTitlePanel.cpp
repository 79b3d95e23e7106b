#include "battleroyale/PvPvEBattleRoyalTitlePanel.h"

#include "core/wordings/battleroyale.h"
#include "core/wordings/progress.h"
#include "data/DataText.h"
#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "progress/AchievementCells.h"
#include "progress/AchievementManager.h"
#include "ui/framework/UIUtil.h"

using Panel = PvPvEBattleRoyalTitlePanel;

void Panel::Widgets(Template& t) {
  t(titleText, "titleText", Title), t(conditionPanel, "conditionPanel");
  t(clearTitleText, "clearTitleText"), t(clearValueText, "clearValueText");
  t(waveAchieveTitleText, "waveAchieveTitleText"), t(waveCellPrefab, "waveCellPrefab");
}

Panel* Panel::Create(Function<void()> onClose, const PvPvEBattleRoyalElement& element,
                     const PvPvEBattleRoyalFieldElement& fieldElement) {
  auto* panel =
      UIUtil::CreateUI<Panel>("UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalTitlePanel", CanvasManager::Layer::SceneUI);
  panel->onClose = std::move(onClose);
  panel->Init(element, fieldElement);
  return panel;
}

void Panel::Close() {
  auto closed = std::exchange(onClose, {});
  Destroy(&object());
  closed();
}

void Panel::Init(const PvPvEBattleRoyalElement& element, const PvPvEBattleRoyalFieldElement& fieldElement) {
  titleText->text(element.name);
  clearTitleText->text(Say(Text::DPvPvEDungeonUI6));
  waveAchieveTitleText->text(Say(Text::DLobbyUI38));
  std::string conditions;
  auto add = [&](TextKey text, int32_t count) {
    if (count > 0) conditions += "・" + Say(text, count) + "\n";
  };
  add(Text::DPvPvEDungeonUI7, fieldElement.clearConditionMobKill);
  add(Text::DPvPvEDungeonUI8, fieldElement.clearConditionBoxOpen);
  add(Text::DPvPvEDungeonUI9, fieldElement.clearConditionElapseTime);
  clearValueText->text(conditions);
  clearTitleText->object().active(!conditions.empty());
  ShowWaves(element.id);

  TweenAlpha::Begin(*conditionPanel, 0, 1, 0.5f, 1);
  TweenAlpha::Begin(object(), 1, 0, 0.5f, 4)->finished.Add(this, [this] { Close(); });
}

/// A row for each wave, with a star for each of its achievements. Others have a row of their own.
void Panel::ShowWaves(int32_t dungeonId) {
  OrderedMap<int32_t, TowerWaveRow*> rows;
  SceneObject& original = waveCellPrefab->object();
  original.active(false);
  for (auto* achievement : gr().achievementData.GetTowerAchieves(dungeonId)) {
    bool isWave = achievement->achieveType() == AchieveType::PvPvEBattleRoyalTowerWaveClear;
    int32_t wave = isWave ? ParseNumber<int32_t>(achievement->value[2]).value_or(0) : -achievement->achive_no;
    TowerWaveRow*& row = rows[wave];
    if (!row) {
      row = original.Copy(original.parent())->Get<TowerWaveRow>();
      row->object().active(true);
      row->title->text(wave < 1 ? achievement->name : Say(Text::Common_TowerWave) + std::to_string(wave));
    }
    UIUtil::CreateUI<TowerAchieveProgressIcon>(TowerAchieveProgressIcon::resourcePath, row->stars.get())
        ->SetInfo(AchievementManager::ContainsCleared(achievement->achive_no), false, 0);
  }
  waveAchieveTitleText->object().active(!rows.empty());
}
