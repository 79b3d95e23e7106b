#include "tutorial/ResultChapters.h"

#include "api/Account.h"
#include "app/GameSystem.h"
#include "battleroyale/ApprisalController.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "core/wordings/tutorial.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "tutorial/Steps.h"
#include "ui/framework/FadeView.h"

using namespace steps;

namespace {

using State = ApprisalController::State;

/// Null without one.
ApprisalController* Appraisal() {
  auto* match = GameSystem::battleRoyal();
  return match ? match->apprisalController.get() : nullptr;
}

/// Whether the appraisal has come so far; also when it is gone.
Condition IsAt(Function<bool(State)> test) {
  return [test] { return !Appraisal() || test(Appraisal()->state()); };
}
Condition IsPast(State state) {
  return IsAt([state](State now) { return now > state; });
}
Condition HasLeft(State state) {
  return IsAt([state](State now) { return now != state; });
}

/// It can be used, or there won't be one.
bool IsReady() {
  if (!GameSystem::isPvPvEDungeon() || GameSystem::dungeonState() > PvController::PvState::Result) return true;
  return Appraisal() && IFadeView::instance().isIdle() && !Appraisal()->isBusy();
}

void SendClear(TutorialManager::TutorialID id) { CommonApi::TutorialClearRequestStart(static_cast<int32_t>(id)); }

}  // namespace

TutorialSteps AppraisalSteps(TextKey begin, TutorialSteps relics, TutorialSteps gold, TextKey end) {
  return Joined(
      {{WaitUntil(IsReady), TalkUntil(begin, HasLeft(State::RelicPreOpen)), WaitUntil(IsPast(State::RelicOpening))},
       relics,
       {Together(PointAt(FocusObjectType::Apprisal_Exec), WaitUntil(HasLeft(State::RelicOpened))),
        WaitUntil(IsPast(State::GoldOpening))},
       gold,
       {TalkUntil(end, HasLeft(State::GoldOpened))}});
}

TutorialSteps TutorialDungeonResultState::CreateState() {
  auto hasMaterial = [] { return Appraisal() && Appraisal()->IsGetAnyItem(TutorialManager::UpgradeRequireItemNos()); };
  auto showMaterial = [] {
    return InTurn(Press(FocusObjectType::Apprisal_TargetItem), Talk(Text::TutorialTextUI91), Show(Tips::Attribute));
  };
  return Joined(
      {{Report(KPI::TutorialDungeonEscaped), Do([] { SendClear(TutorialManager::TutorialID::FirstDungeon); })},
       AppraisalSteps(Text::TutorialTextUI90, {If(hasMaterial, showMaterial)}, {}, Text::TutorialTextUI92),
       {Report(KPI::TutorialDungeonAppraisal)}});
}

TutorialSteps TutorialDailyBonusState::CreateState() {
  struct Bonus {
    const char* key;
    bool (ApprisalController::*exists)() const;
    TextKey text;
    Tips tips;
    std::string Key() const { return fmt::format("{}_{}", key, PlayerController::inst->playerNo); }
    bool isThere() const { return Appraisal() && (Appraisal()->*exists)(); }
    bool isExplained() const { return KeyValueStore::Local().GetInt(Key()) == 1; }
  };
  static constexpr Bonus item{"ItemBonusExplain", &ApprisalController::exisItemBonus, Text::TutorialTextUI94,
                              Tips::ItemDailyBonus};
  static constexpr Bonus gold{"GoldBonusExplain", &ApprisalController::existGoldBonus, Text::TutorialTextUI95,
                              Tips::GoldDailyBonus};
  auto explain = [](const Bonus& bonus) {
    return If([&bonus] { return bonus.isThere() && !bonus.isExplained(); },
              [&bonus] {
                return InTurn(Talk(bonus.text), Show(bonus.tips),
                              Do([&bonus] { KeyValueStore::Local().SetInt(bonus.Key(), 1); }));
              });
  };
  auto reportBoth = [] {
    bool isComplete = Appraisal() && (item.isThere() || item.isExplained()) && (gold.isThere() || gold.isExplained());
    if (isComplete) SendClear(TutorialManager::TutorialID::DailyBonusClear);
  };
  return {WaitUntil(IsReady), WaitUntil(IsPast(State::GoldOpening)), explain(item), explain(gold), Do(reportBoth)};
}
