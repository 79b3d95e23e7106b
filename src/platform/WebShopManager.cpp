#include "platform/WebShopManager.h"

#include "app/Services.h"
#include "core/CommonUtilBase.h"
#include "core/Format.h"
#include "core/RaisedFlag.h"
#include "data/DataText.h"
#include "engine/Json.h"
#include "engine/KeyValueStore.h"
#include "platform/AttributionService.h"
#include "platform/AuthManager.h"
#include "platform/HttpService.h"
#include "platform/PlatformUtil.h"

namespace {

constexpr const char* m_GoogleURI = "purchase_register/googleplay_in_app_billing/";
constexpr const char* checkOpenBrowserURI = "ignition/openbrowser/";
constexpr int MaxRetry = 3;
constexpr int32_t unknown = 10001, badReceipt = 20001;

using Deal = WebShopManager::ReceiptDeal;

std::optional<int32_t> CodeOf(const Json& json, std::string_view key) {
  return ParseNumber<int32_t>(json[key].As<std::string>(""));
}

Deal DealFor(int32_t code) {
  if (code == 0 || (code >= 30001 && code <= 30003) || (code >= 40001 && code <= 40003)) return Deal::Discard;
  if (code >= 20002 && code <= 20004) return Deal::Retry;
  return code == WebShopManager::otherAccount || code == WebShopManager::otherAccountWaiting ? Deal::Dialog
                                                                                             : Deal::None;
}

/// Now or earlier.
bool IsCredited(int32_t code) { return code == 0 || (code >= 40001 && code <= 40003); }

}  // namespace

void WebShopManager::Initialize(const std::string& ShopServer, const std::string& uuid, const std::string& authToken,
                                std::vector<std::string> InappProducts, std::vector<std::string> SubsProducts) {
  shopServer = ShopServer;
  if (!enabled) {
    for (auto& id : InappProducts) inapp.try_emplace(id);
    for (auto& id : SubsProducts) subscriptions.try_emplace(id);
    StartTask(Open());
  }
  StartTask(WebServerLogin(uuid, authToken));
}

Task WebShopManager::Open() {
  std::vector<std::string> ids;
  for (auto* list : {&inapp, &subscriptions}) {
    for (auto& [id, product] : *list) ids.push_back(id);
  }
  if (ids.empty()) co_return;  // the shop hasn't told them
  if (int32_t error = co_await store.Refresh(ids)) co_return LogWarning("the store doesn't open: {}", error);
  LoadProducts();
  enabled = true;
  for (auto& purchase : std::vector(store.purchases())) {
    if (registrations[purchase.orderId]) continue;
    StartTask([=, this]() -> Task {
      if ((co_await Register(purchase)).code == 0) creditedLate();
    });
  }
}

void WebShopManager::LoadProducts() {
  for (auto* list : {&inapp, &subscriptions}) {
    for (auto& [id, product] : *list) {
      auto* details = store.GetProduct(id);
      if (!details) continue;
      product = {id,
                 details->type,
                 details->price,
                 static_cast<double>(details->priceMicros) / 1'000'000,
                 details->currency,
                 details->title,
                 details->description};
      if (list == &inapp) currency = details->currency;
    }
  }
}

/// Tells the shop who plays; nobody waits for its answer.
Task WebShopManager::WebServerLogin(std::string uuid, std::string authToken) {
  HttpRequest request(shopServer + checkOpenBrowserURI);
  request.Form({{"dunmere_id", uuid},
                {"dunmere_token", authToken},
                {"platform_code", "android"},
                {"distribution_code", "googleplay"},
                {"platform_user_id", PluginUtility::DeviceId()},
                {"country_code", PluginUtility::CountryCode()},
                {"region_code", CommonUtilBase::GetLocaleCode(StringTable::languageType())},
                {"register_dt", PostData::Now()}});
  request.Send();
  co_await Until([&request] { return request.done(); });
  if (request.status() != 200) OpenDialog(5, std::to_string(request.status()), {});
}

// --- buying

void WebShopManager::Purchase(const std::string& product) {
  if (inapp.contains(product)) {
    StartTask(Buy(product, PurchaseItemType::Inapp));
  } else if (subscriptions.contains(product)) {
    StartTask(Buy(product, PurchaseItemType::Subscription));
  }
}

Task WebShopManager::Buy(std::string id, PurchaseItemType) {
  if (!enabled) co_return;
  // What is paid for already isn't sold again.
  for (auto& purchase : std::vector(store.purchases())) {
    if (purchase.productId != id) continue;
    Verdict verdict = co_await Register(purchase);
    if (verdict.code == 0 || verdict.deal == Deal::None) co_return End(id, verdict);
  }
  auto now = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
  std::string payload = fmt::format("{}{}", static_cast<uint32_t>(std::hash<std::string>()(id)),
                                    FormatDate(DateTime(now.time_since_epoch()), "yyyyMMddHHmmss"));
  auto sale = co_await store.Buy(id, payload);
  if (sale.error == BillingClient::Ok) co_return End(id, co_await Register(sale.purchase));
  Failer(sale.error == BillingClient::UserCancelled             ? PurchaseErrorCode::UserCanceled
         : sale.error == BillingClient::UnknownPurchaseResponse ? PurchaseErrorCode::UpdateRequestError
                                                                : PurchaseErrorCode::PurchaseError);
}

