#pragma once
#include "items/InventoryDataController.h"
#include "shop/PaidShopDetailDialog.h"
#include "shop/RestockDatas.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

/// The tab of a category, whose icon comes from the shop.
class PaidShopFrameCategoryView : public FrameCategoryViewAbstract {
 public:
  Ref<RawImage> iconImage;
  void RequestResource(PaidShopImageManager& manager, const std::string& iconImageUrl);
  void Widgets(Template& t) override;

 private:
  PaidShopImageManager::Request picture;
};

/// The shop where gems and money are spent.
class PaidShopController : public FrameWindowController {
 public:
  static inline bool purchasing = false;  ///< what was bought last has perhaps not been handed over
  using Products = PaidShopUtil::Products;
  using StoreProducts = PaidShopUtil::StoreProducts;

  /// What the window, its pages and its dialogs share.
  struct Param {
    Ref<PaidShopImageManager> imageManager;
    Ref<PaidShopDetailDialogController> detailDialog;
    ItemDetailPopup itemDetailWindow{CanvasManager::Layer::Dialog};
    std::vector<ProductCategoryData> productCategoryDatas;
    Products productDatas;
    StoreProducts billingProductDatas;
    int32_t selectedCategoryIndex = 0;
    std::optional<ProductDetailData> selectedProductDetail;
    std::map<int32_t, PassType> premiumPassProducts;
    int32_t firstSelectProduct = 0;  ///< to be opened on the first page
    bool sendToInventory = false;    ///< what is bought goes into the bag instead of the mail box
    RestockDatas restockDatas;
    InventoryDataController inventoryDataController{{InventoryType::BAG}};

    const PaidShopUtil::StoreProduct* StoreOf(const PaidShop::ProductData& product) const;
    PassType PassOf(int32_t productId) const;
    PaidShopIcon::Param Describe(const PaidShop::ProductData& product) const;
    bool IsRestock(const PaidShop::ProductData& product) const {
      return restockDatas.IsRestock(product, StoreOf(product));
    }
    void MarkSeen(const PaidShop::ProductData& product) { restockDatas.Mark(product, StoreOf(product)); }
  };

  /// The first product for which this is true is shown first.
  using Choice = Function<bool(const PaidShop::ProductData&)>;
  static PaidShopController* Create(bool sendInventory) { return Create(sendInventory, {}, false); }
  static PaidShopController* CreateAndOpenCategory(const std::string& categoryCode, bool sendInventory);
  static PaidShopController* CreateAndOpenProductId(int32_t productId, bool sendInventory);
  /// Also a pack with this item in it.
  static PaidShopController* CreateAndOpenItemNo(int32_t itemNo, bool sendInventory);

  // --- after a login
  /// Has the server put what was bought into the mail box.
  static Task SendShopbox();
  /// Tells on the menu's button whether something is sold anew.
  static Task GetRestockBadge();

  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;
  void OnDestroyed() override;

  /// Asks for what the server keeps for the player. False when it keeps it on.
  static TaskOf<bool> ReceiveStoreBox(bool toInventory, InventoryDataController* inventory);
  /// Drops what the store doesn't sell here.
  static void FilterlingProducts(Products& products);
  static PassType PassTypeOf(const PaidShop::ProductData& product);

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  FrameCategoryViewAbstract* CreateCategory(CategoryInfo& category) override;
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  enum class InitResult : int32_t {
    Okay,
    Maintenance,
    Fail,
    Fail_CreateDirectory,
    Fail_GetMaintenance,
    Fail_GetGem,
    Fail_GetProductCategory,
    Fail_GetProductInfo,
    Fail_DeleteCache,
    Fail_DatUpdated,
  };
  static PaidShopController* Create(bool sendInventory, Choice firstSelect, bool openProduct);
  void ListenToStore();
  Task AskAboutOtherAccount(int32_t code, Function<void(int32_t)> choice);
  TaskOf<InitResult> Load();
  TaskOf<InitResult> LoadProducts();
  Task InitFailCloseTask(InitResult result);
  void AddCategories();
  void SelectFirst();
  Task ShowLegalNotice(std::string url);
  bool AnyRestock(const std::string& categoryCode = {}) const;

  Param param;
  Choice firstSelect;
  bool openProduct = false;
};
