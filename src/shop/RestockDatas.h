#pragma once
#include "shop/PaidShopUtil.h"

/// What the player has seen of the shop, kept on the device. A product whose limit has started anew since then, or
/// whose sale is new, counts as restocked.
class RestockDatas {
 public:
  using StoreProduct = PaidShopUtil::StoreProduct;
  void Load();
  void Save() const;
  // `store` is what the store says of a product that it sells; null for others.
  void Mark(const PaidShop::ProductData& product, const StoreProduct* store);
  bool IsRestock(const PaidShop::ProductData& product, const StoreProduct* store) const;
  void RemoveDiscontinueProduct(const PaidShopUtil::Products& products);

  std::map<int32_t, std::string> data;  ///< by product: what was current when it was seen

 private:
  static std::string KeyOf(const PaidShop::ProductData& product, const StoreProduct* store);
};
