#pragma once
#include "api/Exchange.h"
#include "api/OwnCharacter.h"
#include "net/messages/Market.h"

/// What players sell to each other.
namespace ServerAPI {

inline auto UserMarketRegistProducts(UserMarketRegistProductsRequest request) {
  return Exchange<UserMarketRegistProductsResponse>(std::move(request));
}
inline auto UserMarketUnRegistProducts(int64_t productsNo) {
  return Exchange<UserMarketUnRegistProductsResponse>(UserMarketUnRegistProductsRequest{productsNo});
}
inline auto UserMarketBuyProducts(UserMarketBuyProductsRequest request) {
  return Exchange<UserMarketBuyProductsResponse>(std::move(request));
}
inline auto UserMarketBuyProducts(int64_t productsNo, int64_t premiumUid) {
  return UserMarketBuyProducts({.productsNo = productsNo, .premiumUid = premiumUid});
}
inline auto UserMarketRegistedList(UserMarketProductsSearchRequest request) {
  return Exchange<UserMarketProductsSearchResponse>(std::move(request));
}
inline auto UserMarketProductDetail(int64_t itemUid, int64_t productsNo) {
  return Exchange<UserMarketItemDetailResponse>(UserMarketItemDetailRequest{itemUid, productsNo});
}
inline auto UserMarketTransactionList(UserMarketTransactionRequest request) {
  return Exchange<UserMarketTransactionRespons>(request);
}
inline auto UserMarketOwnBuyTransactionList() { return UserMarketTransactionList({.buyerPlayerNo = OwnNumber()}); }
inline auto UserMarketOwnSellTransactionList() { return UserMarketTransactionList({.sellerPlayerNo = OwnNumber()}); }

}  // namespace ServerAPI
