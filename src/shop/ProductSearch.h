#pragma once
#include "shop/UserMarketData.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/Dropdowns.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// A form for everything that a market search can ask for.
class ProductSearchContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/UserMarket/ProductSearchContentView";
  Event<> onSearch;
  void Init(ProductsSearchData& data, int32_t maxTier);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  using Lines = std::vector<std::string>;
  /// Shows `selected` and hears of changes.
  void Bind(Ref<FixedDropdown_Rich>& menu, Lines options, int32_t selected, Function<void(int32_t)> chosen);
  /// An input for a number from 0 on, which is empty for 0.
  template <class T>
  void BindNumber(Ref<InputField>& input, T& value, Function<void()> changed = {});
  void InitCategory();
  void ChooseMainCategory(int32_t index);
  void InitRanges();
  void ShowTierNote();
  void InitPrices();
  void InitBuildStatusRate();
  void InitRandomStatuses();
  void ShowAttributes();
  void ChooseAttribute(size_t slot);
  Task ShowPlayerName();

  Ref<Label> mainCategoryLabelText, subCategoryLabelText, tierLabelText, tierNoteText, rareLabelText, seasonLabelText,
      priceLabelText, keywordLabelText, productIDLabelText, playerNoLabelText, playerNameText, reinforcedValueLabelText,
      reinforcedValueOrMoreText, buildStatusRateLabelText, attributeLabelText, attributeInvalidText,
      randomStatusLabelText;
  Ref<FixedDropdown_Rich> mainCategoryFilterDownMenu, subCategoryFilterDownMenu, tierMinFilterDownMenu,
      tierMaxFilterDownMenu, rareMinFilterDownMenu, rareMaxFilterDownMenu, reinforcedValueInput,
      buildStatusRateMinFilterDownMenu, buildStatusRateMaxFilterDownMenu;
  std::vector<Ref<FixedDropdown_Rich>> randomStatusDropdowns;
  Ref<Toggle> seasonToggle;
  Ref<InputField> priceMinInput, priceMaxInput, keywordInput, productIDInput, playerNoInput;
  std::vector<Ref<ButtonTextPair>> attributeButtons;
  Ref<SceneObject> attributeInvalidRoot;
  Ref<ButtonTextPair> resetButton, searchButton;

  ProductsSearchData* searchData = nullptr;
  int32_t tier = 0;
  std::unordered_map<int32_t, std::string> playerNameTable;
};

class ProductSearchContentViewController : public FrameWindowController {
 public:
  using Receiver = Function<void(const ProductsSearchData&)>;
  /// Starts with the last search, unless that came from a tab. The receiver hears of the new one.
  static ProductSearchContentViewController* Create(UserMarketData* marketData, const ProductsSearchData& last,
                                                    Receiver onSearchButtonClicked);
  UIManagerKind uiManagerKind() const override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  ProductsSearchData searchData;
  int32_t maxTier = 0;
  Receiver receiver;
};
