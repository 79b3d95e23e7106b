#include "shop/ProductsRegist.h"

#include "api/Market.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/wordings/items.h"
#include "core/wordings/market.h"
#include "core/wordings/progress.h"
#include "core/wordings/widgets.h"
#include "data/DataText.h"
#include "equipment/ConsumableEquipChecker.h"
#include "items/ItemCellDispData.h"
#include "ui/framework/Dialogs.h"

using SoundType = UISoundManager::SoundType;

void ProductsRegistContentView::Widgets(Template& t) {
  ItemListContentView::Widgets(t);
  t(priceArea, "priceArea"), t(priceRangeText, "priceRangeText");
  t(priceLabel, "priceLabel"), t(priceValueInput, "priceValueInput");
  t(amountLabel, "amountLabel"), t(amountValueInput, "amountValueInput");
  t(registButton, "registButton");
}

// --- the list

Task ProductsRegistContentViewController::StartContent(Ref<FrameContentViewAbstract> page) {
  view = dynamic_cast<ProductsRegistContentView*>(page.get());
  view->priceArea->active(false);
  view->priceLabel->text(Say(Text::StreetStallInputUI6) + ":");
  view->amountLabel->text(Say(Text::StreetStallInputUI5) + ":");
  view->priceValueInput->placeholder(Say(Text::StreetStallInputUI2));
  view->amountValueInput->placeholder(Say(Text::StreetStallInputUI12));
  view->registButton->SetText(Text::StreetStallSellConfirmUI5);
  view->registButton->button()->clicked.Add(this, [this] { Run([this] { return OnRegistButtonTask(chosen); }); });
  for (auto& input : {view->priceValueInput, view->amountValueInput}) {
    input->ended.Add(this, [this](auto&) { OptimizeRegistSetting(); });
  }
  return MarketItemListController::StartContent(page);
}

Task ProductsRegistContentViewController::CreateItemList() {
  view->priceArea->active(false);
  registableData = co_await userMarketData->GetRegistableDataTask();
  for (auto& item : registableData.registableItemList) AddItem(item);
  UpdateRegistableCountText();
}

void ProductsRegistContentViewController::UpdateRegistableCountText() {
  int32_t most = userMarketData->registableNum;
  std::string text = fmt::format("{} {}{}{}", Say(Text::StreetStallSellSelectUI4), most - registableData.spaceNum,
                                 Say(Text::Common_Join_Char), most);
  view->FrameCountText()->text(registableData.spaceNum < 1 ? maxColorTag + text + endColorTag : text);
}

void ProductsRegistContentViewController::SortAndFiltering(SortKind kind, bool isOrderDesc, bool isUpdateScrollValue) {
  itemList()->Sort(kind, isOrderDesc, equipChecker.get());
  itemList()->MoveToFirstOrLast(true, true, true, true, true);  // what is in use comes last
  Filtering(isUpdateScrollValue);
  CheckDisplayableItem();
}

void ProductsRegistContentViewController::OnLoadCell(ItemCellDispData& cell, const Bag& item) {
  if (!CheckAvailable(item)) cell.invalidReasonText = " ";
  cell.overrideAmountText =
      Say(Text::StreetStallBuySearchPageUI58) + UserMarketUtil::Amount(static_cast<int64_t>(UnitPricesOf(item).most));
}

bool ProductsRegistContentViewController::CheckAvailable(const Bag& item) const {
  return !item.locked && !equipChecker->CheckConsumable(item.itemUniqueNo);
}

// --- an offer

ProductsRegistContentViewController::UnitPrices ProductsRegistContentViewController::UnitPricesOf(
    const Bag& item) const {
  double least = item.itemElement()->userMarketMinPrice, most = item.itemElement()->userMarketMaxPrice;
  return {least > 0 ? least : static_cast<double>(userMarketData->minPrice),
          most > 0 ? most : static_cast<double>(userMarketData->maxPrice)};
}

