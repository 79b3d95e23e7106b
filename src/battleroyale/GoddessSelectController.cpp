#include "battleroyale/GoddessSelectController.h"

#include "api/BattleRoyal.h"
#include "api/CommonUtil.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "battleroyale/ApprisalController.h"
#include "battleroyale/ApprisalGoldBoostView.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "ui/framework/UIUtil.h"

using Controller = GoddessSelectController;

namespace {
int64_t Share(int64_t gold, double rate) { return static_cast<int64_t>(static_cast<double>(gold) * rate); }
}  // namespace

Controller* Controller::Open(Function<void(int32_t)> dest, const Gold& gold, int64_t dungeonUid) {
  auto* controller = UseItemController::Open<Controller>(std::move(dest));
  controller->gold = gold;
  controller->targetDungeonUid = dungeonUid;
  controller->dialog->goldBoostView->SetInfoText(
      gold.earned ? Say(Text::DApprisalUI38) + "\n" + Say(Text::DApprisalUI39) : "");
  std::vector<int32_t> items;
  for (auto& [itemNo, rate] : gr().constData.goldBoostItems()) items.push_back(itemNo);
  controller->StartTask(controller->Init({.title = Text::DApprisalUI6,
                                          .none = Text::DApprisalUI15,
                                          .choose = Text::DApprisalUI16,
                                          .chosen = Text::DApprisalUI17,
                                          .shopHint1 = Text::DApprisalUI11,
                                          .shopHint2 = Text::DApprisalUI12,
                                          .effect = Text::DApprisalUI4,
                                          .use = Text::DApprisalUI13},
                                         std::move(items), std::string(gr().constData.goddessCategoryCode())));
  return controller;
}

Controller* Controller::Create(Function<void(int32_t)> dest, const Packet& toGoldRes) {
  return Open(std::move(dest),
              {.base = toGoldRes.gain_base_gold,
               .boost = toGoldRes.gain_gold_boost_gold,
               .enabledPremiumPass = toGoldRes.enable_gold_pass,
               .passRate = toGoldRes.gain_gold_pass_gold_rate,
               .boostRate = toGoldRes.gain_gold_boost_gold_rate,
               .boostToday = toGoldRes.gold_boost_today_amount,
               .boostLimit = toGoldRes.gold_boost_gold_limit},
              0);
}
Controller* Controller::Create(Function<void(int32_t)> dest, const PvPvEBattleRoyalBattleRecord& record) {
  return Open(std::move(dest),
              {.base = record.base_gold,
               .total = record.total_gold,
               .earned = true,
               .passRate = record.premium_pass_gold_rate,
               .boostRate = record.gold_boost_gold_rate},
              record.room_no);
}

std::string Controller::DescriptionOf(int32_t itemNo) const {
  return Say(Text::DApprisalUI7, gr().constData.GetGoldBoostItemEffect(itemNo));
}

void Controller::ShowEffect() {
  int32_t item = chosenItemNo();
  float rate = item ? gr().constData.GetGoldBoostItemEffect(item) : 0;
  int64_t extra = Share(gold.base, rate);
  int64_t total = gold.earned ? gold.total + extra : Share(gold.base, 1.0 + gold.passRate) + gold.boost + extra;
  std::string amount = CommonUtil::GetColoredAmountText(gold.earned ? extra : total);
  dialog->goldValueText->text((gold.earned ? "+ " : "") + amount + " " + GameConstants::goldPrefix());
  dialog->goldValueText->color(item ? ApprisalController::GoddessBoostColor : UIUtil::DefaultAvailableColor3);
  dialog->goldCautionText->object().active(gold.earned || gold.enabledPremiumPass);
  dialog->goldCautionText->text(Say(gold.earned ? Text::DApprisalUI19 : Text::DApprisalUI14));
  dialog->goldBoostView->SetView({.total = total,
                                  .base = gold.base,
                                  .passRate = gold.passRate,
                                  .goddessRate = rate,
                                  .boostRate = gold.boostRate,
                                  .goddessItem = item,
                                  .boostToday = gold.boostToday,
                                  .boostLimit = gold.boostLimit});
}

TaskOf<ServerApiResult> Controller::Use(int32_t itemNo) {
  if (targetDungeonUid) {
    auto answer = co_await CommonApi::PvPvEBattleRoyalUseGoddessRequest(itemNo, targetDungeonUid);
    co_return ResultOf(answer);
  }
  auto answer = co_await CommonApi::PvPvEBattleRoyalUseGoddessRequest(itemNo);
  co_return ResultOf(answer);
}
