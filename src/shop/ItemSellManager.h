#pragma once
#include "equipment/ConsumableEquipChecker.h"
#include "net/messages/Inventory.h"

/// Loads what a screen that sells needs: the gold, the bag, and which items are worn. Nothing uses it yet.
class ItemSellManager : public Component {
 public:
  struct SellItemInfo {
    int32_t itemNo = 0;
    int64_t itemUniqueNo = 0;
    int32_t count = 0;
    bool isReleaseLv = false;
  };
  std::vector<InventoryListResponsePacket::Bag> myItemList;
  std::vector<SellItemInfo> sellItemInfoList;
  int64_t myMoney = 0;
  int32_t bagFrameMax = 0, bagFrameUse = 0;
  ConsumableEquipChecker equipChecker;

  static ItemSellManager* Create();
  /// Does nothing while it loads.
  void RequestLoadPacket();
  bool IsLoadComplete() const { return loaded && !load; }
  void CloseAll() { Destroy(&object()); }

  void OnCreated() override;

 private:
  Task LoadPacket();
  TaskHandle<void> load;
  bool loaded = false;
};
