#include "battleroyale/PvPvEBattleRoyalTowerWaveClearDialog.h"

#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalTowerArcanaPickDialog.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/progress.h"
#include "core/wordings/widgets.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "progress/AchievementManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

using Dialog = PvPvEBattleRoyalTowerWaveClearDialog;
using Cell = PvPvEBattleRoyalTowerWaveClearAchieveCell;

// --- an achievement

void Cell::Widgets(Template& t) {
  t(titleText, "titleText"), t(progressIcon, "progressIcon"), t(receiveStatus, "receiveStatus");
  Parts(t);
}

void Cell::UpdateContent(const AchievementElement& achievement) {
  element = &achievement;
  titleText->text(achievement.name);
  UpdateRewards(achievement);
  UpdateStatus();
}

void Cell::UpdateStatus() {
  int32_t no = element->achive_no;
  bool isNew = AchievementManager::ContainsThisSessionCleared(no),
       cleared = isNew || AchievementManager::ContainsCleared(no);
  bool received = AchievementManager::ContainsClearedAndGained(no);
  receiveStatus->text(Say(isNew      ? Text::AchievementMenuUI33
                          : received ? Text::AchievementMenuUI24
                          : cleared  ? Text::AchievementMenuUI23
                                     : Text::AchievementMenuUI30));
  progressIcon->SetInfo(cleared, isNew, isNew ? 2 : 0);
  SelectBar::Select(&object(), isNew);
  UIExtension::CanvasGroup(object()).alpha(cleared && !isNew ? 0.5f : 1);
}

// --- the dialog

void Dialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(clearText, "clearText"), t(cellRoot, "cellRoot"), t(timeText, "timeText");
}

SceneObject* Dialog::Create(Function<void()> onClose, DungeonControllerSuperClass* controller) {
  auto* dialog = UIUtil::CreatePanelUI<Dialog>("UGUI/DungeonController/PvPvEBattleRoyalTowerWaveClearDialog",
                                               CanvasManager::Layer::Dialog);
  dialog->clearText->text(Say(Text::Banner_WaveClear));
  dialog->SetTitle(Say(Text::Common_TapToClose));
  dialog->SetBackgroundType(BackgroundType::TintButton);
  dialog->controller = dynamic_cast<PvPvEBattleRoyalController*>(controller);
  dialog->resultAction = std::move(onClose);
  if (auto* match = dialog->controller.get()) dialog->SetWave(match->battleRoyalElement->id, match->towerWaveCount());
  return &dialog->object();
}

void Dialog::SetWave(int32_t dungeonId, int32_t waveCount) {
  towerAchieves = gr().achievementData.GetTowerAchieves(dungeonId);
  for (auto* achievement : towerAchieves) {
    bool isWave = achievement->achieveType() == AchieveType::PvPvEBattleRoyalTowerWaveClear;
    bool isShown = isWave ? achievement->value[2] == std::to_string(waveCount)
                          : AchievementManager::ContainsThisSessionCleared(achievement->achive_no);
    if (isShown) AddCell(*achievement);
  }
}

void Dialog::AddCell(const AchievementElement& element) {
  cellList.emplace_back(UIUtil::CreateUI<Cell>(Cell::resourcePath, cellRoot.get()));
  cellList.back()->UpdateContent(element);
}

void Dialog::RegistEvent() {
  Clicked(backgroundButton(), [this] { CloseByTap(); });
  SceneManager::achievementManager->onClear.Add(this, &Dialog::OnClearAchieve);
  SceneManager::achievementManager->onReceiveReward.Add(this, &Dialog::OnClearAchieve);
}
void Dialog::UnregistEvent() {
  DialogBase::UnregistEvent();
  SceneManager::achievementManager->onClear.Remove(this);
  SceneManager::achievementManager->onReceiveReward.Remove(this);
}

void Dialog::OnClearAchieve(int32_t achievementNo) {
  auto cell = std::ranges::find(cellList, achievementNo, [](auto& shown) { return shown->element->achive_no; });
  if (cell != cellList.end()) return (*cell)->UpdateStatus();
  auto found = std::ranges::find(towerAchieves, achievementNo, &AchievementElement::achive_no);
  bool isOther = found != towerAchieves.end() && (*found)->achieveType() != AchieveType::PvPvEBattleRoyalTowerWaveClear;
  if (isOther) AddCell(**found);
}

void Dialog::OnUpdate() {
  if (!IsOnline() || !controller) return;
  bool waits = controller->GetState() < DungeonControllerSuperClass::PvState::Finish;
  timeText->text(waits ? controller->GetCountStopText() : "");
  if (frameClock.realTime > startTime + AutoCloseSec) Close();
}

// --- closing; a tap that was meant for the field doesn't do it

void Dialog::CloseByTap() {
  if (frameClock.realTime >= startTime + CloseTapInvalidSec) Close();
}
bool Dialog::OnBackKey() {
  CloseByTap();
  return true;
}
void Dialog::Close() {
  if (isClosing()) return;
  MessageDialogBase_Rich::Close();
  resultAction();
}
