#include "improvement/EquipUpgradeUtil.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"

bool EquipUpgradeUtil::CheckUpgradeTarget(const Bag& item) {
  return item.itemElement() && item.itemElement()->isUpgradePossibleEquipType();
}

void EquipUpgradeUtil::CalcParam(const ItemElement& element, int32_t upgradeCount, EquipStatusData& equip_status) {
  auto* level = gr().itemLevelData.Find(element.upgTableId, upgradeCount);
  if (!level) return;
  auto& status = equip_status;
  if (status.Atk > 0) status.Atk += level->buildUpATK;  // a staff doesn't become a sword
  if (status.MAtk > 0) status.MAtk += level->buildUpMATK;
  status.HP += level->buildUpHP;
  status.AddDef += level->buildUpAddDEF, status.AddMDef += level->buildUpAddMDEF;
  status.Cri += level->buildUpCri, status.ResistCri += level->buildUpResistCri;
  status.Block += level->buildUpBlock, status.Hit += level->buildUpHit;
}

int64_t EquipUpgradeUtil::CalcItemExp(const Bag& targetItem, const Bag& material) {
  auto *target = targetItem.itemElement(), *element = material.itemElement();
  if (!element) return 0;
  int64_t gathered = gr().itemLevelData.CalcTotalExp(element->upgTableId, 0, material.upgrade_count) + material.exp;
  bool sameTier = element->isEquipment() && target && element->tier == target->tier;
  float rate = sameTier ? element->buildUpExpSameTierReturnRate : element->buildUpExpReturnRate;
  return element->upgExp + static_cast<int64_t>(rate * 0.01f * static_cast<float>(gathered));
}

int64_t EquipUpgradeUtil::CalcItemExp(const Bag& targetItem, const std::vector<Bag>& materials) {
  int64_t exp = 0;
  for (auto& material : materials) exp += CalcItemExp(targetItem, material) * material.itemCount;
  return exp;
}

double EquipUpgradeUtil::GoldFor(const ItemElement& target, int64_t exp) {
  return target.buildUpCost * static_cast<float>(exp);  // as doubles, 0.2 * 40,000 would be a little more than 8,000
}
