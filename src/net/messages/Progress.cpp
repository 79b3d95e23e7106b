/*
 * Registers and lays out the messages for quests, achievements, the pictorial book, displayed
 * items and the mob book. Smaller records have a Fields of their own, which the messages call for
 * each list entry, and one method serves both reading and writing. Some methods do more than pass
 * values on: QuestAcceptListResponse links its separate lists after reading, and
 * QuestWorldItemSendRequest removes unusable entries before writing.
 */
#include "net/messages/Progress.h"

#include "net/Packets.h"

// A new message has to be entered in the list for its direction. AchieveNotifyResponsePacket has
// no request counterpart here; it reports an achievement on its own.
void RegisterProgressMessages(PacketRegistry& registry) {
  registry.Requests<QuestAcceptListRequest, QuestFinishRequest, QuestClearListRequest, QuestClearReserveRequest,
                    QuestWorldItemSendRequest, QuestRandomAutoAcceptRequest, AchieveClearListRequest,
                    AchieveStatusListRequest, AchieveEventRequest, AchieveGainRequest, AchiveAccountListRequest,
                    AchieveGainAllRequest, AchieveClearOpenItemRequest, PictorialBookGetObjectRequestPacket,
                    PictorialBookUseMemoryItemRequestPacket, PictorialBookBadgeControlRequestPacket,
                    DisplayItemTableGetRequestPacket, DisplayItemTableSetRequestPacket, MobBookListGetRequest>();
  registry.Responses<QuestAcceptListResponse, QuestFinishResponse, QuestClearListResponse, QuestClearReserveResponse,
                     QuestWorldItemSendResponse, QuestRandomAutoAcceptResponse, AchieveClearListResponsePacket,
                     AchieveStatusListResponsePacket, AchieveEventResponsePacket, AchieveNotifyResponsePacket,
                     AchieveGainResponsePacket, AchiveAccountListResponse, AchieveGainAllResponsePacket,
                     AchieveClearOpenItemResponse, PictorialBookGetObjectResponsePacket,
                     PictorialBookUseMemoryItemResponsePacket, PictorialBookBadgeControlResponsePacket,
                     DisplayItemTableGetResponsePacket, DisplayItemTableSetResponsePacket, MobBookListGetResponse>();
}

void QuestWorldAcceptInfo::Fields(Wire& w) { w.int32(quest_id, accept_cnt); }

void QuestAcceptInfo::Fields(Wire& w) {
  w.int32(quest_id, mob1_defeat, mob2_defeat, mob3_defeat);
  w.dateOrNone(enable_time);
  w.boolean(clear_reserve);
  w.int32(world_item1_total_col, world_item2_total_col, world_item3_total_col);
  w.boolean(world_clear, accept_reserve);
}

void QuestRewardInfo::Fields(Wire& w) {
  // Values are grouped by kind, not by item: what concerns the first item is spread over
  // item1_get, reward1_unique and item1_send_bag.
  w.int32(add_exp, add_jexp, add_money);
  w.boolean(item1_get, item2_get, item3_get);
  w.int64(reward1_unique, reward2_unique, reward3_unique);
  w.boolean(item1_send_bag, item2_send_bag, item3_send_bag);
  // more() looks at what is left of the whole message, not of this record. The record must
  // therefore stay last in its message, or data that follows it would be taken for the campaign
  // reward.
  if (w.more()) w.int32(addCampaignReward.exp, addCampaignReward.jexp, addCampaignReward.money);
}

void WorldItemSendInfo::Fields(Wire& w) {
  w.int64(uniqueID);
  w.int32(itemCount);
  w.boolean(isGarage);
}

void PictorialBookObjectData::Fields(Wire& w) { w.int32(pictorial_book_object_id, object_lv, object_exp); }

void PictorialBookUserData::Fields(Wire& w) {
  for (auto& object : w.list32(object_list)) w.record(object);
}

void DisplayItemData::Fields(Wire& w) {
  w.int32(display_index);
  w.int64(item_unique_no);
}

void DisplayItemTable::Fields(Wire& w) {
  for (auto& item : w.list32(table_item_list)) w.record(item);
}

