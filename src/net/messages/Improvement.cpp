/*
 * Registers the messages for upgrading, crafting, repairing and decomposing items, and defines the
 * order of their fields on the wire. Each Fields method serves both reading and writing, so the
 * order of its calls is the format itself and has to match the server. Lists are sized and walked
 * through the Wire's list calls, and fields at the end of some responses are taken only if the
 * Wire says there is more.
 */
#include "net/messages/Improvement.h"

#include "net/Packets.h"

// Both lists hold the same messages in the same order, requests first and then their responses. A
// new message has to be added to both.
void RegisterImprovementMessages(PacketRegistry& registry) {
  registry.Requests<ItemBuildupRequest, ItemBuildup2Request, ItemBuildStatusRateRequestPacket, CharmEvolveRequestPacket,
                    CharmDecomposeRequestPacket, ItemDecomposeRequestPacket, ItemDurabilityRepairRequestPacket,
                    ItemDurabilityRecoverRequestPacket, ItemRandomStatusDrawRequestPacket,
                    ItemRandomStatusChangeRequestPacket, ItemRandomStatusDiscardLastDrawnRequestPacket,
                    ItemRandomStatusGetLastDrawnRequestPacket, ItemRandomStatusRecoverRelotteryAmountRequestPacket,
                    CreatinListRequest, RecipeLimitGetInfoRequest, WeaponElementAddRequest, WeaponElementStrRequest>();
  registry.Responses<ItemBuildupRespons, ItemBuildup2Respons, ItemBuildStatusRateResponsePacket,
                     CharmEvolveResponsePacket, CharmDecomposeResponsePacket, ItemDecomposeResponsePacket,
                     ItemDurabilityRepairResponsePacket, ItemDurabilityRecoverResponsePacket,
                     ItemRandomStatusDrawResponsePacket, ItemRandomStatusChangeResponsePacket,
                     ItemRandomStatusDiscardLastDrawnResponsePacket, ItemRandomStatusGetLastDrawnResponsePacket,
                     ItemRandomStatusRecoverRelotteryAmountResponsePacket, CreationListResponsePacket,
                     RecipeLimitGetInfoResponsePacket, WeaponElementAddResponse, WeaponElementStrResponse>();
}

void ItemBuildupRequest::Fields(Wire& w) { w.int64(item_uid, cost_item_uid, bonus_item_uid); }

void ItemBuildupRespons::Fields(Wire& w) { w.int32(result, buildup_value); }

void ItemBuildup2Request::Fields(Wire& w) {
  w.int64(item_uid);
  for (auto& material : w.list16(materialItemList)) {
    w.int64(material.itemUid);
    w.int32(material.itemCount);
  }
}

void ItemBuildup2Respons::Fields(Wire& w) {
  w.int32(result, buildupLevel, buildupExp);
  // The tail of this response is optional, and more() is asked again before each part. If the
  // message ends after buildupExp, success_code stays 0 (SUCCESS_CODE_NORMAL), goldCost stays 0
  // and the list of returned materials stays empty.
  if (w.more()) w.uint8(success_code);
  if (w.more()) w.int64(goldCost);
  if (!w.more()) return;
  for (auto& item : w.listS16(returnedMaterialItemList)) w.int32(item.itemNo, item.itemCount);
}

void ItemBuildStatusRateRequestPacket::Fields(Wire& w) { w.int64(target_item_unique_no, material_item_unique_no); }

void CharmEvolveRequestPacket::Fields(Wire& w) {
  // The two lists follow one another and aren't interleaved: all base items come first, then all
  // materials.
  for (auto& uid : w.list16(baseItemList)) w.int64(uid);
  for (auto& uid : w.list16(materialItemList)) w.int64(uid);
}

void CharmEvolveResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(usedGold);
  for (auto& charm : w.listS16(charmEvolveInfoList)) {
    w.int64(charm.oldUniqueNo);
    w.record(charm.newItem);
  }
}

void CharmDecomposeRequestPacket::Fields(Wire& w) {
  for (auto& uid : w.list16(itemList)) w.int64(uid);
}

