#pragma once
#include "net/messages/Inventory.h"
#include "ui/framework/DialogBase.h"

class LuckyBoxDirection;
class LuckyBoxDirectionController;
struct ItemElement;

/// Opens crafted boxes before the player's eyes, some at a time, and goes when all have been seen.
class CreateItemDirectionDialog : public DialogBase {
 public:
  using Bags = std::vector<InventoryListResponsePacket::Bag>;
  static CreateItemDirectionDialog* Create(const ItemElement* boxItemElement, Bags gainItems);
  bool OnBackKey() override;
  void Widgets(Template& t) override;

 private:
  void ShowNext();
  Ref<LuckyBoxDirection> contentView;
  Ref<LuckyBoxDirectionController> controller;
  Bags gainItems;  // that are still to come
};
