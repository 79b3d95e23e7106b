/*
 * Shows one shop product in detail and reports what the player chooses, leaving the purchase
 * itself to whoever listens to the events. Create attaches the controller to the dialog and hooks
 * up its controls; SetData then fills everything in for one product. The chosen amount lives in a
 * GemPurchase: the buttons and the text field change it through Set, and UpdatePrice redraws the
 * price, the piece counts and the buttons from it. Products that are free or sold for money have
 * no GemPurchase, so the amount handling skips them.
 */
#include "shop/PaidShopDetailDialog.h"

#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "avatar/AvatarViewer.h"
#include "core/Wordings.h"
#include "core/wordings/items.h"
#include "core/wordings/shop.h"
#include "core/wordings/widgets.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/items/ItemAmountIcon.h"

namespace {

int64_t Balance(PaidShopIcon::ConsumeType type) {
  const GemManager::GemData& gems = GameSystem::inst->gemManager->data;
  if (type == PaidShopIcon::ConsumeType::PaidCoin) return gems.paidGem();
  return type == PaidShopIcon::ConsumeType::FreeCoin ? gems.freeGem : gems.gem;
}

/// How many can be bought now. What is on sale is sold one at a time.
int32_t StockOf(const PaidShop::ProductData& product, bool isSale) {
  // An unlimited product has no count to run down, so its purchase_limit, which is at least
  // UnlimitedCount, serves as the stock.
  int32_t remaining =
      product.purchase_limit < PaidShopUtil::UnlimitedCount ? product.remaining() : product.purchase_limit;
  return isSale ? std::min(remaining, 1) : remaining;
}

}  // namespace

// With a balance of 1000, a price of 300 and a stock of 10, affordable is 3, so a wanted 5 becomes
// 3 and a wanted 0 becomes 1. With a balance of 100 affordable is 0 and the amount still stays 1;
// canBuy then refuses it, as 300 exceeds 100. The inner max keeps the upper bound from falling
// below 1, which std::clamp doesn't allow.
void GemPurchase::Set(int64_t wanted) {
  int64_t affordable = finalPrice() ? balance / finalPrice() : 0;
  int64_t most = std::min({affordable, int64_t{stock}, int64_t{maxStackLimitAmount}});
  amount = static_cast<int32_t>(std::clamp(wanted, int64_t{1}, std::max(int64_t{1}, most)));
}

// --- the dialog

void PaidShopDetailDialog::Widgets(Template& t) {
  DialogBase::Widgets(t);
  t(titleText, "titleText", Title);
  t(iconComponent, "iconComponent"), t(itemListScrollRect, "itemListScrollRect");
  t(decriptScrollRect, "decriptScrollRect"), t(descriptionText, "descriptionText");
  t(previewRoot, "previewRoot"), t(preview, "preview");
  t(buyAmountRoot, "buyAmountRoot"), t(buyAmountText, "buyAmountText");
  t(minusButton2, "minusButton2"), t(minusButton, "minusButton");
  t(plusButton, "plusButton"), t(plusButton2, "plusButton2");
  t(detailSwitchButton, "detailSwitchButton"), t(cancelButton, "cancelButton"), t(buyButton, "buyButton");
}

void PaidShopDetailDialog::OnCreated() {
  DialogBase::OnCreated();
  SetBackgroundType(BackgroundType::TintButton);
}

bool PaidShopDetailDialog::OnBackKey() {
  // Goes through the button, so the back key raises the same onClickCancel as a click does.
  cancelButton->button()->Click();
  return true;
}

// --- its controller

PaidShopDetailDialogController* PaidShopDetailDialogController::Create(PaidShopDetailDialog* dialog) {
  auto* controller = dialog->object().GetOrAdd<PaidShopDetailDialogController>();
  controller->dialog = dialog;
  controller->Init();
  return controller;
}

