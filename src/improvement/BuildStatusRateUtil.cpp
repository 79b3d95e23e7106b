#include "improvement/BuildStatusRateUtil.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"

bool BuildStatusRateUtil::CheckBuildStatusRateTarget(const Bag& item) {
  return item.itemElement() && item.itemElement()->isUpgradePossibleEquipType();
}

void BuildStatusRateUtil::CalcParam(int32_t buildStatusRate, InventoryListResponsePacket::EquipStatusData& status) {
  if (buildStatusRate < 1) return;
  auto raise = [rate = buildStatusRate * 0.01](auto& value) {
    value += static_cast<int32_t>(static_cast<double>(value) * rate);
  };
  raise(status.HP);
  for (int32_t* value : {&status.Atk, &status.MAtk, &status.AddDef, &status.AddMDef, &status.Cri, &status.ResistCri,
                         &status.Block, &status.Hit}) {
    raise(*value);
  }
}

int64_t BuildStatusRateUtil::CalcInheritCost(int32_t tier, int32_t build_status_rate) {
  return gr().itemTierData.GetBuildStatusRateCost(tier) * build_status_rate;
}
