#pragma once
#include "ui/framework/Dialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemCell;

/// Shows an improved item, and what it took.
class EquipUpgradeOkDialog : public OkDialog {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  /// `costItem` gave its build-status rate.
  static EquipUpgradeOkDialog* CreateBuildStatusRateSuccessDialog(const Bag& baseItem, const Bag& afterItem,
                                                                  int64_t costMoney, const Bag& costItem);
  void Widgets(Template& t) override;

 private:
  Ref<Label> itemTitle, costTitle, costMoneyLabel, costValue, costItemName, messageText2;
  Ref<ItemCell> itemCell;
  Ref<ItemDetailsIcon> costItemIcon;
  ItemDetailPopup itemDetail{CanvasManager::Layer::Dialog};
};
