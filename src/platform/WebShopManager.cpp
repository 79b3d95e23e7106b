#include "platform/WebShopManager.h"

#include "app/Services.h"
#include "core/CommonUtilBase.h"
#include "core/Format.h"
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
constexpr int32_t unknown = 10001, badReceipt = 20001, otherAccount = 50001, otherAccountWaiting = 50002;

using Deal = WebShopManager::ReceiptDeal;

std::optional<int32_t> CodeOf(const Json& json, std::string_view key) {
  return ParseNumber<int32_t>(json[key].As<std::string>(""));
}

Deal DealFor(int32_t code) {
  if (code == 0 || (code >= 30001 && code <= 30003) || (code >= 40001 && code <= 40003)) return Deal::Discard;
  if (code >= 20002 && code <= 20004) return Deal::Retry;
  return code == otherAccount || code == otherAccountWaiting ? Deal::Dialog : Deal::None;
}

/// Codes of receipts that were credited, now or earlier.
bool Credited(int32_t code) { return code == 0 || (code >= 40001 && code <= 40003); }

}  // namespace

void WebShopManager::Initialize(const std::string& ShopServer, const std::string& uuid, const std::string& authToken,
                                std::vector<std::string> InappProducts, std::vector<std::string> SubsProducts) {
  shopServer = ShopServer;
  if (!std::exchange(initialized, true)) {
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
  if (int32_t error = co_await store.Refresh(ids)) co_return Fail(PurchaseErrorCode::ProductRequestError, error);
  LoadProducts();
  enabled = true;
  for (auto purchases = store.purchases(); auto& [id, purchase] : purchases) onPurchase(id);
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
  needDialog.clear();
  if (!enabled) co_return;
  auto now = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
  std::string payload = fmt::format("{}{}", static_cast<uint32_t>(std::hash<std::string>()(id)),
                                    FormatDate(DateTime(now.time_since_epoch()), "yyyyMMddHHmmss"));
  if (int32_t error = co_await store.Buy(id, payload)) co_return Fail(PurchaseErrorCode::PurchaseError, error);
  onPurchase(id);
}

void WebShopManager::onPurchase(const std::string& id, std::string restoreType) {
  if (auto* purchase = store.GetPurchase(id)) StartTask(Register(id, *purchase, std::move(restoreType)));
}

/// Has the shop credit what was paid.
Task WebShopManager::Register(std::string id, BillingClient::Purchase purchase, std::string restoreType) {
  bool subscription = subscriptions.contains(id);
  if (restoreType.empty() && subscription && KeyValueStore::Local().GetText(id) == purchase.receipt) co_return;
  if (!subscription && !inapp.contains(id)) co_return Fail(PurchaseErrorCode::ProductRequestError);
  co_await Until([this] { return !sendLock; });

  struct Lock {
    bool& held;
    explicit Lock(bool& held) : held(held) { held = true; }
    ~Lock() { held = false; }
  };
  bool credited = false;
  {
    Lock lock(sendLock);
    const AuthManager& account = Services::dnmAuthService();
    HttpRequest request(shopServer + m_GoogleURI);
    HttpRequest::Pairs form = {{"dunmere_id", account.UUID()},
                               {"dunmere_token", account.AuthToken()},
                               {"platform_code", "android"},
                               {"distribution_code", "googleplay"},
                               {"signature", purchase.signature},
                               {"receipt_data", purchase.receipt},
                               {"payment_type", subscription ? "subscription_payment" : "onetime_payment"}};
    if (!restoreType.empty()) form.emplace_back("force_restore", restoreType);
    request.Form(form);
    request.Send();
    co_await Until([&request] { return request.done(); });
    auto answer = Json::Parse(request.text());
    if (!answer) co_return Fail(PurchaseErrorCode::WebRegisterError);
    credited = Settle(id, purchase, Judge(*answer), restoreType);
  }
  auto* product = inapp.Find(id);
  if (!product) product = subscriptions.Find(id);
  if (credited && *product) {
    billing::ProductData bought = **product;
    Services::attributionService().SendPurchase(bought.Price, bought.ItemType, id, bought.PriceCurrencyCode);
    PurchaseEnd(bought);
  }
  if (!needDialog.empty()) AskAboutOthers();
}

WebShopManager::Verdict WebShopManager::Judge(const Json& answer) {
  auto overall = CodeOf(answer, "receipt_result_code");
  if (overall == badReceipt) return {Deal::Discard, unknown};
  if (overall != 0 && overall != unknown) return {};
  if (overall == 0 && !answer["receipt_result"].isList()) return {.noList = true};
  Verdict verdict;
  for (auto& entry : answer["receipt_result"].items()) {
    auto code = CodeOf(entry, "result_code");
    Verdict one = code ? Verdict{DealFor(*code), *code} : Verdict();
    if (overall == unknown || one.deal == Deal::Discard) verdict = one;
  }
  return verdict;
}

/// True when the player has got what was paid for.
bool WebShopManager::Settle(const std::string& id, const BillingClient::Purchase& purchase, const Verdict& verdict,
                            const std::string& restoreType) {
  if (verdict.noList) Fail(PurchaseErrorCode::WebRegisterError);
  switch (verdict.deal) {
    case Deal::Discard:
      if (subscriptions.contains(id)) {
        KeyValueStore::Local().SetText(id, purchase.receipt);
        KeyValueStore::Local().Save();
      }
      Consume(id);
      if (!Credited(verdict.code)) Fail(PurchaseErrorCode::WebRegisterError);
      return Credited(verdict.code);
    case Deal::Retry:
      needDialog.clear();
      StartTask([=, this]() -> Task {
        co_await Seconds(1);
        onPurchase(id, restoreType);
      });
      return false;
    case Deal::Dialog:
      needDialog[id] = verdict.code;
      return false;
    case Deal::None:
      Fail(PurchaseErrorCode::UnknownError);
      return false;
  }
  return false;
}

/// Purchases that belong to another account: the player decides whether this one takes them over.
void WebShopManager::AskAboutOthers() {
  for (auto waiting = needDialog; auto& [id, code] : waiting) {
    Function<void(int32_t)> choose;
    if (code == otherAccount) {
      choose = [this, id = id](int32_t choice) {
        needDialog.clear();
        onPurchase(id, choice == 1 ? "true" : "immutable");
      };
    }
    OpenDialog(code, std::to_string(code), choose);
  }
}

void WebShopManager::Consume(const std::string& product) {
  if (inapp.contains(product)) StartTask(ConsumeTask(product));
}

Task WebShopManager::ConsumeTask(std::string id) {
  if (!store.GetPurchase(id)) co_return;
  for (int retries = 0; co_await store.Consume(id) != BillingClient::Ok; ++retries) {
    if (retries == MaxRetry) co_return Fail(PurchaseErrorCode::ConsumeError);
  }
}

void WebShopManager::Fail(PurchaseErrorCode code, int32_t storeCode) {
  Failer(storeCode == BillingClient::UserCancelled ? PurchaseErrorCode::UserCanceled : code);
}