void PaidShopDetailDialogController::Init() {
  int32_t less = gr().constData.GetValue("ShopDoubleAddButtonCount", 0, -10);
  int32_t more = gr().constData.GetValue("ShopDoubleAddButtonCount", 1, 10);
  for (auto [button, step] : {std::pair(dialog->minusButton, -1), std::pair(dialog->plusButton, 1),
                              std::pair(dialog->minusButton2, less), std::pair(dialog->plusButton2, more)}) {
    button->clicked.Add(this, [this, step] { Step(step); });
  }
  dialog->buyAmountText->ended.Add(this, [this](const std::string& text) {
    // Text that is no number leaves the amount as it was. UpdatePrice runs either way and writes
    // the valid amount back into the field.
    auto number = ParseNumber<int32_t>(text);
    if (purchase && number) purchase->Set(*number);
    UpdatePrice();
  });
  dialog->cancelButton->button()->clicked.Add(this, [this] { onClickCancel(); });
  dialog->backgroundButton()->clicked.Add(this, [this] { onClickCancel(); });
  // Without a GemPurchase there is no amount to choose, so one is reported.
  dialog->buyButton->button()->clicked.Add(this, [this] { onClickBuy(purchase ? purchase->amount : 1); });
  dialog->buyButton->SetText(Text::GXShopItemBuyUI1);
  dialog->detailSwitchButton->button()->clicked.Add(this, [this] { previewEnable(!previewEnable()); });
}

// The order matters. The GemPurchase must be new before SetContents, because SetItem narrows its
// limit through Holds, and the description must be set before SetPreview, which hides the text
// area when it is empty. SetAmount comes before ShowButtons, which reads the stock.
void PaidShopDetailDialogController::SetData(const Param& param) {
  const ProductDetailData& detail = param.detailData;
  dialog->titleText->text(Format(Say(Text::GXShopMainUI15), detail.nonBreakName()));
  dialog->descriptionText->text(detail.explain1);
  dialog->iconComponent->SetData(param);
  purchase.reset();
  if (!param.isBilling() && detail.price) purchase.emplace();
  SetPreview(SetContents(detail));
  if (param.isBilling() && param.productInfo) {
    SetGem(param.productInfo->paid_coin, Text::GXShopMainUI2);
    SetGem(param.productInfo->free_coin, Text::GXShopMainUI3);
  }
  SetAmount(param);
  bool buyable =
      param.isBilling() ? param.productInfo && param.productInfo->is_purchasable : param.data->remaining() > 0;
  buyable = buyable && PaidShopIcon::CanBuyPass(param.passType);
  // A product on sale has a stock of 1 at most, so it gets no amount field; neither does a pass.
  ShowButtons(buyable, purchase && purchase->stock > 1 && param.passType == PassType::None);
}

void PaidShopDetailDialogController::ShowButtons(bool buyable, bool withAmount) {
  dialog->buyButton->object().active(buyable);
  dialog->buyAmountRoot->active(buyable && withAmount);
  dialog->cancelButton->SetText(buyable ? Text::CancelUI1 : Text::CloseUI1);
}

// Raises no onClickCancel. A second call does nothing, but the other methods use the dialog
// unchecked and must not be called afterwards.
void PaidShopDetailDialogController::Dispose() {
  if (dialog) dialog->Close();
  dialog = nullptr;
}

// --- what is in a pack

std::vector<const ItemElement*> PaidShopDetailDialogController::SetContents(const ProductDetailData& detail) {
  std::vector<const ItemElement*> items;
  auto add = [&](int32_t itemNo, int32_t stack) {
    // An item number that isn't in the table is left out of both the icons and the preview.
    auto* item = gr().itemData.Find(itemNo);
    if (!item) return;
    SetItem(*item, stack);
    items.push_back(item);
  };
  for (auto& content : detail.product_contents) add(content.game_id, content.stack);
  // A product without a list of contents is itself the one item in the pack.
  if (detail.product_contents.empty()) add(detail.game_id, detail.stack);
  return items;
}

void PaidShopDetailDialogController::SetItem(const ItemElement& item, int32_t stack) {
  auto* icon = ItemAmountIconButton::Create(&dialog->itemListScrollRect->content->object());
  icon->itemIcon->SetItemInfo(&item);
  if (item.isGoldCoupon()) {
    // A gold coupon is shown as the gold it brings: 3 coupons worth 1000 each appear as 3000. It
    // doesn't react to clicks and doesn't limit the number of packs.
    iconList.push_back({icon, stack * item.sellPriceGold, &ItemAmountIconButton::SetMoney});
  } else {
    icon->id = item.itemNo;
    icon->onClick.Add(this, [this](auto* clicked) { onClickItemIcon(clicked->id); });
    // The tightest content wins: with 100 pieces in a pack, 999999 / 100 allows 9999 packs, and
    // another content with 300 pieces lowers that to 3333.
    if (purchase && stack > 1 && item.maxStack > 1) purchase->Holds(stack);
    iconList.push_back({icon, stack});
  }
  auto& [button, amount, money] = iconList.back();
  money ? (button.get()->*money)(amount) : button->amountText->text(std::to_string(amount));
}

