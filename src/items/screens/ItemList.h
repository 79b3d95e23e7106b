#pragma once
#include "items/ItemCellDispData.h"
#include "items/SortFilterUtil.h"
#include "items/screens/ItemFilter.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

class SmartScrollController;

/// A scrolling list of items: what it holds, which of it is shown and in which order, and what is chosen. Cells are
/// made only for what can be seen.
class ItemList : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using SortKind = SortFilterUtil::SortKind;

  Event<const Bag&> onClickCell;
  Event<const Bag&, bool> onPointerChange;             ///< the plus button went down, or up
  Event<const Bag*> onSelectItem;                      ///< null when the item could not be chosen
  Event<ItemCellDispData&, const Bag&> onLoadCell;     ///< a screen may change what a cell shows
  Function<bool(const Bag&)> selectableCheckFunction;  ///< absent: every item can be chosen

  std::shared_ptr<ConsumableEquipChecker> equipChecker;
  ItemDetailsIcon::InfoType infoType{};
  ItemDetailsIcon::IconDisplayFlags iconDisplayFlags = ItemDetailsIcon::_All;
  float styleBonusRate = 0;
  bool isDisplayStack = true;

  // --- how items are chosen; a change leaves the present choice
  bool isSingleSelectionMode = true;
  int32_t possibleSelectionCount = 1;  ///< of all items together
  bool maxNumberSelect = false;        ///< always the whole stack

  Label* noneText() const { return _noneText.get(); }  ///< shown when there is nothing to show
  ScrollView* scrollRect() const;
  bool isInitialized() const { return initialized; }
  void SetInitialized() { initialized = true; }

  // --- the items
  /// Takes the place of all that were there; nothing is filtered any more.
  void AddRangeItem(const Bags& items, SortKind sortType, bool isOrderDesc) {
    AddRangeItem(items, InventoryType::INVALID, sortType, isOrderDesc);
  }
  void AddRangeItem(const Bags& items, InventoryType inventoryType, SortKind sortType, bool isOrderDesc);
  void AddItem(Bag item, InventoryType inventoryType = InventoryType::INVALID);
  void ClearAllItem();
  /// Shows it at once, below those that stand there already.
  void ShowItem(const Bag& item);
  /// The whole stack, when the count is below 1.
  void SubItem(const Bag& item, int32_t subCount, bool isUpdateDisplay);
  void RemoveItemData(int64_t uid);
  void UpdateItem(const Bag& item, bool isUpdateDisplay);
  bool ContainsItem(int64_t uid) const { return Find(uid); }
  /// Without it an item whose numbers are all 0.
  Bag GetItem(int64_t uid) const;
  Bags GetItems(int32_t itemNo) const;
  const Bags& GetAllItems() const { return leaderItemList; }
  int32_t frameCount() const { return static_cast<int32_t>(leaderItemList.size()); }  ///< how many slots they take

  // --- their order, and which are shown
  void Sort(SortKind kind, bool isDesc, const ConsumableEquipChecker* checker = nullptr);
  void Sort(const Function<void(Bags&)>& action);
  void MoveToFirstOrLast(bool checkEquip, bool checkEquipSet, bool checkAvatarSet, bool checkLock, bool toLast);
  void MoveToFirstOrLast(bool toLast, const Function<bool(const Bag&)>& check);
  void Filtering(const Function<bool(const Bag&)>& filteringFunc, bool isUpdateScrollValue);
  /// By a part of the name, kinds, a group, and whatever `check` asks; what is empty lets everything through.
  void Filtering(const std::string& searchName, const std::vector<ItemElement::NewItemKind>& itemKind,
                 const std::vector<ItemKindData>& itemSubKinds, const Function<bool(const Bag&)>& check,
                 int32_t filterGroup, bool isUpdateScrollValue);
  void ClearFiltering(bool isUpdateScrollValue);
  const std::vector<int64_t>& displayItemUniqueNoList() const { return shown; }
  int32_t displayItemUniqueNoCount() const { return static_cast<int32_t>(shown.size()); }
  int64_t displayTopItemUniqueNo() const { return shown.empty() ? -1 : shown.front(); }
  bool IsDisplay(int64_t uid) const { return std::ranges::count(shown, uid) > 0; }

  // --- the choice
  /// Of several that can be chosen, `addCount` more; 0 is a tap. False when it can't be chosen.
  virtual bool SelectItem(const Bag& item, bool isUpdateDisplay, int32_t addCount);
  bool SelectItem(int64_t uid, bool isUpdateDisplay) { return SelectItem(GetItem(uid), isUpdateDisplay, 0); }
  /// As many of those that are shown as there is room for. Told once, and cells stay as they are.
  void SelectShown(const Function<bool(const Bag&)>& mayChoose = {});
  /// Adds to what is chosen of the item.
  void SetSelectCount(int64_t uid, int32_t count, bool updateDisplay) {
    SelectItem(GetItem(uid), updateDisplay, count);
  }
  void ResetSelectingCell(bool isResetNextTarget, bool isUpdateDisplay);
  bool IsSelecting(int64_t uid) const { return SelectCount(uid) > 0; }
  int32_t SelectCount(int64_t uid) const;
  /// Each with its chosen count, in the order in which they were chosen.
  Bags GetSelectingAllItem() const;
  int32_t selectingCellCount() const { return static_cast<int32_t>(selected.size()); }
  int64_t selectingCellItemUniqueNo() const { return selected.empty() ? 0 : selected.front().first; }
  int32_t totalStackCount() const;  ///< of all that is chosen, where several can be

  /// A choice that can be restored, with the item that follows when the chosen one is gone.
  struct SelectItemUniqueNos {
    int64_t selectingItemUniqueNo = 0, nextSelectItemUniqueNo = 0;
  };
  SelectItemUniqueNos GetSelectItemUniqueNos() const { return {selectingCellItemUniqueNo(), next}; }
  void InitialSelectionSetting(SelectItemUniqueNos saved, bool isUpdateScrollValue);

  // --- cells
  /// Lays the list out anew.
  virtual void UpdateDisplay(bool uiAnimation);
  /// Fills the cells that can be seen anew.
  void Refresh();
  void UpdateItemCell(int64_t uid);
  SceneObject* GetCellFromUniqueNo(int64_t uid) const;
  void SetScrollValue(int64_t uid);
  /// 0 is the top.
  void SetScrollValue(float value);
  void OnClickCell(const Bag& item);
  void OnClickPlus(const Bag& item);
  void OnClickMinus(const Bag& item) { SelectItem(item, true, -1); }

  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  virtual const char* resource() const { return "UGUI/ItemList/ItemList"; }
  virtual void OnLoadItemCell(SceneObject* cell, int32_t index, bool uiAnimation);
  virtual void OnUnloadItemCell(SceneObject* cell, int32_t index, bool uiAnimation);
  virtual void SetCellInfo(SceneObject* cell, const Bag& item);
  /// What a cell is to show.
  ItemCellDispData CellDataOf(const Bag& item);
  void ShowRows(int32_t rows, bool uiAnimation);
  /// There is one more.
  virtual void ShowLast() { UpdateDisplay(false); }

  Ref<Label> _noneText;
  Ref<SmartScrollController> smartScrollController;
  std::map<int32_t, Ref<SceneObject>> cells;  ///< by the place of what they show

 private:
  using Choice = std::pair<int64_t, int32_t>;  // a unique number with a count
  Bag* Find(int64_t uid);
  const Bag* Find(int64_t uid) const { return const_cast<ItemList*>(this)->Find(uid); }
  static bool IsStackable(const Bag& item);
  void Show(const Function<bool(const Bag&)>& filter, bool chooseAnew, bool isUpdateScrollValue);
  int32_t CountAfter(const Bag& item, int32_t current, int32_t addCount) const;
  void Choose(int64_t uid, int32_t count);
  void UpdateNextSelectItemUniqueNo(int64_t uid);
  void UpdateCellOnClick(bool isAnySelection);

  Bags leaderItemList;
  std::unordered_set<int64_t> held;  ///< the unique numbers of these
  std::vector<int64_t> shown;
  std::vector<Choice> selected;
  int64_t next = 0;
  bool initialized = false;
};

/// Icons side by side, as many as there is room for.
class ItemListGrid : public ItemList {
 public:
  void UpdateDisplay(bool uiAnimation) override;
  int32_t columnsCount() const { return columns; }
  void OnCreated() override;
  void OnLateUpdate() override;
  void Widgets(Template& t) override;

 protected:
  const char* resource() const override { return "UGUI/ItemList/ItemListGrid"; }
  void OnLoadItemCell(SceneObject* row, int32_t index, bool uiAnimation) override;
  void OnUnloadItemCell(SceneObject* row, int32_t index, bool uiAnimation) override;
  void SetCellInfo(SceneObject* cell, const Bag& item) override;
  void ShowLast() override;
  virtual SceneObject* InstantiateIcon(SceneObject* parent);
  Ref<ItemDetailsIcon> _itemDetailsIcon;  ///< one icon, as the others are

 private:
  int32_t IconsInRow(int32_t row) const;
  int32_t columns = 6;
  float space = 10, shownWidth = -1;
};
