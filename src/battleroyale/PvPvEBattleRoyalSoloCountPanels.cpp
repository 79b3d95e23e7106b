#include "battleroyale/PvPvEBattleRoyalSoloCountPanels.h"

#include "api/CommonUtil.h"
#include "api/OwnCharacter.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/TargetCameraWork.h"
#include "progress/AchievementCells.h"
#include "progress/AchievementManager.h"
#include "rooms/SmallPanels.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/ItemGainView.h"

void PvPvEBattleRoyalSoloPanel::Widgets(Template& t) {
  t(itemGainView, "itemGainView"), t(timer, "timer"), t(apGainRoot, "apGainRoot");
}
void PvPvEBattleRoyalSoloPanel::Init(PvPvEBattleRoyalController* match) {
  controller = match;
  apGainRoot->Init(*match->battleRoyalElement);
}
void PvPvEBattleRoyalSoloPanel::UpdatePlayerDatas(const std::vector<PvPvEBattleRoyalGlobalsPlayerData>& players) {
  for (auto& player : players) UpdatePlayerData(player);
}
void PvPvEBattleRoyalSoloPanel::UpdatePlayerData(const PvPvEBattleRoyalGlobalsPlayerData& data) {
  if (data.character_no == PlayerController::inst->playerNo) apGainRoot->UpdatePlayerData(data);
}
void PvPvEBattleRoyalSoloPanel::RoomInfoUpdate(const PvpRoomDetailInfo& info) { apGainRoot->RoomInfoUpdate(info); }
void PvPvEBattleRoyalSoloPanel::ResponseNotify(PvpNotifyType type) { apGainRoot->ResponseNotify(type); }
void PvPvEBattleRoyalSoloPanel::OnUpdate() {
  if (controller && IsOnline()) timer->_countLabel->text(controller->GetCountTimeText(controller->GetShownTime()));
}

// --- what is to be done

void PvPvEBattleRoyalSoloCountPanel::Widgets(Template& t) {
  PvPvEBattleRoyalSoloPanel::Widgets(t);
  t(clearTitleText, "clearTitleText"), t(conditionBar, "conditionBar");
}

PvPvEBattleRoyalSoloCountPanel* PvPvEBattleRoyalSoloCountPanel::Create(PvPvEBattleRoyalController* controller) {
  auto* panel = UIUtil::CreateUI<PvPvEBattleRoyalSoloCountPanel>(resourcePath);
  panel->Init(controller);
  panel->clearTitleText->text(Say(Text::DPvPvEDungeonUI6));
  panel->timer->object().active(!TutorialManager::enable());

  auto& field = *controller->battleRoyalFieldElement;
  auto amount = [](int32_t target) { return "/" + CommonUtil::GetColoredAmountText(target); };
  panel->AddBar(Text::DPvPvEDungeonUI10, field.clearConditionMobKill, amount(field.clearConditionMobKill));
  panel->AddBar(Text::DPvPvEDungeonUI11, field.clearConditionBoxOpen, amount(field.clearConditionBoxOpen));
  panel->AddBar(Text::DPvPvEDungeonUI12, field.clearConditionElapseTime,
                controller->GetCountTimeText(static_cast<float>(field.clearConditionElapseTime)));
  panel->conditionBar->object().active(false);
  bool hasGoal = std::ranges::any_of(panel->barInsts, [](auto& bar) { return bar->object().activeSelf(); });
  panel->clearTitleText->object().parent()->active(hasGoal && !TutorialManager::enable());
  return panel;
}

void PvPvEBattleRoyalSoloCountPanel::AddBar(TextKey name, int32_t target, const std::string& targetText) {
  auto* bar = conditionBar->object().Copy(conditionBar->object().parent())->Get<ConditionBar>();
  bar->Name->text("・" + Say(name));
  bar->Max->text(targetText);
  bar->Dash->enabled(false);
  bar->object().active(target > 0);
  barInsts.push_back(bar);
}

void PvPvEBattleRoyalSoloCountPanel::ShowCount(ConditionBar& bar, int32_t target, int32_t count) {
  if (target <= 0) return;
  bar.Current->text(CommonUtil::GetColoredAmountText(std::min(target, count)));
  bar.Dash->enabled(count >= target);
}

void PvPvEBattleRoyalSoloCountPanel::OnUpdateClearCondition(const PvPvEBattleRoyalClearConditionData& data) {
  auto& field = *controller->battleRoyalFieldElement;
  ShowCount(*barInsts[0], field.clearConditionMobKill, data.mob_kill_count);
  ShowCount(*barInsts[1], field.clearConditionBoxOpen, data.treasure_box_count);
}

void PvPvEBattleRoyalSoloCountPanel::RoomInfoUpdate(const PvpRoomDetailInfo& info) {
  int32_t target = controller->battleRoyalFieldElement->clearConditionElapseTime;
  int32_t survived = controller->battleRoyalElement->playTimeSec - (info.waitTime_sec + info.duration_sec);
  if (target > 0) barInsts[2]->Dash->enabled(survived >= target);
  PvPvEBattleRoyalSoloPanel::RoomInfoUpdate(info);
}

// --- the tower

void PvPvEBattleRoyalSoloTowerCountPanel::Widgets(Template& t) {
  PvPvEBattleRoyalSoloPanel::Widgets(t);
  t(waveTimerText, "waveTimerText"), t(progressText, "progressText"), t(achieveText, "achieveText");
  t(exitButton, "exitButton"), t(waveAchieveTemplate, "waveAchieveTemplate");
}

PvPvEBattleRoyalSoloTowerCountPanel* PvPvEBattleRoyalSoloTowerCountPanel::Create(
    PvPvEBattleRoyalController* controller) {
  auto* panel = UIUtil::CreateUI<PvPvEBattleRoyalSoloTowerCountPanel>(resourcePath);
  panel->Init(controller);
  panel->exitButton->clicked.Add(controller, [controller] { controller->OnExitButtonClick(); });
  panel->waveAchieveTemplate->object().active(false);
  return panel;
}

void PvPvEBattleRoyalSoloTowerCountPanel::OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket& packet) {
  if (packet.wave_no == 0) {
    achieveText->text("");
    progressText->text("");
    return;
  }
  auto achievements = gr().achievementData.GetTowerWaveAchieves(controller->battleRoyalElement->id, packet.wave_no);
  waveAchieveBars.Show(waveAchieveTemplate, achievements.size(),
                       [&](WaveAchieveRow& row, size_t i) { row.SetInfo(*achievements[i]); });
  achieveText->text(Say(Text::Common_TowerWaveAchieve));
  progressText->text(fmt::format("{} / {}", packet.pop_mob_count - packet.alive_mob_count, packet.pop_mob_count));
}

void PvPvEBattleRoyalSoloTowerCountPanel::OnUpdate() {
  PvPvEBattleRoyalSoloPanel::OnUpdate();
  if (!controller) return;
  // The goals would hide whoever comes from the left.
  achieveText->object().parent()->active(!TargetCameraWork::isFighting());
  double start = controller->towerWaveStartTime;
  bool runs = !controller->isCountStop && controller->towerWaveCount() >= 1 && start > 0;
  waveTimerText->text(
      !runs ? "" : controller->GetCountTimeText(std::floor(static_cast<float>(frameClock.realTime - start))));
}
