#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "app/Services.h"
#include "core/Connecting.h"
#include "core/wordings/progress.h"
#include "core/wordings/shop.h"
#include "core/wordings/social.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/GlobalResources.h"
#include "progress/BattlePassDatas.h"
#include "resources/UISoundManager.h"
#include "shop/AgeConfirmationDialog.h"
#include "shop/PaidShopContentView.h"
#include "shop/PaidShopDialogs.h"
#include "shop/PremiumPassDatas.h"
#include "ui/framework/ConnectingDialog.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"

namespace {

/// Nothing for what the player has chosen.
const std::string* FailureOf(PurchaseErrorCode code) {
  switch (code) {
    case PurchaseErrorCode::None:
    case PurchaseErrorCode::UserCanceled:
      return nullptr;
    case PurchaseErrorCode::PurchaseError:
      return &Say(Text::GXShopItemBuyUI9);
    default:
      return &Say(Text::Shop_PaidForLater);
  }
}

const std::string& FailureOf(PurchaseResult result) {
  switch (result) {
    case PurchaseResult::SaleNot:
      return Say(Text::GXShopItemBuyUI15);
    case PurchaseResult::PointShortage:
      return Say(Text::GXShopItemBuyUI7);
    case PurchaseResult::PurchaseLimitOver:
      return Say(Text::GXShopItemBuyUI16);
    case PurchaseResult::Non:
      return Say(Text::Shop_Unconfirmed);
    default:
      return Say(Text::GXShopItemBuyUI9);
  }
}

}  // namespace

void PaidShopContentViewController::OnPurchase(int32_t amount) {
  if (taskBlockGroup.isBlocking() || !param->selectedProductDetail) return;
  ProductDetailData detail = *param->selectedProductDetail;
  if (detail.sku_id.empty()) {
    Run("PurchaseProduct", [=, this] { return PurchaseProduct(detail, amount); });
  } else if (param->Describe(*Find(detail.product_id)).billingData) {
    Run("PurchaseBilling", [=, this] { return PurchaseBilling(detail); });
  }
}

// --- with gems

TaskOf<bool> PaidShopContentViewController::Confirm(ProductDetailData detail, int32_t amount) {
  std::string message = Format(Say(Text::GXShopItemBuyUI28), detail.nonBreakName(), amount);
  if (param->PassOf(detail.product_id) == PassType::BattlePass) {
    auto* season = GameSystem::inst->battlePassDatas->season();
    message +=
        Format(Say(Text::BattlePassUI19), season ? CommonUtil::GetLimitStringFull(season->endDate) : std::string());
  }
  co_return co_await AskYesNo({.title = Say(Text::GXShopItemBuyUI6), .message = message});
}

Task PaidShopContentViewController::PurchaseProduct(ProductDetailData detail, int32_t amount) {
  if (!co_await Confirm(detail, amount)) co_return;
  CloseDetail();
  PurchaseResult result{};
  {
    Connecting shown;
    PaidShopController::purchasing = true;
    result = co_await PaidShopUtil::PurchaseExec(detail.product_id, amount, detail.product_discount_campaign_id);
    if (auto now = co_await PaidShopUtil::GetProductDetail(detail.product_id)) {
      bool isCounted = now->purchase_number > detail.purchase_number;
      if (result == PurchaseResult::Non) result = isCounted ? PurchaseResult::PurchaseOk : PurchaseResult::Fail;
      detail = *now;
    }
    co_await GameSystem::inst->gemManager->Update();
    if (result == PurchaseResult::PurchaseOk) {
      co_await PaidShopController::ReceiveStoreBox(param->sendToInventory, &param->inventoryDataController);
      co_await UpdatePasses(param->PassOf(detail.product_id));
    }
  }
  if (result != PurchaseResult::PurchaseOk) {
    co_return co_await ShowOk({.title = Say(Text::GXShopItemBuyUI6), .message = FailureOf(result)});
  }
  if (auto* product = Find(detail.product_id)) {
    product->purchase_number = detail.purchase_number;
    product->discount_price = detail.discount_price;
  }
  UpdateProduct(detail.product_id);
  co_await PurchaseSuccessDialog(detail);
}

// --- for money

