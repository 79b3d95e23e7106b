/*
 * Lays out the messages for using, dumping, locking, selling, buying back and moving items, and
 * enters them in the packet registry. A Fields method hands its members to the Wire in the order
 * the message holds them, so the order and width of the calls are the format, whatever order the
 * header declares. Where a reply may end early, w.more() or the result just read decides whether
 * the rest is taken, and members left out keep their defaults from the header.
 */
#include "net/messages/ItemHandling.h"

#include "net/Packets.h"

// A new message needs an entry in one of these two lists besides its packetId and Fields. The two
// pocket replies laid out further down have no packetId and so stand in neither list.
void RegisterItemHandlingMessages(PacketRegistry& registry) {
  registry
      .Requests<InventoryUseRequestPacket, InventoryDumpRequestPacket, InventoryItemDumpRequestPacket, ItemLockRequest,
                SellSomeItemsRequestPacket, ItemSellHistoryBuybackRequest, BuyRequestPacket, ItemBoxContentsListRequest,
                GetItemStatusRequest, GetItemStatusListRequest, ItemTypeEnhancesRequest, GarageMovetoBagRequest,
                CrystalCaseInRequestPacketPacket, CrystalCaseOutRequestPacket, CrystalCaseGetStatusRequestPacket>();
  registry
      .Responses<InventoryUseResponsePacket, InventoryDumpResponsePacket, InventoryItemDumpResponsePacket,
                 ItemLockResponse, InventoryCountEventPacket, SellSomeItemsResponsePacket,
                 ItemSellHistoryBuybackResponsePacket, BuyResponsePacket, ItemBoxContentsListResponse,
                 GetItemStatusResponse, GetItemStatusInfoListResponse, ItemTypeEnhancesResponse, GarageMovetoBagRespons,
                 CrystalCaseInResponsePacket, CrystalCaseOutResponsePacket, CrystalCaseGetStatusResponsePacket>();
}

void InventoryUseRequestPacket::Fields(Wire& w) {
  w.int64(outUniqueNo);
  w.boolean(force_use);
  w.int32(optionVal1);
}

void InventoryUseResponsePacket::Fields(Wire& w) {
  w.uint8(inResult);
  // The list is there for this one result only, so the result has to come first; with another
  // result the next value already belongs to itemUniqueNo.
  if (inResult == NG_RANDOMBOX_MYBE_CANNOT_STACK) {
    for (auto& no : w.list32(itemNoS)) w.int32(no);
  }
  // Two optional tails in a fixed order: gained items can follow only after itemUniqueNo. If the
  // reply ends here, itemUniqueNo stays 0, which CheckUseItemUniqueNo accepts for whatever item
  // was used.
  if (w.more()) w.int64(itemUniqueNo);
  if (w.more()) {
    for (auto& item : w.listOrNone32(gain_itemS)) w.record(item);
  }
}

void InventoryDumpRequestPacket::Fields(Wire& w) {
  w.int64(outUniqueNo);
  w.int32(outItemDumpNum);
}

void InventoryDumpResponsePacket::Fields(Wire& w) {
  w.uint8(inResult);
  w.int64(inUniqueNo);
}

void InventoryItemDumpRequestPacket::Fields(Wire& w) {
  w.int64(item_uid);
  // The inventory type takes 32 bits here, but a single byte in the garage and crystal case
  // requests.
  w.int32(item_count, type);
}

void InventoryItemDumpResponsePacket::Fields(Wire& w) { w.uint8(result); }

void ItemLockRequest::Fields(Wire& w) {
  w.int64(item_uid);
  w.boolean(locked);
}

void InventoryCountEventPacket::Fields(Wire& w) {
  for (auto& entry : w.list32(inventory_count_info_array)) w.record(entry);
}

void SellSomeItemsRequestPacket::Fields(Wire& w) {
  for (auto& item : w.list32(items)) item.Fields(w);
}

void SellSomeItemsResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& item : w.list32(successSellItems)) {
    w.int64(item.itemUid);
    w.int32(item.itemNo, item.amount);
  }
}

void ItemSellHistoryBuybackRequest::Fields(Wire& w) {
  w.int32(historyIndex);
  w.int64(itemUid);
  w.int32(itemNo);
}

void ItemSellHistoryBuybackResponsePacket::Fields(Wire& w) {
  w.int32(result);
  // A reply may stop after the result or after sendGarage; what is left out stays false and -1.
  if (w.more()) w.boolean(sendGarage);
  if (w.more()) w.int32(buyBackCount);
}

void BuyRequestPacket::Fields(Wire& w) { w.int32(item_no, amount); }

void ItemBoxContentsListRequest::Fields(Wire& w) { w.int32(boxItemNo); }

void ItemBoxContentsListResponse::Fields(Wire& w) {
  w.int32(Result, boxItemNo);
  for (auto& item : w.list32(dataS)) w.int32(item.itemNo, item.amount);
}

void GetItemStatusRequest::Fields(Wire& w) { w.int64(item_uid); }

void GetItemStatusResponse::Fields(Wire& w) {
  w.int64(item_uid);
  w.int32(owner_player_no);
  w.uint16(arosal_count);
  for (auto& info : w.list16(statusup_infoS)) {
    // The entries don't carry the item's number, so it is copied from the head of the reply, which
    // must therefore be read before the list. With item_uid 70 and two entries, both entries get
    // 70.
    info.item_uid = item_uid;
    w.uint16(info.statusup_no);
    // Signed, unlike the number before it, so an amount below 0 keeps its sign.
    w.int16(info.amount);
  }
}

void GetItemStatusInfoListResponse::Fields(Wire& w) {
  // The entries may belong to different items here, so each brings its own item_uid.
  for (auto& info : w.list16(infoS)) {
    w.int64(info.item_uid);
    w.uint16(info.statusup_no);
    w.int16(info.amount);
  }
}

void ItemTypeEnhancesRequest::Fields(Wire& w) {
  w.int64(targetItemUniqueID);
  w.int32(enhanceTypeID);
}

void GarageMovetoBagRequest::Fields(Wire& w) {
  w.int64(item_uid);
  w.int32(amount);
  w.uint8(type, to_type);
}

void GarageMovetoBagRespons::Fields(Wire& w) {
  w.int32(result);
  // Both stacks come together or not at all. They are left out after a failure, and even a success
  // may end here, so zeros in them don't describe a moved item.
  if (result != GAMEAPIRESULT_OK || !w.more()) return;
  fromItemInfo.Fields(w);
  toItemInfo.Fields(w);
}

void CrystalCaseInRequestPacketPacket::Fields(Wire& w) { w.int64(item_uid); }

void CrystalCaseOutRequestPacket::Fields(Wire& w) {
  w.int64(item_uid);
  w.uint8(dst_inventory);
}

void CrystalCaseGetStatusResponsePacket::Fields(Wire& w) {
  w.int32(add_mhp, add_atk, add_matk, add_add_def, add_add_mdef, add_dex);
}

void PocketInfoResponsePacket::Fields(Wire& w) {
  for (auto& item : w.list8(inPocketItem)) {
    w.int32(item.pocketItemNo);
    w.uint8(item.pocketItemCount);
  }
}

void PocketSetResponsePacket::Fields(Wire& w) { w.uint8(inResult); }

void GarageMovetoBagRespons::ItemMoveResult::Fields(Wire& w) {
  w.int32(inventoryType, itemNo);
  w.int64(itemUniqueNo);
  w.int32(itemCount);
}
