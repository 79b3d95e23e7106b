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
  /// Something was paid for that belongs to another account. `otherAccount`: the player may choose, and 1 takes it
  /// over; `otherAccountWaiting`: that one is just getting it. The purchase waits for `choice`, whatever it is, as long
  /// as there is somebody to choose.
  Function<void(int32_t code, const std::string& codeText, Function<void(int32_t)> choice)> OpenDialog;
  static constexpr int32_t otherAccount = 50001, otherAccountWaiting = 50002;
  /// The player has got something that nobody waits for: it was paid for earlier.
  Event<> creditedLate;

  /// `ShopServer` is an address with a closing "/".
  void Initialize(const std::string& ShopServer, const std::string& uuid, const std::string& authToken,
                  std::vector<std::string> InappProducts, std::vector<std::string> SubsProducts);
  /// Ends in `PurchaseEnd` or `Failer`. What isn't on sale is ignored.
  void Purchase(const std::string& product);
  void Restore() {}  // the store reports open purchases by itself
  /// Asks the store what is paid for and not credited yet, and has it credited.
  void queryPurchases() { StartTask(Open()); }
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
    bool isReadable = true;
  };
  static Verdict Judge(const Json& answer);

 private:
  Task Open();
  Task WebServerLogin(std::string uuid, std::string authToken);
  Task Buy(std::string id, PurchaseItemType type);
  void LoadProducts();
  TaskHandle<Verdict> Register(const BillingClient::Purchase& purchase);
  TaskOf<Verdict> RegisterTask(BillingClient::Purchase purchase);
  TaskOf<Verdict> AskShop(BillingClient::Purchase purchase, std::string restoreType);
  void End(const std::string& id, const Verdict& verdict);
  Task ConsumeTask(std::string orderId);

  BillingClient store;
  std::string shopServer, currency;
  ProductDataList inapp, subscriptions;
  bool enabled = false, sendLock = false;
  std::map<std::string, TaskHandle<Verdict>> registrations;  // the last of each order
  std::set<std::string> asked;  // orders of another account, about which the player has chosen
};
