#include "shop/ItemBuyController.h"

#include "api/CommonUtil.h"
#include "api/Items.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "avatar/AvatarViewer.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/items.h"
#include "core/wordings/shop.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/CountInput.h"

namespace {

constexpr const char* taskBlockKey = "ItemBuy";

/// Rows of a list. Their place, counted from 1, stands for the unique number that only items in a bag have.
ItemList::Bags Rows(const std::vector<ItemBuyData::BasketItemInfo>& items) {
  ItemList::Bags rows;
  for (auto& [item, stack] : items) {
    auto& row = rows.emplace_back();
    row.itemNo = item->itemNo, row.itemCount = stack;
    row.durabilityData.durability = row.durabilityData.max_durability = item->initialMaxDurability;
    row.itemUniqueNo = row.index = static_cast<int32_t>(rows.size());
  }
  return rows;
}

void FillList(ItemList& list, const ItemList::Bags& rows) {
  list.infoType = ItemDetailsIcon::InfoType::buy;
  list.AddRangeItem(rows, ItemList::SortKind::OLDER, false);
  list.ResetSelectingCell(true, true);
}

std::string Gold(int64_t amount, bool warn) {
  std::string text = CommonUtil::GetColoredAmountText(amount) + " " + GameConstants::goldPrefix();
  return warn ? "<color=red>" + text + "</color>" : text;
}

std::string Line(const ItemBuyData::BasketItemInfo& row) {
  return fmt::format("{} {}{}\n", row.itemElement->fullName(), Say(Text::Common_Multi_Char), row.stack);
}

const std::string& FailureText(ServerApiResult result) {
  switch (result) {
    case GAMEAPIRESULT_TOO_LOW_MONEY:
      return Say(Text::ShopBuyCountInputUI9);
    case GAMEAPIRESULT_TOO_MANY_AMOUNT:
      return Say(Text::ShopBuyCountInputUI10);
    case GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW:
    case GAMEAPIRESULT_INVENTRY_WEIGHT_OVER:
      return Say(Text::ShopBuyCountInputUI7);
    case GAMEAPIRESULT_TOO_MANY_MONEY:
    case GAMEAPIRESULT_TOO_LOW_AMOUNT:
    case GAMEAPIRESULT_DB_FAIL:
    case GAMEAPIRESULT_GM_PERMISSION_ERROR:
      return Say(Text::ShopBuyCountInputUI8);
    default:
      return Say(ReasonOf(result, Text::SystemUI1));
  }
}

}  // namespace

// --- the window

ItemBuyController* ItemBuyController::Create(int32_t shopNo) {
  auto* window = FrameWindowControllerAbstract::Create<ItemBuyController>("ItemBuyController");
  window->shopNo = shopNo;
  return window;
}

Task ItemBuyController::OnStarted() {
  itemBuyData = std::make_shared<ItemBuyData>(shopNo);
  {
    Connecting shown;
    co_await itemBuyData->InitTask();
  }
  AddCategory<ItemBuyContentView, ItemBuyContentViewController>(0, "", ItemBuyContentView::Path);
  SelectCategoryById(0);
}

void ItemBuyController::OnStartContent(CategoryInfo& category) {
  static_cast<ItemBuyContentViewController&>(*category.contentViewController).SetData(itemBuyData);
}

// --- its page

void ItemBuyContentView::Widgets(Template& t) {
  t(categoryIconScrollView, "categoryIconScrollView"), t(categoryIconToggleGroup, "categoryIconToggleGroup");
  t(categoryNameText, "categoryNameText"), t(recipeList, "recipeList");
  t(viewObj, "viewObj"), t(descriptionText, "descriptionText"), t(descSwitchButton, "descSwitchButton");
  t(avatarPreviewObj, "avatarPreviewObj"), t(avatarViewer, "avatarViewer");
  t(countInput, "countInput"), t(moveButton, "moveButton");
  t(detailDisplayToggle, "detailDisplayToggle"), t(detailDisplayToggleText, "detailDisplayToggleText");
  t(frameCountText, "frameCountText"), t(basketList, "basketList");
  t(amountTitleText, "amountTitleText"), t(amountValueText, "amountValueText");
  t(haveMoneyTitleText, "haveMoneyTitleText"), t(haveMoneyValueText, "haveMoneyValueText");
  t(buyButton, "buyButton");
}

void ItemBuyContentViewController::Run(Function<Task()> procedure) {
  if (taskBlockGroup.CheckBlock(taskBlockKey)) return;
  StartTask([this, procedure]() -> Task {
    auto busy = taskBlockGroup.Block(taskBlockKey);
    co_await procedure();
  });
}

