#include "progress/LoginBonusUtil.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/LoginBonusData.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"

namespace {
/// Counts 1, 2, … last, 1, 2, …
int32_t DayOfRound(int32_t day, int32_t last) { return last < 1 ? day : (day - 1) % last + 1; }
}  // namespace

int32_t LoginBonusUtil::GetFinalDay(int32_t bonus_id) {
  auto* last = gr().loginBonusDetailData.GetFinalDay(bonus_id);
  return last ? std::max<int32_t>(1, last->day) : 360;
}
int32_t LoginBonusUtil::GetTotalGainCount(int32_t bonus_id, int32_t total_gain) {
  return total_gain == 0 ? 1 : DayOfRound(total_gain, GetFinalDay(bonus_id));
}
int32_t LoginBonusUtil::GetGainCount(int32_t total_gain) {
  return total_gain == 0 ? 0 : DayOfRound(total_gain, continuousLoginBonusMaxCount);
}

std::vector<LoginBonusExtractionData> LoginBonusUtil::ExtractionLoginBonusData(const LoginBonusDetailElement* day) {
  using Kind = LoginBonusExtractionKind;
  if (!day) return {};
  std::vector<LoginBonusExtractionData> rewards;
  if (day->shop_coin > 0) rewards.push_back({Kind::MagicStone, nullptr, day->shop_coin});
  for (auto [no, amount] : {std::pair(day->item_no_1, day->item_amount_1),
                            {day->item_no_2, day->item_amount_2},
                            {day->item_no_3, day->item_amount_3},
                            {day->item_no_4, day->item_amount_4}}) {
    if (no <= 0 || amount <= 0) continue;
    auto* item = gr().itemData.Find(no);
    rewards.push_back(item ? LoginBonusExtractionData{Kind::Item, item, amount} : LoginBonusExtractionData());
  }
  if (day->gold > 0) rewards.push_back({Kind::Gold, nullptr, day->gold});
  return rewards;
}

ItemGetDialog* LoginBonusUtil::CreateLoginBonusDialog(const std::string& title, const std::string& message,
                                                      const LoginBonusDetailElement* day) {
  auto* dialog = ItemGetDialog::CreateItemGet(
      {}, {.title = title, .message = message, .bgType = DialogBase::BackgroundType::Blur});
  dialog->AddItem(ExtractionLoginBonusData(day));
  return dialog;
}
