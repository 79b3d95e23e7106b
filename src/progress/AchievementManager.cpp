#include "progress/AchievementManager.h"

#include "api/Achievements.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/RaisedFlag.h"
#include "core/wordings/progress.h"
#include "data/tables/ArenaData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"
#include "progress/AchievementWindowController.h"
#include "progress/BattlePassWindowController.h"
#include "progress/TowerAchievementContentView.h"
#include "social/FriendDatas.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"

using Category = AchievementElement::Category;

// --- AchievementState

AchievementInfo AchievementState::InfoOf(const AchievementElement& element) const {
  AchievementInfo info{&element};
  int32_t no = element.achive_no;
  if (const bool* gained = cleared.Find(no)) info.clearInfo = {no, *gained};
  if (auto status = statuses.find(no); status != statuses.end()) info.status = status->second;
  // These the client knows better than the server.
  if (element.achieveType() == AchieveType::OverallAchive) info.status = {no, static_cast<int64_t>(cleared.size())};
  if (element.achieveType() == AchieveType::ReachedCombatPower) {
    info.status = {no, PlayerController::inst ? PlayerController::inst->playerStatus.Inspection() : 0};
  }
  return info;
}

// --- what was reached

namespace {

const AchievementManager* Manager() { return SceneManager::achievementManager.get(); }

}  // namespace

bool AchievementManager::ContainsCleared(int32_t achievementId) {
  return Manager() && Manager()->cleared.contains(achievementId);
}
bool AchievementManager::ContainsClearedAndGained(int32_t achievementId) {
  const bool* gained = Manager() ? Manager()->cleared.Find(achievementId) : nullptr;
  return gained && *gained;
}
bool AchievementManager::ContainsThisSessionCleared(int32_t achievementId) {
  return Manager() && Manager()->clearThisSessionIds.contains(achievementId);
}
bool AchievementManager::isStartDashFinished() { return Manager() && Manager()->startDashFinished; }
bool AchievementManager::isBeginnerFinished() { return Manager() && Manager()->beginnerFinished; }

std::vector<AchieveClearInfo> AchievementManager::clearedInfoList() const {
  std::vector<AchieveClearInfo> list;
  for (auto& [no, gained] : cleared) list.push_back({no, gained});
  return list;
}

void AchievementManager::OnClearAchievement(int32_t achievementNo) {
  cleared.try_emplace(achievementNo, false);
  clearThisSessionIds.insert(achievementNo);
  if (target.element && target.element->achive_no == achievementNo) {
    SetTargetBeginnerAchieve({target.element, true, target.element->denominatorValue});
  }
  onClear(achievementNo);
}

void AchievementManager::OnReceiveReward(int32_t achievementNo) {
  if (bool* gained = cleared.Find(achievementNo)) *gained = true;
  onReceiveReward(achievementNo);
}

void AchievementManager::Reset() {
  StopTasks();
  cleared.clear();
  clearThisSessionIds.clear();
  SetTargetBeginnerAchieve({});
  checking = false;
  TaskBlockGroup::Global.UnBlock(ReceiveBeginnerBlockKey);
}

TaskHandle<void> AchievementManager::BeginUpdate(bool force) {
  if (checking && !force) return {};
  return StartTask(Update(force));
}

Task AchievementManager::Update(bool waits) {
  if (waits) co_await Until([this] { return !checking; });
  RaisedFlag checks(checking);
  if (auto answer = co_await CommonApi::AchieveGetClearInfoListStart()) {
    cleared.clear();  // until then the old ones count
    for (auto& info : answer->clear_achieveS) cleared[info.achive_no] = info.gained;
  }
  StartDashFinishCheck();
  BeginnerFinishCheck();
  BadgeCheck();
  UpdateTargetBeginnerProgress();
}

bool AchievementManager::AllGained(Category category) const {
  return std::ranges::all_of(gr().achievementData.FindAll(category),
                             [](auto* element) { return ContainsClearedAndGained(element->achive_no); });
}

void AchievementManager::StartDashFinishCheck() { startDashFinished = AllGained(Category::StartDash); }

void AchievementManager::BadgeCheck() {
  AchievementState state{.cleared = cleared, .serverTime = SceneManager::serverTimeManager->EmulationTime()};
  auto mark = [](UIManagerKind kind, const AchievementLists& lists) {
    MainMenuExec::SetNoticeState(kind, std::ranges::any_of(lists, [](auto& list) {
                                   return std::ranges::any_of(list.second, &AchievementInfo::hasReward);
                                 }));
  };
  mark(UIManagerKind::STARTDASH_ACHIEVE, StartDashAchievementContentViewController::GetAchieveInfoList(state));
  mark(UIManagerKind::ACHIEVE, AchievementContentViewController::GetAchieveInfoList(state));
  mark(UIManagerKind::RANKED_ACHIEVE, RankedBattleAchievementContentViewController::GetAchieveInfoList(state));
  mark(UIManagerKind::BEGINNER_ACHIEVE, BeginnerAchievementContentViewController::GetAchieveInfoList(state));
  mark(UIManagerKind::TOWER_ACHIEVE, TowerAchievementContentViewController::GetAchieveInfoList(state));
  mark(UIManagerKind::BATTLE_PASS, BattlePassAchievementContentViewController::GetAchieveInfoList(state));
}

