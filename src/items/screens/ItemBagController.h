#pragma once
#include "items/screens/ItemListController.h"
#include "net/messages/ItemHandling.h"

/// Everything that the player owns, and what can be done with it.
class ItemBagController : public ItemListController {
 public:
  static ItemBagController* Create() {
    return FrameWindowControllerAbstract::Create<ItemBagController>("ItemBagController");
  }
  ItemBagController();

  std::string sortKindSaveKeyName() const override { return "ItemBagController"; }
  Task OnStarted() override;

  /// What the server's answer means to the player; null when there was none.
  static std::string ItemUseResultMessage(const InventoryUseResponsePacket* result, const ItemElement& itemElement);

 protected:
  void CreateCommand(const Bag& item) override;

 private:
  Task ResetItemList(bool isUpdateScrollValue);
  /// Also what lies in a stored set.
  bool IsInUse(const Bag& item) const;
  void AddCommand(TextKey name, const Bag& item, Task (ItemBagController::*command)(Bag),
                  std::optional<UISoundManager::SoundType> sound = {});
  Task UseCommand(Bag item);
  Task ItemMultiUseTask(Bag item, int32_t useCount);
  Task LockCommand(Bag item);
  Task SellCommand(Bag item);
  Task DestroyCommand(Bag item);
  Task GiveAway(Bag item, TaskOf<std::optional<int32_t>> (*give)(Bag));
  Task BoxContentCommand(Bag item);

  const int32_t boxOpenparallelCount;  ///< boxes are opened so many at a time
};