void ItemBuyContentViewController::SetData(std::shared_ptr<ItemBuyData> shop) {
  data = std::move(shop);
  ItemBuyContentView& view = *contentView();
  SetUpTexts();
  view.recipeList->onClickCell.Add(this, [this](const Bag& item) { OnRecipeCell(item); });
  view.basketList->onClickCell.Add(this, [this](const Bag& row) { OnBasketCell(row); });
  view.buyButton->button()->clicked.Add(this, [this] { Run([this] { return OnBuyButtonTask(); }); });
  view.moveButton->button()->clicked.Add(this, [this] {
    if (move) move(contentView()->countInput->nowCount());
  });
  view.descSwitchButton->button()->clicked.Add(
      this, [this] { previewEnable(!contentView()->avatarPreviewObj->activeSelf()); });
  view.detailDisplayToggle->isOn(true);
  view.detailDisplayToggle->changed.Add(this, [this](bool on) { OnDetailToggled(on); });
  ShowNothing();
  ShowBasket();
  AddCategories();
}

void ItemBuyContentViewController::SetUpTexts() {
  ItemBuyContentView& view = *contentView();
  view.buyButton->SetText(Text::ShopBuyCountInputUI3);
  view.moveButton->SetText(Text::Label_ItemMove);
  view.amountTitleText->text(Say(Text::ShopBuyCountInputUI2));
  view.haveMoneyTitleText->text(Say(Text::Common_HaveGoldLabel));
  view.detailDisplayToggleText->text(Say(Text::ShopSellCountInputUI13));
}

void ItemBuyContentViewController::AddCategories() {
  ItemBuyContentView& view = *contentView();
  for (auto& category : data->contents) {
    auto* icon = UIUtil::CreateUI<ItemBuyCategoryIcon>(ItemBuyCategoryIcon::Path,
                                                       &view.categoryIconScrollView->content->object());
    icon->itemIcon->SetItemInfo(category.items.front());
    UIExtension::CanvasGroup(icon->object()).alpha(0.5f);
    icon->toggle->group(view.categoryIconToggleGroup.get());
    icon->toggle->changed.Add(icon, [this, icon, shown = &category](bool on) {
      UIExtension::CanvasGroup(icon->object()).alpha(on ? 1 : 0.5f);
      if (on) ShowCategory(*shown);
    });
  }
  auto& toggles = view.categoryIconToggleGroup->toggles();
  if (!toggles.empty()) toggles.front()->isOn(true);
}

void ItemBuyContentViewController::ShowCategory(const ItemBuyData::Category& category) {
  std::vector<ItemBuyData::BasketItemInfo> rows;
  for (auto* item : category.items) rows.push_back({item, 1});
  ItemList& list = *contentView()->recipeList;
  contentView()->categoryNameText->text(category.kinds.name());
  FillList(list, Rows(rows));
  if (isDetailOn()) list.OnClickCell(list.GetItem(1));
}

void ItemBuyContentViewController::ShowBasket() {
  ItemBuyContentView& view = *contentView();
  bool full = data->currentFrameCount() >= data->maxFrameCount, any = data->currentFrameCount() > 0;
  std::string count = fmt::format("{}/{}", data->currentFrameCount(), data->maxFrameCount);
  view.frameCountText->text(full ? "<color=red>" + count + "</color>" : count);
  view.amountValueText->text(Gold(data->amount, false));
  view.haveMoneyValueText->text(Gold(data->haveMoney, data->haveMoney < data->amount));
  view.buyButton->interactable(any);
  FillList(*view.basketList, Rows(data->basketItemInfoList));
}

// --- the chosen item

void ItemBuyContentViewController::OnRecipeCell(const Bag& row) {
  auto* item = row.itemElement();
  contentView()->basketList->ResetSelectingCell(true, true);
  auto add = [this, item](int32_t count) { Run([=, this] { return AddBasketTask(item, count); }); };
  isDetailOn() ? ShowItem(*item, 999, 1, add) : add(1);
}

void ItemBuyContentViewController::OnBasketCell(const Bag& row) {
  auto* item = row.itemElement();
  contentView()->recipeList->ResetSelectingCell(true, true);
  auto take = [this, item](int32_t count) { SubBasket(item, count); };
  if (isDetailOn()) return ShowItem(*item, row.itemCount, row.itemCount, take);
  // The list must not change while it tells of the tap.
  StartTask([take, count = row.itemCount]() -> Task {
    co_await NextFrame();
    take(count);
  });
}

void ItemBuyContentViewController::ShowItem(const ItemElement& item, int32_t most, int32_t count,
                                            Function<void(int32_t)> action) {
  ItemBuyContentView& view = *contentView();
  move = std::move(action);
  view.descriptionText->text(ItemDescriptionView::Summary(item));
  ShowPreview(item);
  view.countInput->minCount(1), view.countInput->maxCount(most), view.countInput->nowCount(count);
  view.countInput->object().active(true);
  view.moveButton->object().active(true);
}