void QuestFinishRequest::Fields(Wire& w) {
  w.int32(quest_id);
  // An id takes 8 bytes and the tail 5, one for the flag and four skipped. Three ids leave 29
  // bytes, and 29 / 8 gives 3 because the division drops the rest. This holds only while the tail
  // is shorter than 8 bytes; three more bytes there would be counted as another id.
  if (w.reading()) finishItemSelect.resize(w.left() / 8);  // no count: they fill the message but for its last fields
  for (auto& item : finishItemSelect) w.int64(item);
  w.boolean(useOpenItem);
  // These four bytes are part of the format although no member holds them.
  w.skip(4);
}

void QuestClearReserveRequest::Fields(Wire& w) { w.int32(quest_id); }

void QuestWorldItemSendRequest::Fields(Wire& w) {
  w.int32(quest_id);
  // Done before the list is written, so that its count matches the entries kept. Of the pairs (0,
  // 5), (9, 0) and (9, 2), just the last remains. This changes sendInfo itself, so the caller
  // finds the shorter list afterwards; received lists are not filtered.
  if (!w.reading()) std::erase_if(sendInfo, [](auto& item) { return item.uniqueID < 1 || item.itemCount < 1; });
  for (auto& item : w.list32(sendInfo)) item.Fields(w);
}

void QuestRandomAutoAcceptRequest::Fields(Wire& w) {
  w.int32(trigger_quest_id);
  w.boolean(cache_update);
}

void AchieveClearListRequest::Fields(Wire& w) {
  // Keeps target_no at its place after one byte that no member holds.
  w.skip(1);
  w.int32(target_no);
}

void AchieveStatusListRequest::Fields(Wire& w) {
  // Uses listS16, not the list16 of the other lists; the two are not interchangeable.
  for (auto& no : w.listS16(achieve_id_list)) w.int32(no);
}

void AchieveEventRequest::Fields(Wire& w) {
  w.int16(ev);
  w.int64(param);
}

void AchieveGainRequest::Fields(Wire& w) {
  w.int32(achieve_no);
  w.skip(1, true);
}

void AchieveGainAllRequest::Fields(Wire& w) { w.skip(1, true); }

void AchieveClearOpenItemRequest::Fields(Wire& w) { w.int32(achieve_no); }

void PictorialBookUseMemoryItemRequestPacket::Fields(Wire& w) {
  w.int32(use_item_no, target_pictorial_book_object_id, use_count);
}

void PictorialBookBadgeControlRequestPacket::Fields(Wire& w) { w.int32(pictorial_book_object_id); }

void DisplayItemTableSetRequestPacket::Fields(Wire& w) {
  w.int32(display_index);
  w.int64(item_unique_no);
}

void MobBookListGetRequest::Fields(Wire& w) {
  w.int32(offset);
  w.boolean(asc);
  w.int32(limit);
}

// Two lists and up to three more parts describe the same quests from different sides. They are
// first passed in order, then joined by quest_id when reading, so that an entry in infoS ends up
// with its world data.
void QuestAcceptListResponse::Fields(Wire& w) {
  w.int32(result);
  for (auto& info : w.list16(infoS)) info.Fields(w);
  if (w.more()) {
    for (auto& info : w.list16(world_infoS)) info.Fields(w);
  }
  if (w.more()) {
    for (auto& info : w.list16(wld_server_infoS)) {
      w.int32(info.quest_id);
      w.boolean(info.force_start);
    }
  }
  // The join counts come as a list with its own quest ids, which need not match wld_server_infoS
  // in order or length. They are read into this temporary list and merged below; for writing it is
  // a copy of the server list, so ids and counts go out together.
  std::vector<QuestWorldServerStatusInfo> joined;
  if (!w.reading()) joined = wld_server_infoS;
  if (w.more()) {
    for (auto& info : w.list16(joined)) w.int32(info.quest_id, info.graid_join_num);
  }
  if (w.more()) {
    // Goes over the entries already in infoS. The values carry no quest id and belong to quests by
    // position, so infoS must not be sorted or filtered before this.
    for (auto& info : w.first16(infoS)) w.int32(info.graid_quest_progress);
  }
  // The links below are built from received data; a message being written already holds what its
  // sender put there.
  if (!w.reading()) return;

  for (auto& info : infoS) {
    for (auto& world : world_infoS) {
      // If world_infoS has several entries for one quest, the last one wins. A quest without an
      // entry keeps its world_accept_info untouched.
      if (world.quest_id == info.quest_id) info.world_accept_info = world;
    }
  }
  for (auto& join : joined) {
    auto server = std::ranges::find(wld_server_infoS, join.quest_id, &QuestWorldServerStatusInfo::quest_id);
    // A count for a quest that the server list does not have is dropped.
    if (server == wld_server_infoS.end()) continue;
    // Has to come before the copy into infoS. If quest 5 has force_start set and a count of 3, the
    // accepted quest 5 then receives both; copied earlier, it would lack the 3. A server entry
    // without a count is not linked to infoS at all.
    server->graid_join_num = join.graid_join_num;
    auto accepted = std::ranges::find(infoS, join.quest_id, &QuestAcceptInfo::quest_id);
    if (accepted != infoS.end()) accepted->world_server_info = *server;
  }
}

