/*
 * Decides whether and how a product can be bought and draws that on its tile. Param joins the
 * shop's own data with what the store reports; a product with a sku_id is sold for money and takes
 * its limits and price text from the store. SetData draws texts and colors and remembers the
 * picture's address, while RequestResource loads the picture, so it has to follow SetData. The
 * static checks also serve the detail dialog.
 */
#include "shop/PaidShopIcon.h"

#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/progress.h"
#include "core/wordings/shop.h"
#include "core/wordings/social.h"
#include "core/wordings/widgets.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"
#include "progress/BattlePassDatas.h"
#include "shop/PremiumPassDatas.h"
#include "ui/framework/UIUtil.h"

namespace {

/// Shows a text with what surrounds it, or nothing at all.
void Show(SceneObject& around, Label& label, const std::string& text) {
  label.text(text);
  around.active(!text.empty());
}

bool IsSeasonRunning() {
  // Without a season there is nothing running. The time comes from the server's clock manager.
  auto* season = GameSystem::inst->battlePassDatas->season();
  return season && season->InPeriod(SceneManager::serverTimeManager->EmulationTime());
}

}  // namespace

// --- what can be bought

int32_t PaidShopIcon::Param::remaining() const {
  if (!isBilling()) return std::max(0, data->remaining());
  if (!productInfo) return 0;
  // The first limit that is set decides, from the shortest period to the total. A limit of 0
  // counts as set: 0 left today gives 0, even if 5 are left this month.
  for (auto& limit : {productInfo->purchase_limit_today, productInfo->purchase_limit_weekly,
                      productInfo->purchase_limit_monthly, productInfo->purchase_limit}) {
    if (limit) return *limit;
  }
  return 0;
}

std::string PaidShopIcon::Param::resetType() const {
  // An own product names its reset, and an empty name means never. For a store product it follows
  // from which limits are set, the monthly one being asked first.
  if (!isBilling()) return data->reset_type.empty() ? PaidShopUtil::ResetType_Never : data->reset_type;
  if (productInfo && productInfo->purchase_limit_monthly) return PaidShopUtil::ResetType_Monthly;
  if (productInfo && productInfo->purchase_limit_weekly) return PaidShopUtil::ResetType_Weekly;
  if (productInfo && productInfo->purchase_limit_today) return PaidShopUtil::ResetType_Daily;
  return PaidShopUtil::ResetType_Never;
}

int32_t PaidShopIcon::Param::discount() const {
  if (isBilling() || data->price == 0 || data->discount_price < 1) return 0;
  // Rounds down: from 300 to 200 is 100 * 100 / 300, so 33 percent. From 300 to 299 gives 0, and
  // ShowPrice then shows no badge. The multiplication is done in 64 bits because a high price
  // times 100 may not fit in 32.
  return static_cast<int32_t>(int64_t{data->price - data->discount_price} * 100 / data->price);
}

bool PaidShopIcon::CanBuyPass(PassType type) {
  if (type == PassType::None) return true;
  if (type == PassType::BattlePass) {
    return IsSeasonRunning() && !GameSystem::inst->battlePassDatas->data().is_premium;
  }
  // The cast needs the remaining values of PassType to match those of PremiumPassType.
  return !GameSystem::inst->premiumPassDatas->Holds(static_cast<PremiumPassType>(type));
}

bool PaidShopIcon::Param::isBuyable() const {
  // A product sold for money also needs an answer from the store; until both parts are there it
  // can't be bought.
  if (isBilling() && !(billingData && productInfo && productInfo->is_purchasable)) return false;
  return (!isLimited() || remaining() > 0) && CanBuyPass(passType);
}

PaidShopIcon::ConsumeType PaidShopIcon::GetConsumeType(const PaidShop::ProductData& product) {
  // The order decides: a sku_id wins over any price, and a price of 0 wins over the coin code. A
  // code that is neither free nor paid means both kinds of gems.
  if (!product.sku_id.empty()) return ConsumeType::Billing;
  if (product.price == 0) return ConsumeType::Free;
  if (product.coin_expense_type_code == PaidShopUtil::CoinExpenseType_Free) return ConsumeType::FreeCoin;
  if (product.coin_expense_type_code == PaidShopUtil::CoinExpenseType_Paid) return ConsumeType::PaidCoin;
  return ConsumeType::BothCoin;
}

// --- how it looks

void PaidShopIcon::Widgets(Template& t) {
  t(backgroundImage, "backgroundImage"), t(iconImage, "iconImage"), t(nameText, "nameText");
  t(countLimitText, "countLimitText"), t(resetTimeText, "resetTimeText");
  t(timeLimitObject, "timeLimitObject"), t(timeLimitText, "timeLimitText");
  t(gemImage, "gemImage"), t(paidGemOnlyText, "paidGemOnlyText"), t(priceValueText, "priceValueText");
  t(salePopObject, "salePopObject"), t(salePopText, "salePopText");
  t(discountObject, "discountObject"), t(discountText, "discountText");
  t(newPopObject, "newPopObject"), t(newPopText, "newPopText");
  t(soldOut, "soldOut"), t(soldOutText, "soldOutText");
}

