#pragma once
#include "shop/PaidShopIcon.h"
#include "ui/framework/DialogBase.h"
#include "ui/framework/TouchWidgets.h"

class AvatarViewer;
class ItemAmountIconButton;
struct ItemElement;

/// One product before it is bought: what is in it, how it looks, and how many of it.
class PaidShopDetailDialog : public DialogBase {
 public:
  static constexpr const char* Path = "UGUI/PaidShop/PaidShopDetailDialog";
  Ref<Label> titleText, descriptionText;
  Ref<PaidShopIcon> iconComponent;
  Ref<ScrollView> itemListScrollRect, decriptScrollRect;
  Ref<SceneObject> buyAmountRoot, previewRoot;
  Ref<RepeatButton> minusButton, plusButton, minusButton2, plusButton2;  ///< by one, and by a large step
  Ref<InputField> buyAmountText;
  Ref<ButtonTextPair> cancelButton, buyButton, detailSwitchButton;
  Ref<AvatarViewer> preview;

  Color tintColor() const override { return colors::black.WithAlpha(0.5f); }
  void OnCreated() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { (buyButton->object().active() ? buyButton : cancelButton)->button()->Select(); }
  void SelectCancelObject() override { cancelButton->button()->Select(); }
  void Widgets(Template& t) override;
};

/// How many packs of a product are to be bought with gems.
struct GemPurchase {
  static constexpr int32_t mostPieces = 999999;  ///< that stack
  int32_t amount = 1, stock = 1, maxStackLimitAmount = mostPieces;
  int32_t unitPrice = 0, discountPrice = 0;
  int64_t balance = 0;

  int32_t finalPrice() const { return discountPrice >= 1 ? discountPrice : unitPrice; }
  int64_t total() const { return int64_t{amount} * finalPrice(); }
  /// As many as there are, fit and can be paid; at least one.
  void Set(int64_t wanted);
  bool canBuy() const { return total() <= balance && amount <= stock; }
  bool canAdd() const { return amount < stock && total() + finalPrice() <= balance; }
  bool canTake() const { return amount > 1 && stock > 0 && total() <= balance; }
  /// With so many pieces of something that stacks in each pack.
  void Holds(int32_t pieces) { maxStackLimitAmount = std::min(maxStackLimitAmount, std::max(1, mostPieces / pieces)); }
};

/// Fills the dialog and says what the player wants. It buys nothing itself.
class PaidShopDetailDialogController : public Component {
 public:
  struct Param : PaidShopIcon::Param {
    ProductDetailData detailData;
  };
  static PaidShopDetailDialogController* Create(PaidShopDetailDialog* dialog);
  Event<int32_t> onClickBuy;  ///< so many
  Event<int32_t> onClickItemIcon;
  Event<> onClickCancel;

  void SetData(const Param& param);
  void RequestResource(PaidShopImageManager& manager) { dialog->iconComponent->RequestResource(manager); }
  /// Closes the dialog, without an event.
  void Dispose();

 private:
  struct Content {
    Ref<ItemAmountIconButton> icon;
    int64_t amount = 0;  ///< in each pack
    void (ItemAmountIconButton::*money)(int64_t) = nullptr;
  };
  void Init();
  std::vector<const ItemElement*> SetContents(const ProductDetailData& detail);
  void SetItem(const ItemElement& item, int32_t stack);
  void SetGem(int32_t count, TextKey name);
  void SetPreview(const std::vector<const ItemElement*>& items);
  void SetAmount(const Param& param);
  void ShowButtons(bool buyable, bool withAmount);
  void Step(int32_t step);
  void UpdatePrice();
  bool previewEnable() const { return dialog->previewRoot->activeSelf(); }
  void previewEnable(bool value);

  Ref<PaidShopDetailDialog> dialog;
  std::vector<Content> iconList;
  std::optional<GemPurchase> purchase;  // nothing for what costs no gems
};
