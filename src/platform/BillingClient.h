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
  enum : int32_t { Ok = 0, UserCancelled = -1005, Error = 6 };

  /// Asks the store about these products, and which purchases wait.
  TaskOf<int32_t> Refresh(std::vector<std::string> ids);
  const Product* GetProduct(const std::string& id) const;
  const Purchase* GetPurchase(const std::string& id) const;
  const std::map<std::string, Purchase>& purchases() const { return open; }
  /// Shows the store's question and buys.
  TaskOf<int32_t> Buy(std::string id, std::string payload);
  /// A thing that was used up can be bought again.
  TaskOf<int32_t> Consume(std::string id);

 private:
  std::map<std::string, Product> products;
  std::map<std::string, Purchase> open;
};
