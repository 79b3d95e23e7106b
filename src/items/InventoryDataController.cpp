#include "items/InventoryDataController.h"

#include "api/Containers.h"
#include "core/CommonUtilBase.h"
#include "equipment/ConsumableEquipChecker.h"

InventoryDataController::InventoryDataController(Types inventories)
    : types(std::move(inventories)), lists(std::make_shared<Lists>()) {
  for (InventoryType type : types) (*lists)[type];
}

// --- loading

Task InventoryDataController::Load(Types inventories) { return LoadInto(lists, std::move(inventories)); }

TaskHandle<void> InventoryDataController::LoadStart(Types inventories) {
  return CommonUtilBase::StartTask(Load(std::move(inventories)));
}

Task InventoryDataController::LoadInto(std::shared_ptr<Lists> lists, Types types) {
  std::vector<std::pair<InventoryType, TaskHandle<CommonApi::ItemList>>> listings;
  for (InventoryType type : types) {
    if (lists->contains(type)) listings.emplace_back(type, CommonApi::GetItemListStart(type));
  }
  for (auto& [type, listing] : listings) {
    auto answer = co_await listing;
    auto kept = lists->find(type);
    if (answer && kept != lists->end()) kept->second = *answer;
  }
}

void InventoryDataController::Dispose() { lists->clear(); }

InventoryDataController::Bags* InventoryDataController::ItemList(InventoryType type) {
  auto found = lists->find(type);
  return found == lists->end() ? nullptr : &found->second.inBag;
}

// --- asking

InventoryDataController::Test InventoryDataController::IsItem(int32_t itemNo) {
  return [=](const Bag& bag) { return bag.itemNo == itemNo; };
}
InventoryDataController::Test InventoryDataController::IsUnlockedItem(int32_t itemNo) {
  return [=](const Bag& bag) { return bag.itemNo == itemNo && !bag.locked; };
}
InventoryDataController::Test InventoryDataController::HasUid(int64_t uniqueNo) {
  return [=](const Bag& bag) { return bag.itemUniqueNo == uniqueNo; };
}

int32_t InventoryDataController::Count(const Types& inventories, const Test& func) const {
  int32_t count = 0;
  for (auto& bag : Find(inventories, func)) count += bag.itemCount;
  return count;
}

InventoryDataController::Bags InventoryDataController::Find(const Types& inventories, const Test& func) const {
  Bags found;
  for (InventoryType type : inventories) {
    if (auto* items = ItemList(type)) std::ranges::copy_if(*items, std::back_inserter(found), func);
  }
  return found;
}

std::optional<InventoryDataController::Bag> InventoryDataController::First(const Types& inventories,
                                                                           const Test& func) const {
  for (InventoryType type : inventories) {
    auto* items = ItemList(type);
    auto found = items ? std::ranges::find_if(*items, func) : Bags::const_iterator();
    if (items && found != items->end()) return *found;
  }
  return {};
}

std::pair<int32_t, int32_t> InventoryDataController::GetFrameAmount(InventoryType type) const {
  auto found = lists->find(type);
  if (found == lists->end()) return {};
  return {static_cast<int32_t>(found->second.inBag.size()), found->second.inBagFrameCount};
}

float InventoryDataController::GetFrameFillAmount(InventoryType type) const {
  auto [used, all] = GetFrameAmount(type);
  return all > 0 ? static_cast<float>(used) / static_cast<float>(all) : 0;
}

// --- changing

void InventoryDataController::UpdateItemInfo(const Bag& targetItem) {
  for (InventoryType type : types) {
    if (CheckPossession(type, targetItem.itemUniqueNo)) return UpdateItemInfo(type, targetItem);
  }
}

void InventoryDataController::UpdateItemInfo(InventoryType type, const Bag& targetItem) {
  Bags* items = ItemList(type);
  if (!items) return;
  auto known = std::ranges::find(*items, targetItem.itemUniqueNo, &Bag::itemUniqueNo);
  if (targetItem.itemCount == 0) {
    if (known != items->end()) items->erase(known);
  } else if (known != items->end()) {
    *known = targetItem;
  } else {
    items->push_back(targetItem);
  }
}

void InventoryDataController::Take(const Types& inventories, const Test& func, int32_t amount) {
  for (InventoryType type : inventories) {
    Bags* items = ItemList(type);
    if (!items) continue;
    int32_t left = amount;
    for (Bag& bag : *items) {
      if (left <= 0) break;
      if (!func(bag)) continue;
      int32_t taken = std::min(bag.itemCount, left);
      bag.itemCount -= taken, left -= taken;
    }
    std::erase_if(*items, [](auto& bag) { return bag.itemCount < 1; });
  }
}

// --- with the items in use

InventoryAndEquipDataController::InventoryAndEquipDataController(Types inventories)
    : InventoryDataController(std::move(inventories)), equipChecker(std::make_shared<ConsumableEquipChecker>()) {}

Task InventoryAndEquipDataController::Initialize() {
  co_await InventoryDataController::Initialize();
  co_await equipChecker->Initialize();
}
