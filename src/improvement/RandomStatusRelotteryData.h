#pragma once
#include "items/InventoryDataController.h"
#include "net/messages/Improvement.h"

struct ItemRandomStatusRelotteryElement;

/// Extra statuses of an item can be drawn anew. The player then keeps some of the drawn ones, or none.
class RandomStatusRelotteryData : public InventoryAndEquipDataController {
 public:
  using Statuses = std::vector<InventoryListResponsePacket::AdditionalStatus_New>;

  RandomStatusRelotteryData() : InventoryAndEquipDataController({InventoryType::BAG_EQUIP, InventoryType::BAG}) {}
  Task Initialize() override;

  Bag target;
  /// Drawn for an item, and not decided about yet. The server knows it too.
  ItemRandomStatusGetLastDrawnResponsePacket lastDrawn;
  bool isUndecided() const { return lastDrawn.item_unique_no > 0; }

  /// Only fully upgraded items that have draws left, or can get some.
  static bool IsTarget(const Bag& item);
  static bool CanRecover(const Bag& item);
  /// Of the next draw; null when there is none.
  static const ItemRandomStatusRelotteryElement* CostOf(const Bag& item);
  int32_t HeldMaterial(const Bag& item) const;
  Bags GetTargetItemList() const;

  TaskOf<ServerApiResult> Draw();
  /// Takes the drawn statuses at these places over.
  TaskOf<ServerApiResult> Keep(std::vector<uint8_t> places);
  TaskOf<ServerApiResult> Recover(int32_t recoverItemNo);
  void Discard();

 private:
  /// What got no answer may have been done.
  Task Refetch();
};
