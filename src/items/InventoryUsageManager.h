#pragma once
#include "net/messages/ItemHandling.h"

/// How many items lie in each container, and how many fit. The bag's menu button tells when one is nearly full.
class InventoryUsageManager {
 public:
  void Update(const InventoryCountEventPacket& response);
  void Reset();
  /// 0 for an unknown container.
  float GetFillRate01(InventoryType type) const;
  const std::map<InventoryType, InventoryCountInfo>& usageDict() const { return usage; }

 private:
  std::map<InventoryType, InventoryCountInfo> usage;
};
