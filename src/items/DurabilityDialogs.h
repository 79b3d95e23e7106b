#pragma once
#include "core/StringTable.h"
#include "net/messages/BattleRoyalResults.h"
#include "ui/widgets/PanelControls.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class DurabilityReduceCell;
class DurabilityReduceWindow;

/// Shows after a battle what it has done to the player's equipment. It goes when the player closes it.
class DurabilityDialog : public UIPanelControl {
 public:
  using Info = PvPvEBattleRoyalResultResponsePacket::NewOldItemDurabilityInfo;
  using Infos = std::vector<Info>;
  using Items = std::shared_ptr<const InventoryListResponsePacket>;
  enum class DispType : int32_t { Reduce, MaxReduce, Broken };  ///< what a row tells
  struct Section {
    DispType type;
    TextKey title;
    Infos infos;
  };

  /// Null when there is nothing to show. The items are looked up in `bagResponse`.
  static DurabilityDialog* Create(std::string name, Items bagResponse, std::vector<Section> sections);
  void Close() override;

 private:
  Task Init(Items bagResponse, std::vector<Section> sections);
  Ref<DurabilityReduceWindow> window;
  ItemDetailPopup itemDetail;
};

/// What is worn more than before.
struct DurabilityReduceController {
  static DurabilityDialog* Create(DurabilityDialog::Items bagResponse, const DurabilityDialog::Infos& infos);
};
/// What broke, and was taken off.
struct DurabilityBrokenController {
  static DurabilityDialog* Create(DurabilityDialog::Items bagResponse, const DurabilityDialog::Infos& infos);
};
