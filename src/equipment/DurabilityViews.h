#pragma once
#include "items/DurabilityDialogs.h"
#include "items/screens/ItemListContentView.h"

class ItemCell;

/// An item, and what a battle has done to it.
class DurabilityReduceCell : public ButtonControlBase<DurabilityReduceCell> {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Info = DurabilityDialog::Info;
  using DispType = DurabilityDialog::DispType;
  Bag bag;
  Info info;
  DispType type{};

  void SetData(const Bag& item, const Info& change, DispType dispType, const ConsumableEquipChecker& equipChecker);
  /// Of an item that is about to break.
  void PlayBrokenAnimation(bool play);
  void Widgets(Template& t) override;

 private:
  Ref<ItemDetailsIcon> _itemIcon;
  Ref<Label> _titleText, _reduceText, _durabilityText;
  Ref<SceneObject> _brokenAnim;
};

/// Two lists of such items, each with a title.
class DurabilityReduceWindow : public UIPanel {
 public:
  struct List {
    Ref<SceneObject> root;
    Ref<Label> title;
    Ref<ScrollView> items;
  };
  std::array<List, 2> lists;
  Ref<ButtonTextPair> closeButton;

  bool OnBackKey() override;
  void SelectFirstObject() override { closeButton->button()->Select(); }
  void Widgets(Template& t) override;
};

/// The items that can be repaired, and what it costs.
class DurabilityRepairContentView : public ItemListContentView {
 public:
  static constexpr const char* Path = "UGUI/Durability/DurabilityRepairContentView";
  Ref<ButtonTextPair> upgradeButton, batchSelectButton;
  Ref<Label> materialListTitle, costAmountValueText;
  Ref<ItemCell> materialItemCell;
  void Widgets(Template& t) override;
};
