#include "shop/PaidShopController.h"

#include "api/CommonUtil.h"
#include "api/Equipment.h"
#include "api/Exchange.h"
#include "api/GameCommandApi.h"
#include "api/WebPages.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "app/InitGameSystem.h"
#include "app/Services.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/net.h"
#include "core/wordings/shop.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/SceneManager.h"
#include "hud/FrameWindow_Headers.h"
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"
#include "net/messages/Market.h"
#include "net/messages/Session.h"
#include "platform/XMLSettingService.h"
#include "progress/BattlePassDatas.h"
#include "resources/DownloadResourceBundle.h"
#include "shop/PaidShopContentView.h"
#include "shop/PremiumPassDatas.h"
#include "social/MailMenuWindow.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"

using Product = PaidShop::ProductData;

namespace {

/// Minutes of silence after which the server ends the session; 0 for the usual time.
void SetSessionTimeout(int32_t value) { GameCommandApi::RequestCommand("SetSesTimeout", value); }

}  // namespace

// --- the tab

void PaidShopFrameCategoryView::Widgets(Template& t) {
  FrameCategoryViewAbstract::Widgets(t);
  t(iconImage, "iconImage");
}

void PaidShopFrameCategoryView::RequestResource(PaidShopImageManager& manager, const std::string& iconImageUrl) {
  iconImage->object().active(false);
  picture = manager.RequestImage(PaidShopImageManager::ImageType::Category, iconImageUrl, [this](auto texture) {
    if (!texture || !iconImage) return;
    iconImage->texture(texture);
    iconImage->object().active(true);
  });
}

// --- what its parts share

const PaidShopUtil::StoreProduct* PaidShopController::Param::StoreOf(const Product& product) const {
  auto found = billingProductDatas.find(product.sku_id);
  return found == billingProductDatas.end() ? nullptr : &found->second;
}

PassType PaidShopController::Param::PassOf(int32_t productId) const {
  auto found = premiumPassProducts.find(productId);
  return found == premiumPassProducts.end() ? PassType::None : found->second;
}

PaidShopIcon::Param PaidShopController::Param::Describe(const Product& product) const {
  PaidShopIcon::Param result{.data = std::make_shared<Product>(product), .passType = PassOf(product.product_id)};
  if (product.sku_id.empty()) return result;
  auto* sold = Services::dnmWebShopManager().inappProductDataList().Find(product.sku_id);
  if (sold) result.billingData = *sold;
  if (auto* store = StoreOf(product)) result.productInfo = *store;
  return result;
}

UIManagerKind PaidShopController::uiManagerKind() const { return UIManagerKind::WEB_SHOP; }

PassType PaidShopController::PassTypeOf(const Product& product) {
  auto typeOf = [](int32_t itemNo) {
    auto* item = gr().itemData.Find(itemNo);
    if (!item) return PassType::None;
    if (item->itemSubKindType() == ItemElement::NewItemSubKind::BATTLE_PASS) return PassType::BattlePass;
    bool isPass = item->itemSubKindType() == ItemElement::NewItemSubKind::PREMIUM_PASS;
    return isPass ? static_cast<PassType>(item->generalValue1) : PassType::None;
  };
  PassType type = typeOf(product.game_id);
  for (auto& content : product.product_contents) {
    if (type == PassType::None) type = typeOf(content.game_id);
  }
  return type;
}

void PaidShopController::FilterlingProducts(Products& products) {
  auto& sold = Services::dnmWebShopManager().inappProductDataList();
  std::erase_if(products, [&](const Product& product) {
    if (product.sku_id.empty()) return false;
    auto* offer = sold.Find(product.sku_id);
    return !offer || !*offer;
  });
}

// --- opening

PaidShopController* PaidShopController::Create(bool sendInventory, Choice firstSelect, bool openProduct) {
  auto* window = FrameWindowControllerAbstract::Create<PaidShopController>("PaidShopController");
  window->param.imageManager = window->object().Add<PaidShopImageManager>();
  window->param.sendToInventory = sendInventory;
  window->firstSelect = std::move(firstSelect);
  window->openProduct = openProduct;
  return window;
}

PaidShopController* PaidShopController::CreateAndOpenCategory(const std::string& categoryCode, bool sendInventory) {
  return Create(
      sendInventory, [=](const Product& product) { return product.category_code == categoryCode; }, false);
}

PaidShopController* PaidShopController::CreateAndOpenProductId(int32_t productId, bool sendInventory) {
  return Create(
      sendInventory, [=](const Product& product) { return product.product_id == productId; }, true);
}

PaidShopController* PaidShopController::CreateAndOpenItemNo(int32_t itemNo, bool sendInventory) {
  auto holds = [=](const Product& product) {
    return itemNo && (product.game_id == itemNo ||
                      std::ranges::count(product.product_contents, itemNo, &PackContent::game_id) > 0);
  };
  return Create(sendInventory, holds, true);
}

