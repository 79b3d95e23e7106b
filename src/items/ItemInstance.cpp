#include "items/ItemInstance.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"

const TacticalItemElement* TacticalOf(const ItemElement* item) {
  return item && item->isTacticalItem() ? gr().tacticalItemData.Find(item->generalValue1) : nullptr;
}

ItemInstance::ItemInstance(const ItemElement* element, int64_t uid, int32_t amount)
    : element(element), tacticalItemElement(TacticalOf(element)), uid(uid), amount(amount) {}
