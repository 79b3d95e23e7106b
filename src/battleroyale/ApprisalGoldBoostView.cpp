#include "battleroyale/ApprisalGoldBoostView.h"

#include "app/GameConstants.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "net/messages/BattleRoyalItems.h"
#include "resources/UISoundManager.h"
#include "ui/widgets/UIEffects.h"
#include "ui/widgets/items/ItemIconImage.h"

using View = ApprisalGoldBoostView;

namespace {
std::string Percent(float rate) { return Format("+{0:F0}%", rate * 100); }
}  // namespace

void View::Widgets(Template& t) {
  t(totalGoldTitleLabelText, "totalGoldTitleLabelText"), t(totalGoldValueText, "totalGoldValueText");
  t(totalGoldEffect, "totalGoldEffect");
  t(baseGoldLabelText, "baseGoldLabelText"), t(baseGoldValueText, "baseGoldValueText");
  t(premiumPassLabelText, "premiumPassLabelText"), t(premiumPassStatusEnable, "premiumPassStatusEnable");
  t(premiumPassStatusDisable, "premiumPassStatusDisable"), t(premiumPassValueText, "premiumPassValueText");
  t(goddessIcon, "goddessIcon"), t(goddessLabelText, "goddessLabelText");
  t(goddessStatusEnable, "goddessStatusEnable"), t(goddessUseButton, "goddessUseButton");
  t(goddessValueText, "goddessValueText");
  t(dailyBoostLabelText, "dailyBoostLabelText"), t(dailyBoostRoot, "dailyBoostRoot");
  t(dailyBoostLimitLabelText, "dailyBoostLimitLabelText"), t(dailyBoostLimitValueText, "dailyBoostLimitValueText");
  t(dailyBoostValueText, "dailyBoostValueText"), t(noteText, "noteText");
}

void View::OnCreated() {
  totalGoldTitleLabelText->text(Say(Text::DApprisalUI27));
  baseGoldLabelText->text(Say(Text::DApprisalUI28));
  premiumPassLabelText->text(Say(Text::DApprisalUI29));
  premiumPassStatusEnable->SetText(Say(Text::DApprisalUI34));
  premiumPassStatusDisable->SetText(Say(Text::DApprisalUI35));
  goddessStatusEnable->SetText(Say(Text::DApprisalUI36));
  goddessUseButton->SetText(Text::DApprisalUI37);
  dailyBoostLabelText->text(Say(Text::DApprisalUI31));
  dailyBoostLimitLabelText->text(Say(Text::DApprisalUI32));
  totalGoldEffect->active(false);
}

View::Values View::ValuesOf(const Packet& packet) {
  return {.total = packet.gain_base_gold + packet.gain_gold_pass_gold + packet.gain_goddess_gold +
                   packet.gain_gold_boost_gold,
          .base = packet.gain_base_gold,
          .passRate = packet.gain_gold_pass_gold_rate,
          .goddessRate = packet.gain_goddess_gold_rate,
          .boostRate = packet.gain_gold_boost_gold_rate,
          .goddessItem = packet.use_goddess_item_id,
          .canUseGoddess = true,
          .boostToday = packet.gold_boost_today_amount,
          .boostLimit = packet.gold_boost_gold_limit};
}

void View::ShowGold(const Ref<Label>& text, int64_t amount) {
  text->text(Format("{0:N0} {1}", amount, GameConstants::goldPrefix()));
}

void View::SetView(const Values& values) {
  ShowGold(totalGoldValueText, values.total);
  ShowGold(baseGoldValueText, values.base);
  premiumPassStatusEnable->object().active(values.passRate > 0);
  premiumPassStatusDisable->object().active(values.passRate <= 0);
  premiumPassValueText->text(Percent(values.passRate));

  auto* item = gr().itemData.Find(values.goddessItem);
  goddessIcon->object().active(item);
  if (item) goddessIcon->SetItemInfo(item);
  goddessStatusEnable->object().active(item);
  goddessUseButton->object().active(values.canUseGoddess && !item);
  goddessLabelText->text(item ? item->jpName : Say(Text::DApprisalUI30));
  goddessValueText->text(Percent(values.goddessRate));

  dailyBoostRoot->active(values.boostLimit >= 1);
  dailyBoostLimitValueText->text(
      Format("{0:N0} / {1:N0} {2}", values.boostToday, values.boostLimit, GameConstants::goldPrefix()));
  dailyBoostValueText->text(Percent(values.boostRate));
}

// --- counting up

void View::FinishAnimation() {
  animation.Stop();
  auto ended = std::exchange(onAnimationEnd, {});
  ended();
}

void View::SetViewWithAnimation(const Values& values, float delayTime, Function<void()> onEnd, Function<bool()> skips) {
  if (onAnimationEnd) FinishAnimation();
  onAnimationEnd = std::move(onEnd);
  animation = StartTask(Animate(values, delayTime, std::move(skips)));
}

Task View::Animate(Values values, float delayTime, Function<bool()> skips) {
  constexpr double countTime = 1, latestTotal = 3;
  totalGoldEffect->active(false);
  Values shown = values;
  shown.total = shown.base = 0;
  SetView(shown);
  double start = frameClock.gameTime;
  co_await Until([=] { return skips() || frameClock.gameTime >= start + delayTime; });

  if (values.base >= 1 && !skips()) {
    UISoundManager::PlaySound(UISoundManager::SoundType::GoldReceive);
    start = frameClock.gameTime;
    for (double passed = 0; passed < countTime && !skips(); passed = frameClock.gameTime - start) {
      ShowGold(baseGoldValueText, static_cast<int64_t>(passed * static_cast<double>(values.base)));
      co_await NextFrame();
    }
  }
  ShowGold(baseGoldValueText, values.base);

  // The effect says when it uncovers the total.
  auto uncovered = std::make_shared<bool>(false);
  totalGoldEffect->active(true);
  auto* events = totalGoldEffect->GetOrAdd<UIAnimationEventHandler>();
  events->onAnimationEvent.Add(this, [uncovered] { *uncovered = true; });
  TweenAlpha::Begin(*totalGoldEffect, 0, 1, 0.6f)->finished.Add(events, &UIAnimationEventHandler::GenericEvents);
  start = frameClock.gameTime;
  co_await Until([=] { return *uncovered || skips() || frameClock.gameTime >= start + latestTotal; });
  events->onAnimationEvent.Remove(this);
  UISoundManager::PlaySound(UISoundManager::SoundType::Decide);
  ShowGold(totalGoldValueText, values.total);
  auto ended = std::exchange(onAnimationEnd, {});
  ended();
}
