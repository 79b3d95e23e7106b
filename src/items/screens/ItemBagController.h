#pragma once
#include "items/screens/ItemListController.h"
#include "net/messages/ItemHandling.h"

/// Everything that the player owns, and what can be done with it.
class ItemBagController : public ItemListController {
 public:
  static ItemBagController* Create() { return FrameWindowControllerAbstract::Create<ItemBagController>("ItemBagController"); }
  ItemBagController();

  UIManagerKind uiManagerKind() const override { return UIManagerKind::ITEM_BAG; }
  std::string sortKindSaveKeyName() const override { return "ItemBagController"; }
  Task OnStarted() override;

  /// What the server's answer means to the player; null when there was none.
  static std::string ItemUseResultMessage(const InventoryUseResponsePacket* result, const ItemElement& itemElement);

 protected:
  void CreateCommand(const Bag& item) override;

 private:
  Task ResetItemList(bool isUpdateScrollValue);
  bool IsEquip(const Bag& item) const;
  /// Also what lies in a stored set.
  bool IsInUse(const Bag& item) const;
  Task RefuseItemInUse();
  void AddCommand(const char* name, const Bag& item, Task (ItemBagController::*command)(int64_t),
                  std::optional<UISoundManager::SoundType> sound = {});

  Task UseCommand(int64_t uniqueNo);
  Task ItemMultiUseTask(Bag item, int32_t useCount);
  Task LockCommand(int64_t uniqueNo);
  Task SellCommand(int64_t uniqueNo);
  Task DestroyCommand(int64_t uniqueNo);
  Task BoxContentCommand(int64_t uniqueNo);

  const int32_t boxOpenparallelCount;  ///< boxes are opened so many at a time
};

/// Sells some of a stack, if the player agrees. Answers how many; 0 for none.
TaskOf<int32_t> ItemCountConfirmAndSellTask(InventoryListResponsePacket::Bag item);
/// And throws some away.
TaskOf<int32_t> ItemCountConfirmAndDestroyTask(InventoryListResponsePacket::Bag item);
