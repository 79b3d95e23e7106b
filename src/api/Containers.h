#pragma once
#include "api/Exchange.h"
#include "net/messages/Inventory.h"

/// The items of the player's containers.
namespace CommonApi {

/// All items of a container, and its capacity; null when not all of it came. A second listing of a container waits for
/// the first.
using ItemList = std::shared_ptr<InventoryListResponsePacket>;
TaskHandle<ItemList> GetItemListStart(InventoryType type);

inline auto GetInventoryItemListStart() { return GetItemListStart(InventoryType::BAG); }
inline auto GetEquipItemListStart() { return GetItemListStart(InventoryType::BAG_EQUIP); }
inline auto GetAvatarItemListStart() { return GetItemListStart(InventoryType::AVATAR_GARAGE); }
inline auto ListupBagStart() { return GetItemListStart(InventoryType::BAG); }
inline auto ListupEquipBagStart() { return GetItemListStart(InventoryType::BAG_EQUIP); }
inline auto ListupAvatarBagStart() { return GetItemListStart(InventoryType::AVATAR_GARAGE); }
inline auto ListupAvatarGarageStart() { return GetItemListStart(InventoryType::AVATAR_GARAGE); }
inline auto ListupItemSellHistoryStart() { return GetItemListStart(InventoryType::ITEM_SELL_HISTORY); }
inline auto ListupPvPvESubbagStart() { return GetItemListStart(InventoryType::PVPVE_IN_MEMORY_SUBBAG); }
inline auto ListupPvPvEPouchStart() { return GetItemListStart(InventoryType::PVPVE_IN_MEMORY_POUCH); }

struct PvPvEBags {
  ItemList subbag, killbag;
};
TaskHandle<PvPvEBags> ListupPvPvEBagStart();

/// Some items by their unique numbers, in `dataS` of the answer. What the server doesn't find is missing.
using Items = ExchangeHandle<InventoryListByUniqueIdResponse>;
using Uids = std::vector<int64_t>;
Items GetInventoryItemsStart(InventoryType type, Uids uids);

inline auto GetItemsBagStart(Uids uids) { return GetInventoryItemsStart(InventoryType::BAG, uids); }
inline auto GetItemsEquipBagStart(Uids uids) { return GetInventoryItemsStart(InventoryType::BAG_EQUIP, uids); }
inline auto GetItemsAvatarGarageStart(Uids uids) { return GetInventoryItemsStart(InventoryType::AVATAR_GARAGE, uids); }
inline auto GetItemsSellHistoryStart(Uids uids) {
  return GetInventoryItemsStart(InventoryType::ITEM_SELL_HISTORY, uids);
}
inline auto GetItemsPvPvESubbagStart(Uids uids) {
  return GetInventoryItemsStart(InventoryType::PVPVE_IN_MEMORY_SUBBAG, uids);
}
inline auto GetItemsPvPvEPouchStart(Uids uids) {
  return GetInventoryItemsStart(InventoryType::PVPVE_IN_MEMORY_POUCH, uids);
}

/// One item. When the server doesn't find it, its numbers are all 0.
using Item = TaskOf<InventoryListResponsePacket::Bag>;
Item GetInventoryItem(InventoryType type, int64_t uid);

inline Item GetItemAvatarGarageStart(int64_t uid) { return GetInventoryItem(InventoryType::AVATAR_GARAGE, uid); }
inline Item GetItemSellHistoryStart(int64_t uid) { return GetInventoryItem(InventoryType::ITEM_SELL_HISTORY, uid); }
inline Item GetItemPvPvESubbagStart(int64_t uid) {
  return GetInventoryItem(InventoryType::PVPVE_IN_MEMORY_SUBBAG, uid);
}
inline Item GetItemPvPvEPouchStart(int64_t uid) { return GetInventoryItem(InventoryType::PVPVE_IN_MEMORY_POUCH, uid); }

}  // namespace CommonApi
