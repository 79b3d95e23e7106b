#pragma once
#include "items/screens/ItemList.h"
#include "shop/ItemBuyData.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class AvatarViewer;
class CountInput;

/// The tab of a category: the icon of the first thing in it.
class ItemBuyCategoryIcon : public Component {
 public:
  static constexpr const char* Path = "UGUI/ItemBuy/ItemBuyCategoryIconCell";
  Ref<ItemIconImage> itemIcon;
  Ref<Toggle> toggle;
  void Widgets(Template& t) override { t.own(toggle, "toggle"), t(itemIcon, "itemIcon"); }
};

/// What is sold, what is chosen, and what lies in the basket.
class ItemBuyContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/ItemBuy/ItemBuyContentView";
  Ref<ScrollView> categoryIconScrollView;
  Ref<ToggleGroup> categoryIconToggleGroup;
  Ref<Label> categoryNameText;
  Ref<ItemList> recipeList;

  Ref<SceneObject> viewObj, avatarPreviewObj;
  Ref<Label> descriptionText;
  Ref<AvatarViewer> avatarViewer;
  Ref<ButtonTextPair> descSwitchButton, moveButton;
  Ref<CountInput> countInput;
  Ref<Toggle> detailDisplayToggle;
  Ref<Label> detailDisplayToggleText;

  Ref<ItemList> basketList;
  Ref<Label> frameCountText, amountTitleText, amountValueText, haveMoneyTitleText, haveMoneyValueText;
  Ref<ButtonTextPair> buyButton;
  void Widgets(Template& t) override;
};

/// While the description is shown, a tap chooses; without it, a tap puts into the basket at once, or takes out.
class ItemBuyContentViewController : public FrameContentViewControllerAbstract<ItemBuyContentView> {
 public:
  void SetData(std::shared_ptr<ItemBuyData> data);

 private:
  using Bag = InventoryListResponsePacket::Bag;
  /// Does it unless something runs already.
  void Run(Function<Task()> procedure);
  void SetUpTexts();
  void AddCategories();
  void ShowCategory(const ItemBuyData::Category& category);
  void ShowBasket();

  // --- the chosen item
  void OnRecipeCell(const Bag& item);
  void OnBasketCell(const Bag& row);
  void ShowItem(const ItemElement& item, int32_t most, int32_t count, Function<void(int32_t)> move);
  void ShowPreview(const ItemElement& item);
  void ShowNothing();
  void previewEnable(bool value);
  bool isDetailOn() { return contentView()->detailDisplayToggle->isOn(); }
  void OnDetailToggled(bool on);

  // --- the basket
  Task AddBasketTask(const ItemElement* item, int32_t value);
  void SubBasket(const ItemElement* item, int32_t value);
  Task OnBuyButtonTask();
  Task BuyTask(std::vector<ItemBuyData::BasketItemInfo> rows);

  std::shared_ptr<ItemBuyData> data;
  Function<void(int32_t)> move;  // what the button below the description does with so many
};

/// The window of a shop for gold.
class ItemBuyController : public FrameWindowController {
 public:
  static ItemBuyController* Create(int32_t shopNo);
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  int32_t shopNo = 0;
  std::shared_ptr<ItemBuyData> itemBuyData;
};
