#pragma once
#include "net/messages/BattleRoyalResults.h"
#include "ui/widgets/PanelControls.h"

class ConsumableEquipChecker;
class DurabilityReduceCell;
class DurabilityReduceWindow;
class ItemDetailWindow;

/// Shows after a battle what it has done to the player's equipment. The object goes when the player closes it.
class DurabilityDialog : public UIPanelControl {
 public:
  using Info = PvPvEBattleRoyalResultResponsePacket::NewOldItemDurabilityInfo;
  using Infos = std::vector<Info>;
  using Items = std::shared_ptr<const InventoryListResponsePacket>;
  void Close() override;

 protected:
  void Open(Items bagResponse, Infos reduced, Infos maxReduced);
  virtual Task Init() = 0;
  /// Creates the window, with the titles of its two lists.
  void CreateWindow(StringTable::TableData title, StringTable::TableData maxTitle);
  void AddRows(const Infos& infos, bool isMax, int32_t dispType);

  Items bagResponse;
  Infos reduceList, maxReduceList;
  std::shared_ptr<ConsumableEquipChecker> equipChecker;
  Ref<DurabilityReduceWindow> window;

 private:
  Task ClickIconTask(Ref<DurabilityReduceCell> icon);
  Ref<ItemDetailWindow> detailWindow;
};