void QuestFinishResponse::Fields(Wire& w) {
  w.int32(result);
  // Without a reward the body ends after the presence mark.
  if (w.present(rewardInfo)) rewardInfo->Fields(w);
}

void QuestClearListResponse::Fields(Wire& w) {
  w.int32(result);
  for (auto& info : w.list16(infoS)) w.int32(info.quest_id);
}

void QuestRandomAutoAcceptResponse::Fields(Wire& w) {
  w.int32(result);
  for (auto& id : w.list32(acceptQuestIdS)) w.int32(id);
}

void AchieveClearListResponsePacket::Fields(Wire& w) {
  // Two lists come first whose contents are not kept. They must still be read to reach
  // clear_achieveS; on writing both go out empty.
  std::vector<int64_t> unused;
  for (auto& no : w.list8(unused)) w.int64(no);
  for (auto& no : w.list8(unused)) w.int64(no);
  for (auto& info : w.list16(clear_achieveS)) {
    w.int32(info.achive_no);
    w.boolean(info.gained);
  }
  // When writing, an empty list is marked as absent instead of being sent with no entries, so a
  // reader cannot tell the two apart.
  if (w.present(!working_achieve_noS.empty())) {
    for (auto& no : w.list16(working_achieve_noS)) w.int32(no);
  }
}

void AchieveStatusListResponsePacket::Fields(Wire& w) {
  for (auto& status : w.list16(dataS)) {
    w.int32(status.achive_no);
    w.int64(status.value_a, status.value_b);
  }
  if (w.more()) w.boolean(id_request_flg);
}

void AchieveNotifyResponsePacket::Fields(Wire& w) { w.int32(achive_no); }

void AchieveGainResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.uint8(GainInventoryType);
  if (w.more()) w.int32(achieve_no);
}

void AchiveAccountListResponse::Fields(Wire& w) {
  // Carries less than the character lists: no gained flag here, and no value_b below. Those
  // members keep their defaults.
  for (auto& info : w.list16(clearS)) w.int32(info.achive_no);
  for (auto& status : w.list16(statusS)) {
    w.int32(status.achive_no);
    w.int64(status.value_a);
  }
}

void AchieveGainAllResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& item : w.list8(gain_itemS)) {
    w.int32(item.item_no);
    w.uint16(item.item_amount);
  }
  // The tail comes in three parts, and a part is either there in full or missing. gain_money,
  // gain_exp and gain_job_exp share one check, so zeros may also mean that the part was not sent.
  if (w.more()) w.int32(gain_money, gain_exp, gain_job_exp);
  if (w.more()) w.int32(gain_shop_coin, gain_gacha_coin);
  if (w.more()) {
    w.uint8(gainInventoryType);
    // Belongs to the same part as gainInventoryType, so the type must be taken first even if just
    // the failed items matter.
    for (auto& no : w.list32(FailedItemNos)) w.int32(no);
  }
}

void PictorialBookGetObjectResponsePacket::Fields(Wire& w) { w.record(pictorial_book_user_data); }

void PictorialBookUseMemoryItemResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(update_object_data);
}

void PictorialBookBadgeControlResponsePacket::Fields(Wire& w) { w.int32(result, pictorial_book_object_id); }

void DisplayItemTableGetResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(display_table);
}

void MobBookListGetResponse::Fields(Wire& w) {
  w.int32(result);
  // With another result nothing follows, and reading on would run past the end. data then keeps
  // its defaults, so check result before treating an empty mobInfoS as an empty book.
  if (result != GAMEAPIRESULT_OK) return;
  w.boolean(data.hasNext);
  for (auto& info : w.list16(data.mobInfoS)) w.int32(info.mob_no, info.item_no);
  // The offset is there only when hasNext is set. On a last page it keeps its earlier value and
  // must not be used to ask for more.
  if (data.hasNext && w.more()) w.int32(data.offset);
}
