#pragma once
#include "items/screens/ItemGrids.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// A shelf for one item.
class PictorialBookExhibitionShelfView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  int64_t currentItem() const { return uid; }  ///< 0 when it is empty
  RectTransform* dropArea() const { return _dropArea.get(); }
  void SetEmpty();
  void SetHighlight(bool highlight);
  /// The icon can be dragged away again.
  DraggableItemDetailsIcon* SetIcon(const Bag& item);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<RectTransform> _dropArea;
  Ref<ItemDetailsIcon> _itemIcon;
  Ref<SceneObject> _emptyObjectRoot;
  Ref<Image> _emptyIcon, _frameImage;
  int64_t uid = 0;
};

class PictorialBookExhibitionView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/PictorialBook/Exhibition/PictorialBookExhibitionView";
  using Bag = InventoryListResponsePacket::Bag;
  Ref<FilterAndSort> _filterAndSort;
  Ref<DraggableItemListGrid> _draggableItemListGrid;
  Ref<Label> _messageText;
  Ref<RectTransform> _focusRect;  ///< stays bright while something is dragged
  std::vector<Ref<PictorialBookExhibitionShelfView>> _shelves;
  Ref<ButtonTextPair> _batchReleaseButton;

  void SetHighlight(std::optional<int32_t> shelfIndex);
  /// Without an item the shelf becomes empty.
  void SetIcon(int32_t shelfIndex, const Bag* item);
  std::optional<int32_t> FindItem(int64_t itemUid) const;
  void Widgets(Template& t) override;
};

/// Puts items on the shelves of the player's room.
class PictorialBookExhibitionWindowController : public FrameWindowController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static PictorialBookExhibitionWindowController* Create();
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  Task InfoUpdate();
  Task FetchShelves();
  void InitItemList();
  void SetSortAndFilter();
  const Bag* ItemOf(int64_t uid) const;
  void CreateFocusPanel();
  void RemoveFocusPanel();
  Task OnDropItemTask(Bag item, std::optional<int32_t> shelfIndex);
  /// Beside the shelves it is taken off.
  Task Move(int64_t uid, std::optional<int32_t> shelfIndex);
  // False when the server has refused.
  TaskOf<bool> PutOn(int32_t shelf, int64_t uid);
  TaskOf<bool> Save(int32_t index, int64_t uid);
  Task BatchRelease();

  Ref<PictorialBookExhibitionView> view;
  std::vector<Bag> _exhibitionItems;
  OrderedMap<int32_t, int64_t> displayItemTable;  ///< by shelf, 0 for an empty one
  Ref<CutoutMask> focusPanel;
  bool isChanged = false;
};
