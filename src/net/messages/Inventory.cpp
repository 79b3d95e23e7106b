/*
 * Defines how items, drops and inventory listings travel on the wire, and answers questions about
 * an item from the game's tables. The same Fields methods read and write, and records that have
 * grown guard their newer fields with since(). Bag is the centre: the inventory responses hold
 * lists of it, and it pulls in its statuses, durability and attributes as nested records. Parts of
 * a Bag that the program doesn't keep are still stepped over, so that what follows is read from
 * the right place.
 */
#include "net/messages/Inventory.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "net/Packets.h"

void RegisterInventoryMessages(PacketRegistry& registry) {
  registry.Requests<InventoryListByPage2Request, InventoryListByUniqueIdRequest>();
  registry.Responses<InventoryListByPage2ResponsePacket, InventoryListByUniqueIdResponse>();
}

void Color32::Fields(Wire& w) {
  w.uint8(r, g, b);
  // Alpha doesn't travel. A colour written as 10, 20, 30 with alpha 128 comes back as 10, 20, 30
  // with alpha 255.
  if (w.reading()) a = 255;
}

void AmountItemInfo::Fields(Wire& w) { w.int32(item_no, item_amount); }

void ItemUidAndAmount::Fields(Wire& w) {
  w.int64(itemUid);
  w.int32(amount);
}

void ItemAttributeData::Fields(Wire& w) {
  // When writing without a list there is nothing to send, and the optional must not be
  // dereferenced below.
  if (!w.reading() && !item_attribute_id_list) return;
  if (w.since(2)) {
    // Creates the list before it is filled. Afterwards an empty list means that the record had one
    // without entries, while an unset optional means that the record was older than version 2.
    if (w.reading()) item_attribute_id_list.emplace();
    for (auto& id : w.list32(*item_attribute_id_list)) w.int32(id);
  }
}

void InventoryListResponsePacket::EquipStatusData::Fields(Wire& w) {
  w.int64(HP);
  w.int32(SP, Atk, MAtk, AddDef, AddMDef);
  // Steps over a value that isn't kept. Without it MinGuranteedValue would start four bytes too
  // early.
  w.skip(4);
  w.int64(MinGuranteedValue);
  if (w.since(1)) w.skip(4);
  if (w.since(2)) w.int32(Cri, ResistCri, Block, Hit);
}

void InventoryListResponsePacket::AdditionalStatus_New::Fields(Wire& w) {
  w.int32(status_type);
  w.float32(status_value);
  // Newer fields come after the older ones in order of version. A version 1 record fills these two
  // and leaves value_id and value_index at their defaults.
  if (w.since(1)) w.int32(status_rarity, group_type);
  if (w.since(2)) w.int32(value_id, value_index);
}

void InventoryListResponsePacket::DurabilityData::Fields(Wire& w) { w.int32(durability, max_durability); }

void InventoryListResponsePacket::RandomStatusRelotteryData::Fields(Wire& w) {
  w.int32(left_amount, amount_limit);
  if (w.since(1)) w.int32(relottery_recover_count);
}

void InventoryListResponsePacket::GrowSoulOrbData::Fields(Wire& w) {
  w.int32(soulOrbItemNo);
  w.int64(soulOrbItemUniqueNo);
  w.int32(soulOrbLevel);
  w.int64(soulOrbExp);
}

void InventoryListResponsePacket::Bag::Fields(Wire& w) {
  w.int64(itemUniqueNo);
  w.int32(itemNo, itemCount);
  w.boolean(locked);
  w.int32(tradeState);
  w.skip(2);
  // The wire has no optional, so a missing date is written as a default DateTime. On reading, that
  // same value leaves getDate unset, which the validity checks below take as no expiry.
  DateTime received = getDate.value_or(DateTime());
  w.dateOrNone(received);
  if (w.reading() && received != DateTime()) getDate = received;
  w.skip(4);
  w.int32(relic_box_item_no);
  w.skip(8);
  for (auto& status : w.list16(additional_status_array)) w.record(status);
  w.int32(upgrade_count);
  w.record(equip_status);
  w.skip(8);
  w.int32(build_status_rate);
  w.skip(1);
  w.int64(exp);

  std::vector<GrowSoulOrbData> soulOrbs;  // dropped, as is the one that always follows them
  // Only the count is handled here, because four skipped bytes lie between it and the entries.
  // When writing, the vector is empty, so no orbs are sent.
  w.listOrNone32(soulOrbs);
  w.skip(4);
  for (auto& orb : soulOrbs) w.record(orb);
  GrowSoulOrbData next;
  w.record(next);

  w.int32(sellHistoryData.historyIndex);
  w.int64(sellHistoryData.sellTotalPrice);
  w.date(sellHistoryData.sellDate);
  w.skip(17);
  // One flag on the wire stands for all slots. The loop copies it from slot 0 to the others, also
  // when writing, and handles every colour even if the flag is false, since the colours are there
  // either way.
  w.boolean(avatarColorData[0].isExist);
  for (auto& slot : avatarColorData) {
    slot.isExist = avatarColorData[0].isExist;
    slot.color.Fields(w);
  }
  // The values are read only to get past them; when writing, the list is empty.
  std::vector<int32_t> dropped;
  for (auto& value : w.list8(dropped)) w.int32(value);
  w.record(durabilityData);
  w.record(relotteryData);
  w.record(itemAttributeData);
}

