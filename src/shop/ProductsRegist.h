#pragma once
#include "shop/MarketItemList.h"

class ProductsRegistContentView : public ItemListContentView {
 public:
  static constexpr const char* Path = "UGUI/UserMarket/ProductsRegistContentView";
  Ref<SceneObject> priceArea;
  Ref<Label> priceLabel, amountLabel, priceRangeText;
  Ref<InputField> priceValueInput, amountValueInput;
  Ref<ButtonTextPair> registButton;
  void Widgets(Template& t) override;
};

/// Offers things to other players.
class ProductsRegistContentViewController : public MarketItemListController {
 public:
  static ProductsRegistContentViewController* Create(UserMarketData* userMarketData) {
    return MarketItemListController::Create<ProductsRegistContentViewController>("ProductsRegistContentViewController",
                                                                                 userMarketData);
  }
  std::string sortKindSaveKeyName() const override { return "ProductsRegistContentViewController"; }
  std::vector<SortKind> sortTypes() const override {
    return {SortKind::MaxPrice,        SortKind::Tier,  SortKind::Rarity,
            SortKind::BuildStatusRate, SortKind::Level, SortKind::Durability};
  }
  void SortAndFiltering(SortKind kind, bool isOrderDesc, bool isUpdateScrollValue) override;
  using ItemListControllerBase::SortAndFiltering;

 protected:
  void AddPage() override { AddCategory<ProductsRegistContentView>(0, "", ProductsRegistContentView::Path); }
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  Task CreateItemList() override;
  void OnLoadCell(ItemCellDispData& cell, const Bag& item) override;
  void CreateCommand(const Bag& item) override;

 private:
  /// What one piece may cost.
  struct UnitPrices {
    double least, most;
  };
  UnitPrices UnitPricesOf(const Bag& item) const;
  bool CheckAvailable(const Bag& item) const;
  void UpdateRegistableCountText();
  /// Keeps what was typed within its bounds.
  void OptimizeRegistSetting();
  /// Why it can't be offered at this price, or nothing.
  std::optional<TextKey> Objection(const Bag& item, int64_t price, int32_t amount) const;
  Task OnRegistButtonTask(Bag item);

  Ref<ProductsRegistContentView> view;
  UserMarketData::RegistableData registableData;
  Bag chosen;
};
