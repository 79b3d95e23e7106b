#pragma once
#include "engine/Http.h"
#include "engine/OrderedMap.h"
#include "platform/BillingClient.h"

namespace engine {
class Json;
}

namespace billing {
/// A thing that the store sells for money.
struct ProductData {
  std::string ProductId, ItemType, PriceString;
  double Price = 0;
  std::string PriceCurrencyCode, ItemName, Description;
};
}  // namespace billing

enum class PurchaseErrorCode : int32_t {
  None,
  Cancel,
  ProductRequestError,
  ProductRefleshError,
  UpdateRequestError,
  PurchaseError,
  PurchaseDefferd,
  WebRegisterError,
  RegisterURLEmpty,
  ConsumeError,
  RestoreError,
  UnknownError,
  InitialFaileError,
  UserCanceled,
  RenewWaiting,
};

/// Sells for money: the platform's store takes the payment, and the maker's shop credits what was paid.
class WebShopManager : public Component {
 public:
  enum class PurchaseItemType : int32_t { Inapp, Subscription };
  /// Products that the store doesn't know stay empty.
  using ProductDataList = OrderedMap<std::string, std::optional<billing::ProductData>>;

  // Whoever sells sets these before a purchase, and clears them afterwards.
  Function<void(const billing::ProductData&)> PurchaseEnd;
  Function<void(PurchaseErrorCode)> Failer;
  /// Asks the player about a purchase that belongs to another account; 1 takes it over.
  Function<void(int32_t code, const std::string& codeText, Function<void(int32_t)> choice)> OpenDialog;

  /// `ShopServer` is an address with a closing "/".
  void Initialize(const std::string& ShopServer, const std::string& uuid, const std::string& authToken,
                  std::vector<std::string> InappProducts, std::vector<std::string> SubsProducts);
  /// Ends in `PurchaseEnd` or `Failer`. What isn't on sale is ignored.
  void Purchase(const std::string& product);
  void Restore() {}  // the store reports open purchases by itself
  void Consume(const std::string& product);

  const ProductDataList& inappProductDataList() const { return inapp; }
  const ProductDataList& SubscriptionProductDataList() const { return subscriptions; }
  const std::string& CurrencyCode() const { return currency; }
  bool EnablePurchase() const { return enabled; }

  /// What to do with a receipt that the shop has looked at.
  enum class ReceiptDeal : int32_t { Discard, Retry, Dialog, None };
  struct Verdict {
    ReceiptDeal deal = ReceiptDeal::None;
    int32_t code = 10001;
    bool noList = false;  ///< it should have had one
  };
  static Verdict Judge(const Json& answer);

 private:
  Task Open();
  Task WebServerLogin(std::string uuid, std::string authToken);
  Task Buy(std::string id, PurchaseItemType type);
  void LoadProducts();
  void onPurchase(const std::string& id, std::string restoreType = {});
  Task Register(std::string id, BillingClient::Purchase purchase, std::string restoreType);
  bool Settle(const std::string& id, const BillingClient::Purchase& purchase, const Verdict& verdict,
              const std::string& restoreType);
  void AskAboutOthers();
  void Fail(PurchaseErrorCode code, int32_t storeCode = 0);
  Task ConsumeTask(std::string id);

  BillingClient store;
  std::string shopServer, currency;
  ProductDataList inapp, subscriptions;
  bool initialized = false, enabled = false, sendLock = false;
  OrderedMap<std::string, int32_t> needDialog;  // products whose receipts wait for the player
};
