#include "items/ItemUtil.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"

const WeaponCategoryElement* ItemUtil::GetWeaponCategoryElement(int32_t cateNo) {
  auto& categories = gr().weaponCategoryData;
  auto* element = categories.Find(cateNo, 0);
  return element ? element : categories.Find(18, 0);
}
