#pragma once
#include "core/StringTable.h"
#include "equipment/MyEquipmentSetViewController.h"
#include "net/messages/Inventory.h"

struct ArenaRankElement;
struct PvPvEBattleRoyalElement;

/// Lets the player change into a stored set before a battle, as far as the battle admits it.
class PreparationMyEquipmentSetViewController : public MyEquipmentSetViewController {
 public:
  static PreparationMyEquipmentSetViewController* Create(EquipSetManager* manager);
  const PvPvEBattleRoyalElement* battleRoyalElement = nullptr;
  /// For an arena the player's rank has its say, too.
  void SetArenaRankElement(bool isArena);
  /// Something in the set has to be repaired first.
  static bool IsAnyBroken(const EquipSet& set, const std::vector<InventoryListResponsePacket::Bag>& bags);

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;
  bool showInspectionDialog() const override { return false; }
  Task OnSelectMySetListTask(Ref<MySetBar> bar) override;
  void OnLoadEquipSetButton() override;

 private:
  /// What the battle has against the set, or nothing.
  std::optional<TextKey> Refusal(const EquipSet& set) const;
  const ArenaRankElement* arenaRankElement = nullptr;
};
