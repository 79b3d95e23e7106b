#pragma once

/// The platform's store: what it sells for money, and what this device has bought and not used up.
class BillingClient {
 public:
  struct Product {
    std::string id, type, title, description, price, currency;
    int64_t priceMicros = 0;
  };
  struct Purchase {
    std::string productId, receipt, orderId, signature;
  };
  /// What went wrong, as the store's number.
  enum : int32_t { Ok = 0, UserCancelled = -1005, Error = 6, UnknownPurchaseResponse = -1006 };

  /// Asks the store about these products, and which purchases wait.
  TaskOf<int32_t> Refresh(std::vector<std::string> ids);
  const Product* GetProduct(const std::string& id) const;
  /// The oldest first; of one product there may be several.
  const std::vector<Purchase>& purchases() const { return open; }
  struct Sale {
    int32_t error = Ok;  ///< `UnknownPurchaseResponse`: perhaps it is paid all the same, which a later `Refresh` tells
    Purchase purchase;
  };
  /// Shows the store's question and buys. The payload stands in the receipt.
  TaskOf<Sale> Buy(std::string id, std::string payload);
  /// Ends a purchase whose worth the player has got. When that fails, the next `Refresh` tells of it again.
  TaskOf<int32_t> Consume(std::string orderId);

 private:
  std::map<std::string, Product> products;
  std::vector<Purchase> open;
};