/// Tells the buyer what has become of it.
void WebShopManager::End(const std::string& id, const Verdict& verdict) {
  if (IsCredited(verdict.code)) {
    auto* product = inapp.Find(id);
    if (!product) product = subscriptions.Find(id);
    return PurchaseEnd ? PurchaseEnd(**product) : creditedLate();
  }
  Failer(verdict.deal == Deal::Dialog    ? PurchaseErrorCode::UserCanceled  // it stays another account's
         : verdict.deal == Deal::Discard ? PurchaseErrorCode::PurchaseError
         : verdict.isReadable            ? PurchaseErrorCode::UnknownError
                                         : PurchaseErrorCode::WebRegisterError);
}

/// Has the shop credit what was paid. Whoever asks for the same meanwhile gets the same verdict.
TaskHandle<WebShopManager::Verdict> WebShopManager::Register(const BillingClient::Purchase& purchase) {
  auto& running = registrations[purchase.orderId];
  if (!running) running = StartTask(RegisterTask(purchase));
  return running;
}

TaskOf<WebShopManager::Verdict> WebShopManager::RegisterTask(BillingClient::Purchase purchase) {
  const std::string& id = purchase.productId;
  bool subscription = subscriptions.contains(id);
  if (!subscription && !inapp.contains(id)) co_return Verdict();
  if (subscription && KeyValueStore::Local().GetText(id) == purchase.receipt) co_return Verdict{Deal::Discard, 40001};
  Verdict verdict = co_await AskShop(purchase, {});
  // The same answer may come again, whatever the player has chosen.
  if (verdict.deal == Deal::Dialog && OpenDialog && !asked.contains(purchase.orderId)) {
    auto choice = std::make_shared<std::optional<int32_t>>();
    OpenDialog(verdict.code, std::to_string(verdict.code), [choice](int32_t chosen) { *choice = chosen; });
    co_await Until([this, choice] { return choice->has_value() || !OpenDialog; });
    if (!*choice) co_return verdict;  // the player has left the shop
    asked.insert(purchase.orderId);
    if (verdict.code == otherAccount) verdict = co_await AskShop(purchase, *choice == 1 ? "true" : "immutable");
  }
  if (verdict.deal != Deal::Discard) co_return verdict;
  if (subscription) {
    KeyValueStore::Local().SetText(id, purchase.receipt);
    KeyValueStore::Local().Save();
  } else {
    StartTask(ConsumeTask(purchase.orderId));
  }
  auto& product = *(subscription ? subscriptions : inapp).Find(id);
  if (IsCredited(verdict.code) && product) {
    Services::attributionService().SendPurchase(product->Price, product->ItemType, id, product->PriceCurrencyCode);
  }
  co_return verdict;
}

/// Again and again, as long as the shop wants it so.
TaskOf<WebShopManager::Verdict> WebShopManager::AskShop(BillingClient::Purchase purchase, std::string restoreType) {
  const AuthManager& account = Services::dnmAuthService();
  for (;; co_await Seconds(1)) {
    co_await Until([this] { return !sendLock; });
    RaisedFlag lock(sendLock);
    HttpRequest request(shopServer + m_GoogleURI);
    HttpRequest::Pairs form = {
        {"dunmere_id", account.UUID()},
        {"dunmere_token", account.AuthToken()},
        {"platform_code", "android"},
        {"distribution_code", "googleplay"},
        {"signature", purchase.signature},
        {"receipt_data", purchase.receipt},
        {"payment_type", subscriptions.contains(purchase.productId) ? "subscription_payment" : "onetime_payment"}};
    if (!restoreType.empty()) form.emplace_back("force_restore", restoreType);
    request.Form(form);
    request.Send();
    co_await Until([&request] { return request.done(); });
    auto answer = Json::Parse(request.text());
    Verdict verdict = answer ? Judge(*answer) : Verdict{.isReadable = false};
    if (verdict.deal != Deal::Retry) co_return verdict;
  }
}

WebShopManager::Verdict WebShopManager::Judge(const Json& answer) {
  auto overall = CodeOf(answer, "receipt_result_code");
  if (overall == badReceipt) return {Deal::Discard, unknown};
  if (overall != 0 && overall != unknown) return {};
  if (overall == 0 && !answer["receipt_result"].isList()) return {.isReadable = false};
  Verdict verdict;
  for (auto& entry : answer["receipt_result"].items()) {
    auto code = CodeOf(entry, "result_code");
    Verdict one = code ? Verdict{DealFor(*code), *code} : Verdict();
    if (overall == unknown || one.deal == Deal::Discard) verdict = one;
  }
  return verdict;
}

void WebShopManager::Consume(const std::string& product) {
  for (auto& purchase : store.purchases()) {
    if (purchase.productId == product && inapp.contains(product)) StartTask(ConsumeTask(purchase.orderId));
  }
}

Task WebShopManager::ConsumeTask(std::string orderId) {
  for (int retries = 0; co_await store.Consume(orderId) != BillingClient::Ok; ++retries) {
    if (retries == MaxRetry) co_return Failer(PurchaseErrorCode::ConsumeError);
  }
}