void PaidShopIcon::SetData(const Param& param) {
  const PaidShop::ProductData& product = *param.data;
  nameText->text(product.product_name);
  iconImageUrl = product.icon_img_url;
  ShowPrice(param);
  ShowLimits(param);
  Show(*salePopObject, *salePopText, product.timelimited_flg ? Say(Text::GXShopMainUI12) : "");
  // At most one badge is shown; new goes before recommended, and recommended before popular.
  const char* badge = product.new_flg ? "NEW" : product.recommend_flg ? "SPECIAL" : product.popular_flg ? "HOT" : "";
  Show(*newPopObject, *newPopText, badge);
  soldOut->active(!param.isBuyable());
  soldOutText->text(SoldOutText(param));
}

void PaidShopIcon::ShowPrice(const Param& param) {
  // Indexed by ConsumeType, so there must be one color for each value, in the order of the enum.
  constexpr Color colors[] = {look::good, look::link, look::lamp, look::link, look::ember};
  const PaidShop::ProductData& product = *param.data;
  ConsumeType type = GetConsumeType(product);
  backgroundImage->color(colors[static_cast<int32_t>(type)]);
  gemImage->object().active(type != ConsumeType::Free && type != ConsumeType::Billing);
  Show(paidGemOnlyText->object(), *paidGemOnlyText, type == ConsumeType::PaidCoin ? Say(Text::GXShopMainUI2) : "");
  int32_t discount = param.discount();
  Show(*discountObject, *discountText, discount ? fmt::format("{}% OFF", discount) : "");
  if (type == ConsumeType::Billing) {
    priceValueText->text(param.billingData ? param.billingData->PriceString : "");
  } else {
    UpdatePrice(product.price, product.price ? product.discount_price : 0);
  }
}

// Works on the numbers it is given, so the detail dialog can pass totals for several packs. On
// sale the old price stands small and struck through before the new one; a price of 0 shows a
// wording instead of a number.
void PaidShopIcon::UpdatePrice(int32_t price, int32_t discount_price) {
  std::string text = price ? CommonUtil::GetColoredAmountText(price) : Say(Text::GXShopMainUI1);
  if (price && discount_price >= 1) {
    text = fmt::format("<color=#8fa39b><size=80%><s>{}</s></size></color> {}", text,
                       CommonUtil::GetColoredAmountText(discount_price));
  }
  priceValueText->text(text);
}

void PaidShopIcon::ShowLimits(const Param& param) {
  const PaidShop::ProductData& product = *param.data;
  countLimitText->text(param.isLimited() ? Format(Say(Text::PaidShopUI21), param.remaining(), product.purchase_limit)
                                         : "");
  std::string reset = param.resetType();
  resetTimeText->text(reset == PaidShopUtil::ResetType_Daily     ? Say(Text::GXShopMainUI6)
                      : reset == PaidShopUtil::ResetType_Weekly  ? Say(Text::GXShopMainUI7)
                      : reset == PaidShopUtil::ResetType_Monthly ? Say(Text::GXShopMainUI8)
                                                                 : "");
  timeLimitText->text(CommonUtil::GetLimitString(product.sale_end_dt));
  // An empty text would keep its half of the row.
  resetTimeText->object().active(!resetTimeText->text().empty());
  timeLimitText->object().active(!timeLimitText->text().empty());
  // The row stays if either half has something to say: an end of sale or a regular reset.
  timeLimitObject->active(!timeLimitText->text().empty() || reset != PaidShopUtil::ResetType_Never);
}

std::string PaidShopIcon::SoldOutText(const Param& param) const {
  // A battle pass outside its season can't be bought either, but it hasn't been bought, so it
  // passes both pass checks and gets at most the text for a used-up limit.
  if (param.passType == PassType::BattlePass && IsSeasonRunning() && !CanBuyPass(param.passType)) {
    return Say(Text::BattlePassUI10);
  }
  if (param.passType != PassType::BattlePass && !CanBuyPass(param.passType)) {
    // Reached only while the player holds this pass, so the text can tell when it runs out.
    auto* pass = GameSystem::inst->premiumPassDatas->Find(static_cast<PremiumPassType>(param.passType));
    auto end = CommonUtilBase::UnixTimeStampToDateTime_msec(pass->pass_expire_time_span_ms);
    return Format(Say(Text::GXShopMainUI16), FormatDate(end, Say(Text::Common_TimeFormat)));
  }
  return param.isLimited() && param.remaining() < 1 ? Say(Text::GXShopMainUI19) : "";
}

void PaidShopIcon::RequestResource(PaidShopImageManager& manager) {
  iconImage->object().active(false);
  // The callback may use this because it lives only as long as picture, which belongs to the tile.
  // Asking again replaces picture and so drops the earlier callback. A failed load brings a null
  // texture and leaves the image hidden.
  picture = manager.RequestImage(PaidShopImageManager::ImageType::Icon, iconImageUrl, [this](auto texture) {
    if (!iconImage) return;
    iconImage->object().active(texture != nullptr);
    iconImage->texture(texture);
  });
}

// Gives up both the texture and the request, so an image that nobody else uses can be freed. The
// address is kept, and RequestResource can load it again.
void PaidShopIcon::ReleaseResource() {
  iconImage->object().active(false);
  iconImage->texture({});
  picture = {};
}

// --- the cell

void PaidShopIconCell::SetData(const PaidShopIcon::Param& param) {
  id = param.data->product_id;
  iconComponent->SetData(param);
}

void PaidShopIconCell::FadeIn(float duration, float delay) {
  // Made invisible at once, so that the tile doesn't show while the delay runs.
  UIExtension::CanvasGroup(object()).alpha(0);
  TweenAlpha::Begin(object(), 0, 1, duration, delay);
}