Task PaidShopController::OnStarted() {
  auto busy = taskBlockGroup.Block("Init");
  SetSessionTimeout(60);
  if (std::string url = Services::operationSettingService().setting().sctaUrl.currentValue(); !url.empty()) {
    AddExtraCategory([this, url] { StartTask(ShowLegalNotice(url)); }, INT32_MIN, Say(Text::GXShopMainUI9));
  }
  ListenToStore();
  InitResult result = co_await Load();
  if (result != InitResult::Okay) {
    busy.Dispose();
    co_return co_await InitFailCloseTask(result);
  }
  AddCategories();
  SelectFirst();
}

/// What was paid for earlier is credited now, if the store or the shop couldn't do it then.
void PaidShopController::ListenToStore() {
  WebShopManager& store = Services::dnmWebShopManager();
  store.OpenDialog = [this](int32_t code, const std::string&, Function<void(int32_t)> choice) {
    if (choice) StartTask(AskAboutOtherAccount(code, std::move(choice)));
  };
  store.EnablePurchase() ? store.queryPurchases() : void(StartTask(InitGameSystem::OpenStore()));
}

Task PaidShopController::AskAboutOtherAccount(int32_t code, Function<void(int32_t)> choice) {
  std::string title = Say(Text::GXShopItemBuyUI6);
  if (code == WebShopManager::otherAccount) {
    bool isWanted = co_await AskYesNo({.title = title, .message = Say(Text::Shop_OtherAccount)});
    co_return choice(isWanted);
  }
  co_await ShowOk({.title = title, .message = Say(Text::Shop_OtherAccountWaiting)});
  choice(0);
}

TaskOf<PaidShopController::InitResult> PaidShopController::Load() {
  Connecting shown;
  if (co_await PaidShopUtil::GetIsGXShopMaintenance()) co_return InitResult::Maintenance;
  if (co_await CommonUtil::CheckKestroSettingTask(true)) co_return InitResult::Fail_DatUpdated;
  co_await SceneManager::serverTimeManager->UpdateSeverTimeChace();
  if (!co_await GameSystem::inst->gemManager->Update()) co_return InitResult::Fail_GetGem;
  InitResult result = co_await LoadProducts();
  if (result != InitResult::Okay) co_return result;
  // The characters of the previews move.
  co_await Until([] { return !SceneManager::dlResourceBundle || SceneManager::dlResourceBundle->IsDoneLoadSysmotion; });
  co_await param.inventoryDataController.Initialize();
  param.itemDetailWindow.haveAmount = [this](int32_t itemNo) {
    return param.inventoryDataController.GetPossessionCount(itemNo);
  };
  co_return InitResult::Okay;
}

TaskOf<PaidShopController::InitResult> PaidShopController::LoadProducts() {
  auto categories = co_await PaidShopUtil::GetProductCategory();
  if (!categories) co_return InitResult::Fail_GetProductCategory;
  auto products = co_await PaidShopUtil::GetProduct();
  if (!products) co_return InitResult::Fail_GetProductInfo;
  param.productCategoryDatas = std::move(*categories);
  param.productDatas = std::move(*products);
  if (auto store = co_await PaidShopUtil::GetPurchaseProduct()) param.billingProductDatas = std::move(*store);
  param.restockDatas.Load();
  param.restockDatas.RemoveDiscontinueProduct(param.productDatas);
  FilterlingProducts(param.productDatas);
  for (auto& product : param.productDatas) {
    PassType type = PassTypeOf(product);
    if (type != PassType::None) param.premiumPassProducts[product.product_id] = type;
  }
  co_return InitResult::Okay;
}

Task PaidShopController::InitFailCloseTask(InitResult result) {
  DialogOptions options{.title = Say(Text::SystemUI38),
                        .message = fmt::format("{}\n[code:{}]", Say(Text::SystemUI1), static_cast<int32_t>(result)),
                        .bgType = DialogBase::BackgroundType::InvisibleButton};
  if (result == InitResult::Maintenance) {
    options.title = Say(Text::GXShopMainUI17), options.message = Say(Text::GXShopMainUI18);
  } else if (result == InitResult::Fail_DatUpdated) {
    options.title = Say(Text::ApplicationMasterUpdateTitle), options.message = Say(Text::ApplicationMasterUpdateText);
  }
  co_await ShowOk(options);
  if (result == InitResult::Fail_DatUpdated) NetManager::inst->LogoutStart();
  Close();
}

void PaidShopController::AddCategories() {
  for (int32_t i = 0; i < std::ssize(param.productCategoryDatas); ++i) {
    const ProductCategoryData& category = param.productCategoryDatas[static_cast<size_t>(i)];
    if (!std::ranges::count(param.productDatas, category.category_code, &Product::category_code)) continue;
    std::string title = category.category_name;
    if (title.empty()) title = Say("GXShopCategory_" + category.category_code);
    auto& tab = AddCategory<PaidShopContentView, PaidShopContentViewController>(i, title, PaidShopContentView::Path);
    tab.categoryView->newImage->object().active(AnyRestock(category.category_code));
    static_cast<PaidShopFrameCategoryView&>(*tab.categoryView)
        .RequestResource(*param.imageManager, category.icon_img_url);
  }
}

