#include "items/ItemInstance.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"

ItemInstance::ItemInstance(const ItemElement* element, int64_t uid, int32_t amount)
    : element(element), uid(uid), amount(amount) {
  if (element && element->isTacticalItem()) {
    tacticalItemElement = gr().tacticalItemData.Find(static_cast<int32_t>(element->generalValue1));
  }
}