TaskOf<bool> PaidShopContentViewController::BuyInStore(std::string sku) {
  struct Outcome {
    bool over = false, bought = false;
    PurchaseErrorCode error{};
  };
  auto outcome = std::make_shared<Outcome>();
  WebShopManager& store = Services::dnmWebShopManager();
  struct Wait {  // the shop may close in the middle of it
    Ref<WebShopManager> store;
    Ref<DirectionSkipPanel> skip;
    ~Wait() {
      if (store) store->Failer = {}, store->PurchaseEnd = {};
      if (skip) Destroy(&skip->object());
    }
  };
  store.Failer = [outcome](PurchaseErrorCode code) {
    if (code != PurchaseErrorCode::ConsumeError) outcome->over = true, outcome->error = code;  // that is the store's
  };
  store.PurchaseEnd = [outcome, sku](const billing::ProductData& product) {
    if (product.ProductId == sku) outcome->over = outcome->bought = true;
  };
  {
    Wait wait{&store, DirectionSkipPanel::Create([outcome] { outcome->over = true; }, CanvasManager::Layer::Dialog)};
    // Not the overlay over everything: the shop may take for ever to credit it, and a tap leaves the wait.
    UIUtil::CreateUI<ConnectingDialog>("UGUI/Common/ConnectingDialog", &wait.skip->object())->object().ToBack();
    store.Purchase(sku);
    while (!outcome->over) co_await NextFrame();
  }
  if (auto* failure = FailureOf(outcome->error)) {
    co_await ShowOk({.title = Say(Text::GXShopItemBuyUI6), .message = *failure});
  }
  co_return outcome->bought;
}

Task PaidShopContentViewController::PurchaseBilling(ProductDetailData detail) {
  CloseDetail();
  if (!co_await AgeConfirmationDialog::RegistAgeVerificationCodeAndParentConsent()) co_return;
  PaidShopController::purchasing = true;
  bool bought = co_await BuyInStore(detail.sku_id);
  {
    // Also after a purchase that the player didn't wait for.
    Connecting shown(0);
    co_await Collect();
    co_await UpdatePasses(param->PassOf(detail.product_id));
  }
  UpdateProduct(detail.product_id);
  if (bought) co_await PurchaseSuccessDialog(detail);
}

// --- afterwards

TaskOf<bool> PaidShopContentViewController::Collect() {
  bool hasMail = co_await PaidShopController::ReceiveStoreBox(param->sendToInventory, &param->inventoryDataController);
  co_await GameSystem::inst->gemManager->Update();
  if (auto store = co_await PaidShopUtil::GetPurchaseProduct()) param->billingProductDatas = std::move(*store);
  co_return hasMail;
}

Task PaidShopContentViewController::Refresh() {
  Connecting shown(0);
  if (co_await Collect()) {
    co_await GameSystem::inst->premiumPassDatas->Update();
    co_await GameSystem::inst->battlePassDatas->Update();
  }
  for (auto& product : productList) ShowProduct(product);
  param->restockDatas.Save();
  SortIcon();
}

Task PaidShopContentViewController::UpdatePasses(PassType type) {
  if (type == PassType::None) co_return;
  if (type == PassType::BattlePass) {
    co_await GameSystem::inst->battlePassDatas->Update();
  } else {
    co_await GameSystem::inst->premiumPassDatas->Update();
  }
}

void PaidShopContentViewController::UpdateProduct(int32_t productId) {
  auto* product = Find(productId);
  if (!product) return;
  ShowProduct(*product);
  param->restockDatas.Save();
  *std::ranges::find(param->productDatas, productId, &Product::product_id) = *product;
  SortIcon();
}

void PaidShopContentViewController::ShowProduct(const Product& product) {
  param->MarkSeen(product);
  iconList[product.product_id]->SetData(param->Describe(product));
}

Task PaidShopContentViewController::PurchaseSuccessDialog(ProductDetailData detail) {
  PassType type = param->PassOf(detail.product_id);
  if (type == PassType::None) {
    UISoundManager::PlaySound(UISoundManager::SoundType::BuyWebShop);
    co_return co_await Gone(Ref(PaidShopBoughtDialog::Create(detail, *param->imageManager)));
  }
  if (type == PassType::BattlePass) {
    co_return co_await ShowOk({.title = Say(Text::BattlePassUI2), .message = Say(Text::BattlePassUI11)});
  }
  auto pass = static_cast<PremiumPassType>(type);
  std::string message = fmt::format("{}{}\n{}", Say(Text::GXShopItemBuyUI29), PremiumPassDatas::GetEffectText(pass),
                                    GameSystem::inst->premiumPassDatas->GetExpireText(pass));
  co_await ShowOk({.title = PremiumPassDatas::GetPassName(pass), .message = message});
}