void ItemBuyContentViewController::ShowPreview(const ItemElement& item) {
  ItemBuyContentView& view = *contentView();
  bool shown = item.isPrev() || item.isEmotion();
  view.descSwitchButton->object().active(shown);
  previewEnable(shown);
  if (item.isEmotion()) {
    auto* emotion = gr().emotionData.FindByItemNo(item.itemNo);
    view.avatarViewer->StartEmotion(emotion ? emotion->KeyGet() : 0);
  } else if (shown) {
    view.avatarViewer->PreviewStart(&item);
  }
}

void ItemBuyContentViewController::previewEnable(bool value) {
  ItemBuyContentView& view = *contentView();
  view.avatarPreviewObj->active(value);
  view.avatarViewer->enablePreview(value);
  view.descriptionText->object().active(!value);
  view.descSwitchButton->SetText(value ? Text::Label_Detail : Text::Label_Preview);
}

void ItemBuyContentViewController::ShowNothing() {
  ItemBuyContentView& view = *contentView();
  view.viewObj->active(isDetailOn());
  view.descriptionText->text(Say(Text::ItemSelectUI2));
  view.descSwitchButton->object().active(false);
  view.countInput->object().active(false);
  view.moveButton->object().active(false);
  previewEnable(false);
}

void ItemBuyContentViewController::OnDetailToggled(bool on) {
  ItemList& list = *contentView()->recipeList;
  ShowNothing();
  contentView()->basketList->ResetSelectingCell(true, true);
  if (!on || list.GetAllItems().empty()) return;
  list.OnClickCell(list.GetItem(std::max<int64_t>(1, list.selectingCellItemUniqueNo())));
}

// --- the basket

Task ItemBuyContentViewController::AddBasketTask(const ItemElement* item, int32_t value) {
  using Result = ItemBuyData::AddBasketResult;
  Result result = data->AddBasket(*item, value);
  if (result == Result::Success) ShowBasket();
  if (result == Result::NotEnoughMoney) co_await ShowOk({.message = Say(Text::ShopBuyCountInputUI9)});
  if (result == Result::NotEnoughFrameCount) co_await ShowOk({.message = Say(Text::WarehouseDepositUI20)});
}

void ItemBuyContentViewController::SubBasket(const ItemElement* item, int32_t value) {
  if (taskBlockGroup.CheckBlock(taskBlockKey)) return;
  ItemList& list = *contentView()->basketList;
  int64_t chosen = list.selectingCellItemUniqueNo();
  data->SubBasket(*item, value);
  ShowBasket();
  if (!isDetailOn()) return;
  int32_t rows = data->currentFrameCount();
  rows ? list.OnClickCell(list.GetItem(std::clamp<int64_t>(chosen, 1, rows))) : ShowNothing();
}

Task ItemBuyContentViewController::OnBuyButtonTask() {
  if (data->basketItemInfoList.empty()) co_return;
  if (data->haveMoney < data->amount) {
    co_return co_await ShowOk({.title = Say(Text::ShopMainBuyUI4), .message = Say(Text::ShopBuyCountInputUI9)});
  }
  std::string question;
  for (auto& row : data->basketItemInfoList) question += Line(row);
  question += "\n" + Say(Text::BuybackShopUI6);
  if (!co_await AskYesNo({.title = Say(Text::StreetStallBuyConfirmUI4), .message = question})) co_return;
  co_await BuyTask(data->basketItemInfoList);
  Connecting shown;
  co_await data->InitTask();
  ShowBasket();
  if (!contentView()->recipeList->selectingCellItemUniqueNo()) ShowNothing();
}

Task ItemBuyContentViewController::BuyTask(std::vector<ItemBuyData::BasketItemInfo> rows) {
  std::string bought, failure;
  int64_t money = data->haveMoney;
  {
    Connecting shown;
    for (auto& row : rows) {
      auto answer = co_await CommonApi::BuyItemStart(row.itemElement->itemNo, row.stack);
      bool isBought = answer && answer->result == GAMEAPIRESULT_OK;
      if (!answer) {  // what was paid for is bought
        co_await data->InitTask();
        isBought = data->haveMoney < money;
      }
      if (!isBought) {
        failure = FailureText(ResultOf(answer)) + "\n\n";
        break;
      }
      money -= row.itemElement->buyPrice * row.stack;
      bought += Line(row);
      data->SubBasket(*row.itemElement, row.stack);
      UISoundManager::PlaySound(UISoundManager::SoundType::Buy);
    }
  }
  std::string message = failure.empty()  ? Say(Text::ShopBuyCountInputUI6)
                        : bought.empty() ? failure
                                         : failure + bought + Say(Text::ShopBuyCountInputUI6);
  co_await ShowOk({.title = Say(Text::ShopMainBuyUI4), .message = message});
}
