#pragma once
#include "platform/WebShopManager.h"
#include "shop/PaidShopImageManager.h"
#include "shop/PaidShopUtil.h"
#include "ui/framework/ButtonWidgets.h"

/// The tile of a product: its picture, its price, and for how long and how often it can be bought.
class PaidShopIcon : public Component {
 public:
  /// What is known of a product, from the maker's shop and, for what is sold for money, from the store.
  struct Param {
    std::shared_ptr<const PaidShop::ProductData> data;
    std::optional<billing::ProductData> billingData;
    std::optional<PaidShopUtil::StoreProduct> productInfo;
    PassType passType = PassType::None;

    bool isBilling() const { return !data->sku_id.empty(); }
    bool isLimited() const { return data->purchase_limit < PaidShopUtil::UnlimitedCount; }
    /// How often it can still be bought, of a limited product.
    int32_t remaining() const;
    std::string resetType() const;
    /// How much less it costs now, in percent.
    int32_t discount() const;
    bool isBuyable() const;
  };
  enum class ConsumeType : int32_t { Free, FreeCoin, PaidCoin, BothCoin, Billing };

  virtual void SetData(const Param& param);
  void UpdatePrice(int32_t price, int32_t discount_price);
  void affordable(bool value) { priceValueText->color(value ? look::bone : look::bad); }
  void RequestResource(PaidShopImageManager& manager);
  void ReleaseResource();
  void Widgets(Template& t) override;

  /// Whether a pass is on sale and the player hasn't got it yet. Always true for other products.
  static bool CanBuyPass(PassType type);
  static ConsumeType GetConsumeType(const PaidShop::ProductData& product);

 private:
  void ShowPrice(const Param& param);
  void ShowLimits(const Param& param);
  std::string SoldOutText(const Param& param) const;
  Ref<Image> backgroundImage, gemImage;
  Ref<RawImage> iconImage;
  Ref<Label> nameText, countLimitText, timeLimitText, paidGemOnlyText, priceValueText, resetTimeText, soldOutText,
      salePopText, discountText, newPopText;
  Ref<SceneObject> soldOut, timeLimitObject, salePopObject, discountObject, newPopObject;
  std::string iconImageUrl;
  PaidShopImageManager::Request picture;
};

/// The tile on a page of the shop; clicked, it names its product.
class PaidShopIconCell : public ButtonControlBase2<int32_t> {
 public:
  static constexpr const char* resourcePath = "UGUI/PaidShop/PaidShopIconCell";
  Ref<PaidShopIcon> iconComponent;
  void SetData(const PaidShopIcon::Param& param);
  void FadeIn(float duration, float delay);
  void Widgets(Template& t) override { t(iconComponent, "iconComponent"); }
};
