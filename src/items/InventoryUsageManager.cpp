#include "items/InventoryUsageManager.h"

#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"

void InventoryUsageManager::Update(const InventoryCountEventPacket& response) {
  for (auto& info : response.inventory_count_info_array) usage[info.inventory_type] = info;
  bool nearlyFull = std::ranges::any_of(usage, [this](auto& entry) { return GetFillRate01(entry.first) > 0.9f; });
  MainMenuExec::SetNoticeState(UIManagerKind::ITEM_BAG, nearlyFull);
}

void InventoryUsageManager::Reset() {
  usage.clear();
  MainMenuExec::SetNoticeState(UIManagerKind::ITEM_BAG, false);
}

float InventoryUsageManager::GetFillRate01(InventoryType type) const {
  auto found = usage.find(type);
  if (found == usage.end() || found->second.max_capacity < 1) return 0;
  return static_cast<float>(found->second.item_count) / static_cast<float>(found->second.max_capacity);
}