void CharmDecomposeResponsePacket::Fields(Wire& w) {
  w.int32(result, gainPiece);
  w.int64(gainGold);
}

void ItemDecomposeRequestPacket::Fields(Wire& w) {
  for (auto& uid : w.list16(item_uid_array)) w.int64(uid);
}

void ItemDecomposeResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(gold);
  // The fixed items come before the bonus items, each list with its own count. AmountItemInfo is
  // two plain numbers without version checks, so its Fields is called directly and not through
  // w.record.
  for (auto& item : w.list32(fixed_items)) item.Fields(w);
  for (auto& item : w.list32(bonus_items)) item.Fields(w);
}

void ItemDurabilityRepairRequestPacket::Fields(Wire& w) {
  for (auto& uid : w.list16(item_uid_array)) w.int64(uid);
}

void ItemDurabilityRecoverRequestPacket::Fields(Wire& w) {
  for (auto& uid : w.list16(item_uid_array)) w.int64(uid);
}

void ItemRandomStatusDrawRequestPacket::Fields(Wire& w) {
  w.int64(item_unique_no);
  w.int32(ticket_item_no);
  w.boolean(is_use_tutorial_random_status_id);
}

// ItemRandomStatusChangeResponsePacket inherits this method, so a change here alters the answers
// to both the draw and the change request.
void ItemRandomStatusDrawResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(item_unique_no);
  for (auto& status : w.list32(additional_status_array)) w.record(status);
}

void ItemRandomStatusChangeRequestPacket::Fields(Wire& w) {
  w.int64(item_unique_no);
  for (auto& index : w.list8(change_index)) w.uint8(index);
}

// Same layout as the draw response but without the leading result.
void ItemRandomStatusGetLastDrawnResponsePacket::Fields(Wire& w) {
  w.int64(item_unique_no);
  for (auto& status : w.list32(additional_status_array)) w.record(status);
}

void ItemRandomStatusRecoverRelotteryAmountRequestPacket::Fields(Wire& w) {
  w.int64(target_item_unique_no);
  w.int32(recover_item_no);
}

void ItemRandomStatusRecoverRelotteryAmountResponsePacket::Fields(Wire& w) {
  w.int32(result, left_relottery_amount, relottery_count);
}

void CreatinListRequest::Fields(Wire& w) {
  // Only the count goes here, because recipe_no stands between it and the entries. Two items
  // travel as 2, recipe_no, first entry, second entry. When reading, this call also sizes the list
  // that the loop below walks, so it has to come first.
  w.list32(list);
  w.int32(recipe_no);
  for (auto& item : list) {
    for (auto& uid : w.list8(item.cost_item_uidS)) w.int64(uid);
    w.boolean(item.ignore_lock);
  }
}

void CreationListResponsePacket::Fields(Wire& w) {
  // The items travel in two passes with recipe_no in between. For two items that is result, amount
  // and flag of the first, the same of the second, recipe_no, then both item numbers. The second
  // loop relies on the first having sized the list.
  for (auto& item : w.list32(list)) {
    w.int32(item.result);
    // The field is an int32_t but only 16 bits travel, so the range is 0 to 65535.
    w.uint16(item.amount);
    w.boolean(item.created_in_garage);
  }
  w.int32(recipe_no);
  for (auto& item : list) w.int32(item.item_no);
  // The unique ids are an optional tail. Without this return, a message that ends after the item
  // numbers would be read past its end.
  if (!w.more()) return;
  for (auto& uid : w.list32(gain_item_uid)) w.int64(uid);
}

void RecipeLimitGetInfoResponsePacket::Fields(Wire& w) {
  for (auto& recipe : w.list32(list)) {
    w.int32(recipe.recipeNo);
    w.int64(recipe.amount);
    w.date(recipe.lastCreateDate);
  }
}

// WeaponElementStrRequest has the same layout, and only the packet number tells the two apart.
void WeaponElementAddRequest::Fields(Wire& w) {
  w.int64(wepon_uid);
  w.int32(insitem_no);
}

void WeaponElementStrRequest::Fields(Wire& w) {
  w.int64(wepon_uid);
  w.int32(insitem_no);
}
