#pragma once
#include "shop/MarketItemList.h"

class ProductsUnRegistContentView : public ItemListContentView {
 public:
  static constexpr const char* Path = "UGUI/UserMarket/ProductsUnRegistContentView";
  Ref<MarketPriceView> priceView;
  void Widgets(Template& t) override;
};

/// What the player offers; it can be taken back.
class ProductsUnRegistController : public MarketItemListController {
 public:
  static ProductsUnRegistController* Create(UserMarketData* userMarketData) {
    return MarketItemListController::Create<ProductsUnRegistController>("ProductsUnRegistController", userMarketData);
  }
  std::string sortKindSaveKeyName() const override { return "ProductsUnRegistController"; }
  std::vector<SortKind> sortTypes() const override { return {SortKind::Tier, SortKind::AuctionPrice}; }
  void SortAndFiltering(SortKind kind, bool isOrderDesc, bool isUpdateScrollValue) override;
  using ItemListControllerBase::SortAndFiltering;

 protected:
  void AddPage() override { AddCategory<ProductsUnRegistContentView>(0, "", ProductsUnRegistContentView::Path); }
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  Task CreateItemList() override;
  void OnLoadCell(ItemCellDispData& cell, const Bag& item) override;
  void CreateCommand(const Bag& item) override;

 private:
  Task OnSubmitButtonTask(int64_t productsNo);
  Ref<ProductsUnRegistContentView> view;
  ProductsItemCacheData cacheData;
};
