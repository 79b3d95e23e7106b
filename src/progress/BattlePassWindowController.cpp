#include "progress/BattlePassWindowController.h"

#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/wordings/progress.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/GlobalResources.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/Toast.h"

// --- the window

BattlePassWindowController* BattlePassWindowController::Create(int32_t openAchieveId) {
  auto* window = FrameWindowControllerAbstract::Create<BattlePassWindowController>("BattlePassWindowController");
  window->AddCategory<BattlePassRewardContentView, BattlePassRewardContentViewController>(
      Category::Reward, "", BattlePassRewardContentView::Path);
  window->AddCategory<BattlePassAchievementContentView, BattlePassAchievementContentViewController>(
      Category::Achieve, "", BattlePassAchievementContentView::Path);
  window->HideTabs();
  window->StartTask(window->Open(openAchieveId));
  return window;
}

void BattlePassWindowController::HideTabs() {
  for (auto& area : {frame->categoryArea, frame->extraCategoryArea}) {
    if (area) area->object().active(false);
  }
}

Task BattlePassWindowController::Open(int32_t achieveId) {
  {
    Connecting shown;
    co_await GameSystem::inst->battlePassDatas->Update();
  }
  season = std::make_shared<BattlePassSeason>(GameSystem::inst->battlePassDatas->data().season_id);
  openAchieveId = achieveId;
  SelectCategoryById(achieveId >= 1 ? Category::Achieve : Category::Reward);
}

void BattlePassWindowController::OnUpdate() {
  bool isOver = season && season->season && !IsRunning(season->season);
  if (!isOver || !canGoBack() || frameWindowNavigation().currentWindow() != this) return;
  Toast(Text::BattlePassUI21);
  Close();
}

void BattlePassWindowController::OnStartContent(CategoryInfo& category) {
  SceneObject& page = category.contentView->object();
  if (auto* rewards = page.Get<BattlePassRewardContentViewController>()) {
    rewards->contentView()->_achieveButton->clicked.Add(this, [this] { SelectCategoryById(Category::Achieve); });
    rewards->OnStartContent(season);
  } else if (auto* missions = page.Get<BattlePassAchievementContentViewController>()) {
    page.Get<BattlePassAchievementContentView>()->_rewardButton->clicked.Add(
        this, [this] { SelectCategoryById(Category::Reward); });
    missions->OnStartContent(season, std::exchange(openAchieveId, 0));
  }
}

// --- the missions

void BattlePassAchievementContentView::Widgets(Template& t) {
  t(_seasonTitle, "_seasonTitle"), t(_progressCell, "_progressCell");
  t(_rewardButton, "_rewardButton"), t(_rewardNoticeBadge, "_rewardNoticeBadge");
  t(_achieveNoticeBadge, "_achieveNoticeBadge");
  AchievementContentView::Widgets(t);
}

BattlePassAchievementContentView& BattlePassAchievementContentViewController::view() {
  return static_cast<BattlePassAchievementContentView&>(*contentView());
}

void BattlePassAchievementContentViewController::OnStartContent(std::shared_ptr<const BattlePassSeason> shownSeason,
                                                                int32_t selectedAchieveNo) {
  season = std::move(shownSeason);
  ShowProgress();
  view()._seasonTitle->text(season->title());
  auto* lvUp = view()._progressCell->lvUpButton();
  lvUp->SetText(Text::BattlePassUI3);
  lvUp->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(LvUp());
  });
  Start(selectedAchieveNo);
}

void BattlePassAchievementContentViewController::ShowProgress() {
  auto& data = GameSystem::inst->battlePassDatas->data();
  view()._progressCell->UpdateInfo(data);
  view()._progressCell->lvUpButton()->interactable(season->canBuyLevel(data.level));
  view()._rewardNoticeBadge->active(data.IsExistRewards());
  view()._achieveNoticeBadge->active(MainMenuExec::ExistNotice(UIManagerKind::BATTLE_PASS));
}

AchievementLists BattlePassAchievementContentViewController::GetAchieveInfoList(const AchievementState& state) {
  using Reset = AchievementElement::ResetType;
  auto* season = GameSystem::inst->battlePassDatas->season();
  auto days = season ? std::chrono::duration_cast<std::chrono::days>(state.serverTime - season->startDate).count() : 0;
  // Some missions take turns, day by day or week by week.
  auto rests = [days](const AchievementInfo& info) {
    const AchievementElement& element = *info.element;
    if (info.isClear() || (element.resetType != Reset::Daily && element.resetType != Reset::Weekly)) return false;
    auto turn = element.resetType == Reset::Daily ? days : days / 7;
    auto turns = element.battlePassRotationMax;
    return (turns ? turn % turns : turn) != element.battlePassRotationMod;
  };
  AchievementLists lists;
  for (Category category : {Category::BattlePass_Daily, Category::BattlePass_Weekly, Category::BattlePass_Season}) {
    auto infos = GetDispAchieveList(category, state);
    std::erase_if(infos, rests);
    lists.emplace_back(static_cast<int32_t>(category), std::move(infos));
  }
  return lists;
}

Task BattlePassAchievementContentViewController::UpdateContent() {
  co_await AchievementContentViewController::UpdateContent();
  Connecting shown;
  co_await GameSystem::inst->battlePassDatas->Update();
  ShowProgress();
}

Task BattlePassAchievementContentViewController::LvUp() {
  auto busy = taskBlockGroup.Block("OnClickLvUpTask");
  co_await BattlePassRewardContentViewController::LvUpTask();
  Connecting shown;
  co_await GameSystem::inst->battlePassDatas->Update();
  ShowProgress();
}