UIManagerKind AchievementManager::WindowOf(Category category) {
  switch (category) {
    case Category::Season:
    case Category::MasterRanked:
      return UIManagerKind::RANKED_ACHIEVE;
    case Category::StartDash:
      return UIManagerKind::STARTDASH_ACHIEVE;
    case Category::Beginner:
      return UIManagerKind::BEGINNER_ACHIEVE;
    case Category::BattlePass_Daily:
    case Category::BattlePass_Weekly:
    case Category::BattlePass_Season:
      return UIManagerKind::BATTLE_PASS;
    case Category::Tower:
      return UIManagerKind::TOWER_ACHIEVE;
    default:
      return UIManagerKind::ACHIEVE;
  }
}

void AchievementManager::AchiveMessageWindow(int32_t achieveNo) {
  auto* element = gr().achievementData.Find(achieveNo);
  if (!element) return;
  auto kind = element->category == Category::Tower ? UIManagerKind::ACHIEVE : WindowOf(element->category);
  MainMenuExec::CreateUIManager(kind, MainMenuExec::Arguments(achieveNo));
}

// --- the missions for beginners

void AchievementManager::BeginnerFinishCheck() {
  beginnerFinished = AllGained(Category::Beginner);
  auto missions = gr().achievementData.FindAll(Category::Beginner);
  std::ranges::sort(missions, std::greater(),
                    [](auto* element) { return std::pair(element->sortPriority, -element->achive_no); });
  auto next = std::ranges::find_if(missions, [](auto* element) {
    return !ContainsClearedAndGained(element->achive_no) &&
           std::ranges::all_of(element->showConditionAchieveIds, ContainsClearedAndGained);
  });
  const AchievementElement* element = next == missions.end() ? nullptr : *next;
  if (element != target.element) SetTargetBeginnerAchieve({element});
}

void AchievementManager::SetTargetBeginnerAchieve(const BeginnerTarget& value) {
  if (std::exchange(target, value) != value) onUpdateTargetBeginner(value);
}

void AchievementManager::OnUpdate() {
  const FieldElement* field = SceneManager::currentField();
  if (targetBeginnerUpdateTime > frameClock.realTime || !field || !field->isHomeOrLobby()) return;
  if (IsOnline()) UpdateTargetBeginnerProgress();
}

void AchievementManager::UpdateTargetBeginnerProgress() {
  targetBeginnerUpdateTime = frameClock.realTime + targetBeginnerUpdateInterval;
  if (!target.element || target.cleared) return;
  int32_t no = target.element->achive_no;
  if (cleared.contains(no)) return SetTargetBeginnerAchieve({target.element, true, target.element->denominatorValue});
  StartTask([this, no]() -> Task {
    auto answer = co_await CommonApi::AchieveGetStatusListStart({no});
    if (!answer || !target.element || target.element->achive_no != no) co_return;
    auto status = std::ranges::find(answer->dataS, no, &AchieveStatus::achive_no);
    int64_t count = status == answer->dataS.end() ? 0 : status->value_a;
    SetTargetBeginnerAchieve({target.element, target.cleared, GetProgress(target.element->achieveType(), count)});
  });
}

void AchievementManager::ReceiveTargetBeginnerAchieve() {
  if (target.element && target.cleared) StartTask(ReceiveTask(target.element));
}

Task AchievementManager::ReceiveTask(const AchievementElement* element) {
  if (TaskBlockGroup::Global.CheckBlock(ReceiveBeginnerBlockKey)) co_return;
  auto busy = TaskBlockGroup::Global.Block(ReceiveBeginnerBlockKey);
  co_await AchievementContentViewController::GainRewards(
      {{.element = element, .clearInfo = AchieveClearInfo{element->achive_no}}});
  co_await BeginUpdate(true);
  if (!beginnerFinished) co_return;
  {
    Connecting blocked(100);  // too late to be seen
    co_await Seconds(1);
  }
  std::string name = gr().contentsData.GetName(UIManagerKind::BEGINNER_ACHIEVE);
  co_await ShowOk({.title = name, .message = Say(Text::AchievementMenuUI7, name)});
}

// --- progress

int64_t AchievementManager::GetProgress(const AchievementInfo& info) {
  return GetProgress(info.element->achieveType(), info.progressValueA());
}

int64_t AchievementManager::GetProgress(AchieveType type, int64_t value_a) {
  const PlayerStatus* player = PlayerController::inst ? &PlayerController::inst->playerStatus : nullptr;
  if (type == AchieveType::LevelArrival && player) return player->level;
  if (type == AchieveType::FriendCount && GameSystem::inst) return GameSystem::inst->friendDatas->FriendNum();
  if (type == AchieveType::PvPvEMRP && player) {
    auto* rank = gr().arenaRankData.Find(player->pvpve_rank_info);
    return rank && rank->isMRP() ? player->pvpve_rank_info.ap : 0;
  }
  return value_a;
}