const ItemElement* InventoryListResponsePacket::Bag::itemElement() const {
  return GlobalResources::instance().itemData.Find(itemNo);
}

const ItemElement* InventoryListResponsePacket::Bag::relicBoxItemElement() const {
  // Numbers below 1 mean that the item isn't in a relic box, so the table isn't asked.
  return relic_box_item_no < 1 ? nullptr : GlobalResources::instance().itemData.Find(relic_box_item_no);
}

const ItemElement* InventoryListResponsePacket::Bag::overwrittenItemElement() const {
  // The box takes precedence over its content. An item without a box, or with a box the table
  // doesn't know, falls back to its own entry.
  const ItemElement* box = relicBoxItemElement();
  return box ? box : itemElement();
}

int32_t InventoryListResponsePacket::Bag::relicItemValue() const {
  const ItemElement* box = relicBoxItemElement();
  // The value needs both entries: the box supplies relicItemValueId and the item inside supplies
  // the rarity. If either is missing the result is 0.
  const ItemElement* item = box ? itemElement() : nullptr;
  if (!item) return 0;
  return GlobalResources::instance().relicItemValueData.GetValue(box->relicItemValueId, item->rarity,
                                                                 build_status_rate);
}

bool InventoryListResponsePacket::Bag::IsValidityItem(DateTime serverTime) const {
  const ItemElement* item = itemElement();
  // Without a date, a table entry or a time limit of at least one minute, the item never expires.
  if (!getDate || !item || item->gettingExpirationMinits < 1) return true;
  // The limit itself still counts as valid: an item received at 12:00 with 30 minutes is valid at
  // 12:30:00 and not a moment later.
  return serverTime <= *getDate + std::chrono::minutes(item->gettingExpirationMinits);
}

// Same check as IsValidityItem with a separate limit in seconds, so 3600 here is one hour. An item
// can pass one check and fail the other.
bool InventoryListResponsePacket::Bag::IsValiditySubbagItem(DateTime serverTime) const {
  const ItemElement* item = itemElement();
  if (!getDate || !item || item->subbagExpireTimeSec < 1) return true;
  return serverTime <= *getDate + std::chrono::seconds(item->subbagExpireTimeSec);
}

void DropItemData::Fields(Wire& w) {
  w.int32(DropUniqueId, ItemNo);
  w.vector(DropPos);
  w.int32(DropRemainTimeSec);
  // Each version adds to the end. A version 3 record, for instance, brings the reason, the relic
  // box with its statuses and the build rate, but leaves ItemCount at its default.
  if (w.since(1)) w.int32(DropReason, DropReasonValue1);
  if (w.since(2)) {
    w.int32(relic_box_item_no);
    for (auto& status : w.listS16(additional_status_array)) w.record(status);
  }
  if (w.since(3)) w.int32(build_status_rate);
  if (w.since(4)) w.int32(ItemCount);
}

void InventoryCountInfo::Fields(Wire& w) { w.int32(inventory_type, item_count, max_capacity); }

void InventoryListByPage2Request::Fields(Wire& w) {
  // The response carries packet_index as well, which lets the caller match it to this request.
  w.int32(packet_index);
  w.uint8(type);
  w.int32(page);
}

void InventoryListByPage2ResponsePacket::Fields(Wire& w) {
  w.int32(result, packet_index, capacity, splitIdx, maxSplit);
  for (auto& item : w.list32(dataS)) w.record(item);
}

void InventoryListByUniqueIdRequest::Fields(Wire& w) {
  w.int32(packet_index);
  w.uint8(type);
  for (auto& no : w.list32(item_unique_no_array)) w.int64(no);
}

// Shorter than the answer by page: it has no capacity and no split fields.
void InventoryListByUniqueIdResponse::Fields(Wire& w) {
  w.int32(result, packet_index);
  for (auto& item : w.list32(dataS)) w.record(item);
}