// These icons stay out of iconList, so UpdatePrice never multiplies them. They belong to products
// sold for money, which are bought one at a time.
void PaidShopDetailDialogController::SetGem(int32_t count, TextKey name) {
  if (count < 1) return;
  auto* icon = UIUtil::CreateUI<ItemAmountIconButton>("UGUI/PaidShop/PaidShopGem",
                                                      &dialog->itemListScrollRect->content->object());
  icon->SetMagicStone(count);
  icon->amountText->text(Format("{0}\n{1:N0}", Say(name), count));
}

void PaidShopDetailDialogController::SetPreview(const std::vector<const ItemElement*>& items) {
  // The test for an empty list is needed because all_of is true when there is nothing to check.
  bool worn = !items.empty() && std::ranges::all_of(items, [](auto* item) { return item->isAvatar(); });
  dialog->detailSwitchButton->object().active(worn);
  previewEnable(worn);
  if (!worn) return;
  int32_t weapon = 0, head = 0, top = 0, bottom = 0;
  std::array<int32_t, 8> accessories{};
  size_t count = 0;
  for (auto* item : items) {
    // The first item of each kind is worn and later ones are ignored; composite armor takes the
    // place of a top. Accessories beyond the eighth are dropped.
    if (item->isAvatarWeapon() && !weapon) weapon = item->itemNo;
    if (item->isHead() && !head) head = item->itemNo;
    if ((item->isTop() || item->isCompositeArmor()) && !top) top = item->itemNo;
    if (item->isBottom() && !bottom) bottom = item->itemNo;
    if (item->isAccessory() && count < accessories.size()) accessories[count++] = item->itemNo;
  }
  // Only a weapon that is the sole content is previewed unsheathed.
  dialog->preview->isSheathe(!(weapon && items.size() == 1));
  dialog->preview->PreviewStart(weapon, 0, head, top, bottom, accessories);
}

// Whether the preview is open is kept nowhere but in the active state of previewRoot, which the
// getter reads. The switch button names the view it leads to, not the current one.
void PaidShopDetailDialogController::previewEnable(bool value) {
  dialog->previewRoot->active(value);
  dialog->decriptScrollRect->object().active(!value && !dialog->descriptionText->text().empty());
  dialog->detailSwitchButton->SetText(value ? Text::Label_Detail : Text::Label_Preview);
}

// --- how many

void PaidShopDetailDialogController::SetAmount(const Param& param) {
  if (!purchase) return;
  purchase->unitPrice = param.detailData.price;
  purchase->discountPrice = param.detailData.discount_price;
  purchase->stock = StockOf(*param.data, purchase->discountPrice >= 1);
  purchase->balance = Balance(PaidShopIcon::GetConsumeType(*param.data));
  // Set works from the price, stock and balance, so they are filled in first.
  purchase->Set(1);
  UpdatePrice();
}

void PaidShopDetailDialogController::Step(int32_t step) {
  // At either end of the range the step is refused before the sound plays. A large step may
  // overshoot, and Set cuts it down: from 5, a step of -10 asks for -5 and gives 1.
  if (!purchase || (step < 0 ? purchase->amount <= 1 : purchase->amount >= purchase->stock)) return;
  UISoundManager::PlaySound(step < 0 ? UISoundManager::SoundType::Minus : UISoundManager::SoundType::Plus);
  purchase->Set(purchase->amount + step);
  UpdatePrice();
}

void PaidShopDetailDialogController::UpdatePrice() {
  if (!purchase) return;
  int32_t amount = purchase->amount;
  // Without a discount the second product is 0, which the icon takes as no sale.
  dialog->iconComponent->UpdatePrice(amount * purchase->unitPrice, amount * purchase->discountPrice);
  dialog->iconComponent->affordable(purchase->total() <= purchase->balance);
  dialog->buyAmountText->SetSilently(std::to_string(amount));
  for (auto& [icon, each, money] : iconList) {
    // The list holds the pieces of a single pack, so each redraw multiplies afresh: 300 in a pack
    // times 3 packs shows 900.
    money ? (icon.get()->*money)(each * amount) : icon->amountText->text(std::to_string(each * amount));
  }
  dialog->buyButton->interactable(purchase->canBuy());
  for (auto& button : {dialog->minusButton, dialog->minusButton2}) button->interactable(purchase->canTake());
  for (auto& button : {dialog->plusButton, dialog->plusButton2}) button->interactable(purchase->canAdd());
}
