#include "battleroyale/EarnedGoldPanel.h"

#include "api/CommonUtil.h"
#include "items/ItemUtil.h"
#include "ui/framework/UIExtension.h"

void EarnedGoldPanel::Widgets(Template& t) {
  t(moneyImage, "moneyImage"), t(money.text, "money");
  t.optional(gemImage, "gemImage"), t.optional(gem.text, "gem");
}

void EarnedGoldPanel::Counter::Show(float rate) {
  shown = from + static_cast<int64_t>(static_cast<double>(to - from) * rate);
  if (text) text->text(CommonUtil::GetColoredAmountText(shown));
}

void EarnedGoldPanel::Counter::Finish() {
  from = to;
  Show(1);
}

void EarnedGoldPanel::Set(Counter& counter, int64_t value) {
  counter.to = value;
  if (!isDisplayEffects) counter.Finish();
}

void EarnedGoldPanel::SetMoney(int64_t value) { Set(money, value); }
void EarnedGoldPanel::SetGem(int32_t value) { Set(gem, value); }

void EarnedGoldPanel::EndEffect() {
  isDisplayEffects = false;
  for (auto* counter : {&money, &gem}) counter->Finish();
  for (auto& icon : {moneyImage, gemImage}) {
    if (icon) icon->object().localScale({1, 1, 1});
  }
}

void EarnedGoldPanel::OnPouchUpdated(const std::vector<InventoryListResponsePacket::Bag>& items) {
  int64_t total = ItemUtil::PriceOfWhatIsSold(items);
  if (!object().active()) return SetMoney(total);
  UIExtension::DoNextFrame(*this, [this, total] { SetMoney(total); });  // lets the pick-up's effect begin first
}
