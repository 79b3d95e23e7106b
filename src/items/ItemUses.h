#pragma once
#include "net/messages/ItemHandling.h"

/// What comes of using items several times.
struct ItemUses {
  int32_t done = 0;
  std::vector<InventoryListResponsePacket::Bag> gained;
  std::shared_ptr<InventoryUseResponsePacket> failure;  ///< the last one

  /// So many uses of one item at once. `uses` outlives whoever asks.
  static Task Use(std::shared_ptr<ItemUses> uses, int64_t uid, int32_t count);
};
