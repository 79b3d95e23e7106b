#include "items/screens/ItemTrade.h"

#include "api/Account.h"
#include "api/CommonUtil.h"
#include "api/Items.h"
#include "app/GameConstants.h"
#include "core/Connecting.h"
#include "items/screens/ItemCell.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/ValueDialogs.h"

using Table = StringTable;
using Bag = InventoryListResponsePacket::Bag;

namespace {

const std::string& Word(Table::TableData key) { return Table::GetStringTable(key); }
std::string Quoted(const Bag& item, int32_t count) {
  return Format("「{0} x {1}」", item.itemElement()->fullName(), count);
}

/// The chosen count on the cell, with what it brings.
void SetItemAmounts(ItemCell& cell, int32_t count, int64_t price) {
  if (cell.StackText()) cell.StackText()->text(std::to_string(count));
  if (cell.amountText()) {
    cell.amountText()->text(CommonUtil::GetColoredAmountText(price * count) + " " + GameConstants::goldPrefix());
  }
}

}  // namespace

void WindowHider::Show(bool shown) {
  if (frame) UIUtil::Visible(&frame->object(), shown);
}

TaskOf<int32_t> AskItemCount(Bag item, int32_t most, Table::TableData title, Table::TableData message, bool sells) {
  auto answer = std::make_shared<int32_t>(0);
  CountInputOptions options;
  options.title = Word(title), options.message = Word(message);
  options.bgType = DialogBase::BackgroundType::Blur;
  options.minCount = 1, options.maxCount = options.nowCount = most;
  Ref<CountInputDialogWithItem> dialog = CountInputDialogWithItem::Create(
      [answer](CountInputResult result) { *answer = result.result ? result.inputCount : 0; }, options);
  ItemCellDispData data(item);
  ItemCell* cell = dialog->itemCell();
  cell->SetInfo(data);
  if (sells) {
    SetItemAmounts(*cell, most, data.sellAmount);
    dialog->countInput()->onValueChangedEvent.Add(
        cell, [cell, price = data.sellAmount](int32_t count) { SetItemAmounts(*cell, count, price); });
  }
  co_await Gone(dialog);
  co_return *answer;
}

TaskOf<int32_t> ItemCountConfirmAndSellTask(Bag item) {
  int32_t count = 1;
  if (item.itemCount >= 2) {
    count =
        co_await AskItemCount(item, item.itemCount, Table::ShopSellCountInputUI24, Table::ShopSellCountInputUI25, true);
  }
  if (count < 1) co_return 0;
  std::string price = std::to_string(item.itemElement()->sellPriceGold * count) + GameConstants::goldPrefix();
  bool agreed =
      co_await AskYesNo({.title = Word(Table::ShopSellCountInputUI5),
                         .message = Table::GetStringFormat(Table::ShopSellCountInputUI26, Quoted(item, count), price)});
  if (!agreed) co_return 0;

  auto connecting = std::make_unique<Connecting>();
  auto answer = co_await CommonApi::SelItemStart(item.itemUniqueNo, count);
  bool sold = answer && answer->result == GAMEAPIRESULT_OK;
  CommonApi::GetCharaMoneyStart();
  connecting.reset();
  co_await ShowOk({.title = Word(Table::ShopSellCountInputUI5),
                   .message = sold ? Table::GetStringFormat(Table::ShopSellCountInputUI6, Quoted(item, count) + "\n")
                                   : Word(Table::ShopSellCountInputUI7)});
  co_return sold ? count : 0;
}

TaskOf<int32_t> AskDestroyCount(Bag item) {
  int32_t count = 1;
  if (item.itemCount >= 2) {
    count = co_await AskItemCount(item, item.itemCount, Table::ItemDestroyUI1, Table::ItemDestroyUI2);
  }
  if (count < 1) co_return 0;
  bool agreed = co_await AskYesNo({.title = Word(Table::ItemDestroyUI5),
                                   .message = Table::GetStringFormat(Table::ItemCheckUI10, Quoted(item, count)) + "\n" +
                                              Word(Table::ItemCheckUI11)});
  co_return agreed ? count : 0;
}

Task ShowDestroyed(Bag item, int32_t count) {
  return ShowOk({.title = Word(Table::ItemDestroyEnterUI1),
                 .message = Table::GetStringFormat(Table::ItemDestroyEnterUI2, Quoted(item, count) + "\n")});
}

TaskOf<int32_t> ItemCountConfirmAndDestroyTask(Bag item) {
  using Result = InventoryDumpResponsePacket;
  int32_t count = co_await AskDestroyCount(item);
  if (count < 1) co_return 0;
  auto connecting = std::make_unique<Connecting>();
  auto answer = co_await Exchange<Result>(InventoryDumpRequestPacket{item.itemUniqueNo, count});
  connecting.reset();
  if (!answer) co_return 0;
  if (answer->inResult == Result::OK) {
    co_await ShowDestroyed(item, count);
    co_return count;
  }
  auto why = answer->inResult == Result::NG_EQUIP ? Table::ItemCheckUI16
             : answer->inResult == Result::NG_NON ? Table::ItemCheckUI17
                                                  : Table::ItemCheckUI15;
  co_await ShowOk({.title = Word(Table::ItemCheckUI4), .message = Word(why)});
  co_return 0;
}
