// Stands in until the items' and the field's own bodies are there, which take its place.
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "items/ItemUtil.h"

[[gnu::weak]] int32_t ItemUtil::GetWeaponCategoryNo(int32_t itemNo) {
  auto* item = gr().itemData.Find(itemNo);
  return item ? item->itemsubKind : 18;
}
