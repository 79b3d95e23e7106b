#pragma once
#include "core/TaskBlockGroup.h"
#include "items/screens/ItemGrids.h"
#include "ui/framework/MainUIPart.h"

class InventoryMenuButton;
class ItemDescriptionView;
class TouchScreen;

/// The bag over the field of a match. An item that is dragged onto the bin is thrown away.
class PvPvERelicBagViewController : public MainUIPart {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  Ref<TouchScreen> cancelPanel;  ///< a tap there closes it
  void SetView(InventoryMenuButton* menuButton);
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  bool OnBackKey() override;
  void OnUpdate() override;
  void OnDisabled() override {
    if (isOpen) Closed();
  }
  void Open();
  void Close();
  void Widgets(Template& t) override;

 private:
  void Toggle();
  Task OpenTask();
  Task CloseTask();
  void Closed();
  void OnSelectItem(const Bag* item);
  void Fill();
  void CheckDisplayableItem();
  void ShowTrash(bool hot);
  void OnDropItem(const Bag& item, DraggableItemListGrid::Area area);
  Task DestroyOneItem(Bag item);
  void OnSubbagChanged(const Bags&);
  Task Refill();
  Ref<SceneObject> panel, itemDescriptionRoot;
  Ref<DraggableItemListGrid> itemListGrid;
  Ref<RectTransform> trashArea;
  Ref<Image> trashIcon;
  Ref<ItemDescriptionView> itemDescriptionView;
  Ref<InventoryMenuButton> button;
  TaskBlockGroup taskBlockGroup;
  bool isOpen = false, isUpdating = false;
  int64_t displayItemUniqueId = -1;
};
