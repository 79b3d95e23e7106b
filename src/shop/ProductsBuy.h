#pragma once
#include "shop/MarketItemList.h"

struct AchievementElement;

class ProductsBuyContentView : public ItemListContentView {
 public:
  static constexpr const char* Path = "UGUI/UserMarket/ProductsBuyContentView";
  Ref<MarketPriceView> priceView;
  Ref<TabButtonGroup> detailTabs;  ///< the item, and its offer
  Ref<SceneObject> itemInfoRoot, exhibitInfoRoot;
  Ref<ButtonTextPair> productNoButton, ownerNoButton, searchButton;
  Ref<Button> reloadButton;
  Ref<Label> exhibitInfoText;
  void Widgets(Template& t) override;
};

/// What others offer.
class ProductsBuyController : public MarketItemListController {
 public:
  static ProductsBuyController* Create(UserMarketData* userMarketData) {
    return MarketItemListController::Create<ProductsBuyController>("ProductsBuyController", userMarketData);
  }
  std::string sortKindSaveKeyName() const override { return "ProductsBuyController"; }
  std::vector<SortKind> sortTypes() const override {
    return {SortKind::AuctionPrice, SortKind::Tier,       SortKind::Rarity,    SortKind::BuildStatusRate,
            SortKind::Level,        SortKind::Durability, SortKind::LIMIT_TIME};
  }
  /// The server sorts and filters.
  void SortAndFiltering(SortKind kind, bool isOrderDesc, bool isUpdateScrollValue) override;
  using ItemListControllerBase::SortAndFiltering;

 protected:
  void AddPage() override { AddCategory<ProductsBuyContentView>(0, "", ProductsBuyContentView::Path); }
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void CreateSortElement() override;
  bool ChangeFilterByPulldown(int32_t index) override;
  bool OnSubButtonClicked(int32_t index) override;
  Task CreateItemList() override;
  void OnLoadCell(ItemCellDispData& cell, const Bag& item) override;
  void CreateCommand(const Bag& item) override;

 private:
  static AuctionOrder OrderOf(SortKind kind, bool isDesc);
  void Search() {
    Run([this] { return ResetItemList(); });
  }
  /// The tabs would undo what the player has looked for: he is asked once.
  bool MayFilterByTabs(Function<void()> again);
  Task OpenProductSearchWindowTask();
  /// What the player must have reached before, or null.
  static const AchievementElement* NeedAchievement(const ItemElement& item);
  static std::string Hindrance(const ItemElement& item);
  void ShowListing(const AuctionDisplayInfo* listing);
  Task OnBuyButtonTask(AuctionDisplayInfo listing);

  Ref<ProductsBuyContentView> view;
  ProductsSearchData searchData;
  ProductsItemCacheData cacheData;
  Bags premiumTicketList;
  bool isReady = false;
};
