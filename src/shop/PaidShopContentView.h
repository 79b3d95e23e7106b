#pragma once
#include "shop/PaidShopController.h"

class PaidShopContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/PaidShop/PaidShopContentView";
  Ref<ScrollView> scrollRect;
  void Widgets(Template& t) override { t(scrollRect, "scrollRect"); }
};

/// A page of the shop: the products of a category, and how they are bought.
class PaidShopContentViewController : public FrameContentViewControllerAbstract<PaidShopContentView> {
 public:
  using Param = PaidShopController::Param;
  void Init(Param& param);
  bool canClose() const override;

 private:
  using Product = PaidShop::ProductData;
  void AddIcon(const Product& product);
  /// What can be bought comes first.
  void SortIcon();
  void OnClickIcon(int32_t productId);
  Task OpenDetail(int32_t productId);
  void OpenDetailDialog(const Product& product);
  void CloseDetail();
  Product* Find(int32_t productId);
  void Run(const char* key, Function<Task()> procedure);

  // --- buying
  void OnPurchase(int32_t amount);
  Task PurchaseProduct(ProductDetailData detail, int32_t amount);
  Task PurchaseBilling(ProductDetailData detail);
  TaskOf<bool> Confirm(ProductDetailData detail, int32_t amount);
  TaskOf<bool> BuyInStore(std::string sku);
  /// Has everything handed over that was paid for. True when there was something in the mail.
  TaskOf<bool> Collect();
  /// The player may have bought something elsewhere.
  Task Refresh();
  Task UpdatePasses(PassType type);
  /// Shows what a purchase has changed of a product.
  void UpdateProduct(int32_t productId);
  void ShowProduct(const Product& product);
  Task PurchaseSuccessDialog(ProductDetailData detail);

  Param* param = nullptr;
  std::vector<Product> productList;
  std::map<int32_t, Ref<PaidShopIconCell>> iconList;
};
