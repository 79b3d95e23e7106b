#pragma once
#include "items/screens/ItemListContentView.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class ConsumableEquipChecker;

/// The base of all item windows. Derived ones fill the list; it sorts and filters, and keeps the counts on the page.
class ItemListControllerBase : public FrameWindowController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using SortKind = SortFilterUtil::SortKind;
  using FilteringType = ItemKindFilter::FilteringType;
  using SubFilteringType = ItemKindFilter::SubFilteringType;
  static constexpr const char *maxColorTag = "<color=#FF0000>", *endColorTag = "</color>";

  /// The container whose room a tab tells.
  static const std::map<FilteringType, InventoryType> categoryInventoryType;
  static const std::vector<FilteringType> equipmentKinds;  ///< the tabs of a list of equipment

  ItemListGrid* itemList() const { return list.get(); }

  // --- what derived windows answer
  /// Where the sort bar keeps what was chosen; empty for nowhere.
  virtual std::string sortKindSaveKeyName() const { return {}; }
  virtual bool startsWithBest() const { return true; }
  virtual std::vector<SortKind> sortTypes() const {
    return {SortKind::CATEGORY, SortKind::ALPHABET, SortKind::Rank, SortKind::Level};
  }

  // --- the items
  void AddItem(const Bag& item) { list->AddItem(item); }
  void AddItems(const Bags& items) { list->AddRangeItem(items, SortKind::CATEGORY, false); }
  void SetInitialized() { list->SetInitialized(); }
  virtual void UpdateItem(const Bag& item) { list->UpdateItem(item, true); }
  void SubItem(const Bag& item, int32_t count);

  // --- which are shown; in this order: sort, filter, look what is left
  virtual void SortAndFiltering(bool isUpdateScrollValue);
  virtual void SortAndFiltering(SortKind kind, bool isOrderDesc, bool isUpdateScrollValue);
  virtual void Filtering(bool isUpdateScrollValue);
  virtual void Filtering(const ItemFilterInfo& filterInfo, bool isUpdateScrollValue);
  virtual void CheckDisplayableItem() {}
  /// How full the bag is.
  void UpdateBagInfo();
  std::string GetCurrentMaxText(int32_t current, int32_t max) const;

  // --- how many can be chosen
  virtual void SetMaxSelect(int32_t num);
  /// Several at a time, up to `longTapMultiselect`, or one.
  virtual void ChangeMultiSelectMode(bool enable) { SetMaxSelect(enable ? longTapMultiselect : 1); }
  virtual void ResetSelectingCell();
  virtual void UpdateSelectionCount();

  static std::string FilteringTypeToString(FilteringType type);

  void OnCreated() override;

 protected:
  // --- setting up a page, in this order
  void OnStartContent(CategoryInfo& category) override;
  virtual Task StartContent(Ref<FrameContentViewAbstract> contentView);
  virtual void InitText();
  virtual void InitDetailArea() {}
  virtual void CreateSortElement();
  virtual void CreateFilteringElement();
  /// The kinds in the second row of tabs, where the first one tells something else.
  void CreateKindTabs();
  /// Tabs for groups of items, in place of kinds.
  virtual void CreateFilterGroupDropDown(std::vector<ItemFilterGroupElement::GroupType> groups);
  /// Which tabs there are: they fill `filteringTypes` and `filterSubTypes`.
  virtual void SettingFilteringType();
  virtual void SettingSubFilteringType();

  // --- the player taps
  virtual void OnClickCell(const Bag&) {}
  virtual void OnSelectItem(const Bag*) { UpdateSelectionCount(); }
  virtual bool ChangeFilterByPulldown(int32_t index);
  virtual bool OnSubButtonClicked(int32_t index);
  virtual bool ChangeFilterGroupByPulldown(int32_t index);
  void SetSubFilterButtons(FilteringType type);
  void RemoveFrameButtonAction();

  ItemListContentViewBase* contentBase() const { return page.get(); }

  std::map<InventoryType, int32_t> itemCount, maxFrameCount;  ///< by container; derived windows fill them
  FilteringType filterType{};
  SubFilteringType subFilterType{};
  int32_t filterGroupType = 0;
  int32_t longTapMultiselect = 1;
  std::string searchWord;
  std::vector<FilteringType> filteringTypes;
  std::map<FilteringType, std::vector<SubFilteringType>> filterSubTypes;
  std::vector<ItemFilterGroupElement::GroupType> extraFilter;
  std::shared_ptr<ConsumableEquipChecker> equipChecker;  ///< to be initialised before the list is filled

 private:
  Ref<ItemListContentViewBase> page;
  Ref<ItemListGrid> list;
};

/// With a description of the chosen item, and buttons for what can be done with it.
class ItemListController : public ItemListControllerBase {
 public:
  static constexpr const char* CONTENT_VIEW_PATH = "UGUI/ItemList/ItemListContentView";

  ItemListContentView* currentContent() const { return dynamic_cast<ItemListContentView*>(contentBase()); }
  void CheckDisplayableItem() override;
  void ResetSelectingCell() override;

 protected:
  void InitText() override;
  void InitDetailArea() override;
  void OnSelectItem(const Bag* item) override;
  virtual void SetDescription(const Bag& item);
  /// Derived windows call this one, which clears the buttons, and add theirs.
  virtual void CreateCommand(const Bag& item);
  void AddButton(const std::string& name, const Bag& item, Function<void(const Bag&)> action, bool isActive = true,
                 std::optional<UISoundManager::SoundType> sound = {});
  /// For what one comes to this window.
  void AddMainButton(const std::string& name, const Bag& item, Function<void(const Bag&)> action, bool isActive = true);
  void SetPreview(const Bag& item);
};