void PaidShopController::SelectFirst() {
  const Product* first = nullptr;
  if (firstSelect) {
    auto found = std::ranges::find_if(param.productDatas, [this](auto& product) { return firstSelect(product); });
    if (found != param.productDatas.end()) first = &*found;
  }
  if (first && openProduct) param.firstSelectProduct = first->product_id;
  for (auto& category : categoryInfoList()) {
    if (category->isExtra) continue;
    bool wanted =
        !first || param.productCategoryDatas[static_cast<size_t>(category->id)].category_code == first->category_code;
    if (wanted) return SelectCategoryById(category->id);
  }
}

// --- the window

FrameWindowAbstract* PaidShopController::CreateFrameWindow() {
  return FrameWindowAbstract::Create<PaidShopFrameWindow>("UGUI/FrameWindow/PaidShopFrameWindow");
}

FrameCategoryViewAbstract* PaidShopController::CreateCategory(CategoryInfo& category) {
  if (category.isExtra) return FrameWindowController::CreateCategory(category);
  return UIUtil::CreateUI<PaidShopFrameCategoryView>("UGUI/FrameWindow/PaidShopFrameCategoryView");
}

void PaidShopController::OnStartContent(CategoryInfo& category) {
  param.selectedCategoryIndex = category.id;
  static_cast<PaidShopContentViewController&>(*category.contentViewController).Init(param);
  category.categoryView->newImage->object().active(false);
}

void PaidShopController::GoBack() {
  param.restockDatas.Save();
  FrameWindowController::GoBack();
}

void PaidShopController::OnDestroyed() {
  FrameWindowController::OnDestroyed();
  if (param.detailDialog) param.detailDialog->Dispose();
  MainMenuExec::SetNoticeState(UIManagerKind::WEB_SHOP, AnyRestock());
  SetSessionTimeout(0);
  Services::dnmWebShopManager().OpenDialog = {};
}

Task PaidShopController::ShowLegalNotice(std::string url) {
  if (!canGoBack()) co_return;
  auto busy = taskBlockGroup.Block("SCTATask");
  co_await CommonUtil::CreateAndOpenWebView(url);
}

bool PaidShopController::AnyRestock(const std::string& categoryCode) const {
  return std::ranges::any_of(param.productDatas, [&](const Product& product) {
    return (categoryCode.empty() || product.category_code == categoryCode) && param.IsRestock(product);
  });
}

// --- what was bought

TaskOf<bool> PaidShopController::ReceiveStoreBox(bool toInventory, InventoryDataController* inventory) {
  auto answer = co_await Exchange<ShopStoreBoxReceiveResponsePacket>(ShopStoreBoxReceiveRequestPacket{toInventory});
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return false;
  if (!answer->create_mail_no_array.empty()) {
    MainMenuExec::SetNoticeState(UIManagerKind::MAIL, true);
    MailNotifyWindow::SetNotifyFlag(MailBoxCategory_Shop, true);
  }
  if (toInventory && inventory && answer->change_item_packet_list) {
    std::vector<const ItemElement*> items;
    for (auto& item : *answer->change_item_packet_list) {
      if (item.itemElement()) items.push_back(item.itemElement());
    }
    co_await inventory->Load(CommonUtil::GetInventoryTypes(items));
  }
  purchasing = false;
  co_return !answer->create_mail_no_array.empty();
}

Task PaidShopController::SendShopbox() {
  bool hasBought = purchasing;
  bool hasMail = co_await ReceiveStoreBox(false, nullptr);
  if (!hasMail && !hasBought) co_return;  // passes begin without a mail
  GameSystem& game = *GameSystem::inst;
  game.battlePassDatas->Update();
  game.StartTask(game.premiumPassDatas->Update());
  game.StartTask([&game]() -> Task { co_await game.gemManager->Update(); });
}

Task PaidShopController::GetRestockBadge() {
  MainMenuExec::SetNoticeState(UIManagerKind::WEB_SHOP, false);
  Param param;
  auto products = co_await PaidShopUtil::GetProduct();
  if (!products) co_return;
  auto store = co_await PaidShopUtil::GetPurchaseProduct();
  if (!store) co_return;
  param.billingProductDatas = std::move(*store);
  param.restockDatas.Load();
  FilterlingProducts(*products);
  bool restocked = std::ranges::any_of(*products, [&](auto& product) { return param.IsRestock(product); });
  MainMenuExec::SetNoticeState(UIManagerKind::WEB_SHOP, restocked);
}
