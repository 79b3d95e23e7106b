#pragma once
#include "equipment/InspectionNotifyDialog.h"
#include "items/InventoryDataController.h"
#include "net/messages/Improvement.h"

struct CharmElement;

/// Charms become better ones. That takes others of the same kind, or pieces for those that are missing, and gold.
class CharmEvolutionDataController : public InventoryAndEquipDataController {
 public:
  using CharmEvolveInfo = CharmEvolveResponsePacket::CharmEvolveInfo;
  struct Request {
    Bag base;
    Bags materials;
  };
  struct Result {
    ServerApiResult result = GAMEAPIRESULT_FAIL;
    std::vector<CharmEvolveInfo> evolved;
  };

  CharmEvolutionDataController() : InventoryAndEquipDataController({InventoryType::BAG_EQUIP, InventoryType::BAG}) {}
  Task Initialize() override;

  /// Null for what can't evolve any more.
  static const CharmElement* RecipeOf(const Bag& item);
  static int32_t PieceItemNo();
  /// All charms, marked when they can still evolve.
  Bags GetTargetItemList() const;
  /// The most worn ones first, and no more than are needed.
  Bags GetMaterialItemList(const Bag& upgradeItem, const std::set<int64_t>& except = {}) const;
  int32_t GetReplaceItemNum() const { return GetPossessionCountWithoutLocked(InventoryType::BAG, PieceItemNo()); }
  /// As many evolutions as the materials and the gold allow, the most valuable first.
  std::vector<Request> ChooseAll(int64_t gold) const;

  TaskOf<Result> Evolve(std::vector<Request> requests, int32_t replaceItemUseCount);
  Task ShowInspectionDialog();

 private:
  InspectionNotifyDialog::InspectionNotifyData inspectionNotifyData;
};
