#pragma once
#include "shop/ProductsSearchData.h"

struct AchievementElement;
struct ItemCellDispData;

/// What players sell to each other: the market's limits, and the questions to the server.
class UserMarketData : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using Listings = std::vector<AuctionDisplayInfo>;

  UserMarketData();
  const int32_t searchCount;         ///< the most results
  const int32_t registableNum;       ///< how many things a player may offer at once
  const int64_t buyCommission;       ///< percent
  const int64_t minPrice, maxPrice;  ///< of an offer
  /// The highest tier in which the player may buy.
  static int32_t maxTier();
  static int64_t currentMoney();

  TaskOf<Listings> GetRegistedProductsList(ProductsSearchData search);
  /// Nothing without an answer.
  TaskOf<std::optional<Listings>> GetOwnRegistedProductsList();
  /// Takes what was sold or has run out off the market, and tells about it; empty when there was nothing.
  TaskOf<std::string> SalesCollectionTask();

  struct RegistableData {
    Bags registableItemList;  ///< what may be offered
    int32_t spaceNum = 0;     ///< how many more offers there may be
  };
  TaskOf<RegistableData> GetRegistableDataTask();
};

/// Offers, and the items behind them.
class ProductsItemCacheData {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  /// Takes the place of what was there, asks for one item after the other, and hands out each as it comes.
  Task Load(UserMarketData::Listings found, Function<void(const Bag&)> add);
  const UserMarketData::Listings& listings() const { return infos; }
  /// Null without one.
  const AuctionDisplayInfo* Find(const Bag& item) const;

 private:
  UserMarketData::Listings infos;
};

class UserMarketUtil {
 public:
  /// What its buyer must have achieved first and has not, or null. Only things of the running season ask for it.
  static const AchievementElement* Missing(const ItemElement& item, int32_t season,
                                           const Function<bool(int32_t)>& isCleared);
  static constexpr const char *whiteColorCode = "FEE7B2", *redColorCode = "FF0000";
  /// "1,200G"
  static std::string Amount(int64_t money);
  static const char* GetAmountColor(int64_t price, int64_t currentMoney) {
    return currentMoney < price ? redColorCode : whiteColorCode;
  }
  /// Shows the price of an offer. `unrank`: its tier is too high for the player.
  static void SetupItemCellDispData(ItemCellDispData& cell, const AuctionDisplayInfo& listing, bool unrank,
                                    const char* colorCode = whiteColorCode);
};
