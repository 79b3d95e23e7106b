#include "improvement/RandomStatusRecovery.h"

#include "battleroyale/ApprisalGoldBoostView.h"
#include "battleroyale/UseItemController.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/improvement.h"
#include "core/wordings/items.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "improvement/RandomStatusRelotteryData.h"
#include "items/ItemCellDispData.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/AnswerOf.h"
#include "ui/widgets/dialogs/DetailDialogs.h"

namespace {

/// How many percent of its draws an item gets back.
std::pair<int32_t, int32_t> PercentOf(int32_t itemNo) {
  for (auto* row : gr().constData.FindList("RandomStatusRelotteryRecoverItem")) {
    if (row->GetValue(0, 0) == itemNo) return {row->GetValue(1, 0), row->GetValue(2, 0)};
  }
  return {};
}

ItemCellDispData WithDraws(const InventoryListResponsePacket::Bag& item) {
  ItemCellDispData data(item);
  data.values = {
      ItemDescriptionView::GetRelotteryText(item.relotteryData.left_amount, item.relotteryData.amount_limit)};
  return data;
}

}  // namespace

class RandomStatusRelotteryRecoverItemSelectController : public UseItemController {
 public:
  static auto* Create(std::shared_ptr<RandomStatusRelotteryData> data, Function<void(int32_t)> dest) {
    auto* controller = Open<RandomStatusRelotteryRecoverItemSelectController>(std::move(dest));
    controller->data = std::move(data);
    controller->dialog->goldCautionText->object().active(false);
    controller->dialog->goldBoostView->object().active(false);
    std::vector<int32_t> items;
    for (auto* row : gr().constData.FindList("RandomStatusRelotteryRecoverItem")) items.push_back(row->GetValue(0, 0));
    controller->StartTask(controller->Init({.title = Text::DRandomStatusRelotteryUI22,
                                            .none = Text::DRandomStatusRelotteryUI27,
                                            .choose = Text::DRandomStatusRelotteryUI23,
                                            .chosen = Text::DRandomStatusRelotteryUI24,
                                            .shopHint1 = Text::DRandomStatusRelotteryUI32,
                                            .shopHint2 = Text::DRandomStatusRelotteryUI33,
                                            .effect = Text::DRandomStatusRelotteryUI29,
                                            .use = Text::DRandomStatusRelotteryUI25},
                                           std::move(items), gr().constData.relotteryRecoverCategoryCode()));
    return controller;
  }

 protected:
  std::string DescriptionOf(int32_t itemNo) const override {
    auto [least, most] = PercentOf(itemNo);
    return least == most ? Say(Text::DRandomStatusRelotteryUI31, least)
                         : Say(Text::DRandomStatusRelotteryUI30, least, most);
  }
  void ShowEffect() override {
    int32_t limit = data->target.relotteryData.amount_limit;
    auto draws = [limit](int32_t percent) { return Format("{0:N0}", std::max(1, limit * percent / 100)); };
    auto [least, most] = PercentOf(chosenItemNo());
    dialog->goldValueText->text(
        !chosenItemNo() ? Say(Text::DRandomStatusRelotteryUI35, "-", "-", limit)
                        : Say(least == most ? Text::DRandomStatusRelotteryUI35 : Text::DRandomStatusRelotteryUI34,
                              draws(least), draws(most), limit));
  }
  TaskOf<ServerApiResult> Use(int32_t itemNo) override { return data->Recover(itemNo); }

 private:
  std::shared_ptr<RandomStatusRelotteryData> data;
};

Task RecoverDraws(std::shared_ptr<RandomStatusRelotteryData> data) {
  auto before = data->target;
  auto used = co_await AnswerOf<int32_t>(
      [&](auto answer) { return RandomStatusRelotteryRecoverItemSelectController::Create(data, answer); });
  if (!used) co_return;
  data->DumpItem(InventoryType::BAG, used, 1);
  constexpr auto normal = ItemDetailsIcon::InfoType::normal;
  co_await Gone(Ref(ItemChangeOkDialog::Create({},
                                               {.title = Say(Text::DRandomStatusRelotteryUI22),
                                                .message = Say(Text::DRandomStatusRelotteryUI26),
                                                .yesText = Say(Text::CloseUI1)},
                                               WithDraws(before), normal, WithDraws(data->target), normal)));
}