void ProductsRegistContentViewController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  chosen = item;
  bool available = item.itemUniqueNo && CheckAvailable(item);
  view->priceArea->active(available);
  if (!available) return;
  const ItemElement& element = *item.itemElement();
  double usual = std::floor((element.userMarketMinPrice + element.userMarketMaxPrice) * 0.5);
  view->priceValueInput->SetSilently(fmt::format("{:.0f}", usual));
  view->amountValueInput->SetSilently("1");
  auto [least, most] = UnitPricesOf(item);
  view->priceRangeText->text(element.userMarketMaxPrice > 0
                                 ? Format("{0}: {1:N0} - {2:N0}", Say(Text::StreetStallSellConfirmUI14),
                                          std::max(static_cast<int64_t>(least), userMarketData->minPrice),
                                          static_cast<int64_t>(most))
                                 : "");
  OptimizeRegistSetting();
}

void ProductsRegistContentViewController::OptimizeRegistSetting() {
  auto typed = [](Ref<InputField>& input, int64_t most) {
    int64_t value = std::max<int64_t>(1, std::min(ParseNumber<int64_t>(input->text()).value_or(0), most));
    input->SetSilently(std::to_string(value));
    return value;
  };
  auto amount = static_cast<int32_t>(typed(view->amountValueInput, chosen.itemCount));
  int64_t price = typed(view->priceValueInput, userMarketData->maxPrice);
  view->priceRangeText->color(Objection(chosen, price, amount) ? look::bad : look::mist);
}

std::optional<TextKey> ProductsRegistContentViewController::Objection(const Bag& item, int64_t price,
                                                                      int32_t amount) const {
  auto [least, most] = UnitPricesOf(item);
  double unit = static_cast<double>(price) / std::max(1, amount);
  if (unit < least) return Text::StreetStallSellConfirmUI18;
  if (unit > most) return Text::StreetStallSellConfirmUI17;
  if (price < userMarketData->minPrice) return Text::StreetStallSellConfirmUI15;
  if (price > userMarketData->maxPrice) return Text::StreetStallSellConfirmUI16;
  return {};
}

Task ProductsRegistContentViewController::OnRegistButtonTask(Bag item) {
  OptimizeRegistSetting();
  int64_t price = ParseNumber<int64_t>(view->priceValueInput->text()).value_or(0);
  int32_t amount = ParseNumber<int32_t>(view->amountValueInput->text()).value_or(0);
  auto objection = Objection(item, price, amount);
  if (!objection && registableData.spaceNum < 1) objection = Text::StreetStallInputUI15;
  if (objection) {
    co_await ShowOk({.title = Say(Text::Common_Confirm_Title), .message = Say(*objection)});
    co_return;
  }
  std::string question = equipChecker->IsUsedAnywhere(item.itemUniqueNo) ? Say(Text::ItemCheckUI6) + "\n\n" : "";
  int32_t share = userMarketData->buyCommission;
  question += fmt::format("{} x {}\n<b><color=red>{}: {}</color></b>\n\n{}{}\n\n{}", item.itemElement()->fullName(),
                          amount, Say(Text::StreetStallSelectUI11), UserMarketUtil::Amount(price),
                          share > 0 ? Say(Text::StreetStallSellConfirmUI3, share) + "\n" : "",
                          Say(Text::StreetStallSellConfirmUI12), Say(Text::StreetStallSellConfirmUI4));
  if (!co_await AskYesNo({.title = Say(Text::Common_Confirm_Title), .message = question})) co_return;
  ServerApiResult result;
  {
    Connecting shown;
    result = ResultOf(
        co_await ServerAPI::UserMarketRegistProducts({.itemUid = item.itemUniqueNo, .amount = amount, .price = price}));
  }
  int32_t space = registableData.spaceNum;
  co_await ResetItemList();
  ResetSelectingCell();  // a hasty second tap would offer the next thing
  view->priceArea->active(false);
  // Without an answer the offers tell.
  bool fine = result == GAMEAPIRESULT_OK || (result == GAMEAPIRESULT_TIMEOUT && registableData.spaceNum < space);
  co_await ShowResult(fine ? Text::StreetStallSellConfirmUI7 : ReasonOf(result, Text::StreetStallSellConfirmUI11),
                      fine ? SoundType::BuyOnExchange : SoundType::Error);
}
