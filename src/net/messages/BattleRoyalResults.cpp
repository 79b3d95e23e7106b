/*
 * Registers the packets about entries, results, rankings and past matches, and sets the order of
 * their fields on the network. One Fields method serves reading and writing, so the order of its
 * calls is the format itself, whatever the order in the struct. Fields behind since() depend on
 * the version of the record, those behind more() on whether the message goes on. Both kinds of
 * tail must keep their order, since nothing in the data names a field.
 */
#include "net/messages/BattleRoyalResults.h"

#include "net/Packets.h"

// Requests and responses are registered apart because the two types of a pair have the same
// packetId. A new pair needs an entry in both lists.
void RegisterBattleRoyalResultsMessages(PacketRegistry& registry) {
  registry.Requests<PvPvEBattleRoyalGetEnterCountRequestPacket, PvPvEBattleRoyalResetEnterCountRequestPacket,
                    PvPvEBattleRoyalDailyBonusInfoRequestPacket, PvPvEBattleRoyalResultRequestPacket,
                    PvPvEBattleRoyalRankDataRequestPacket, PvPvEBattleRoyalRankingRequestPacket,
                    PvPvEBattleRoyalGetBattleRecordsRequestPacket, PvPvEBattleRoyalGetBattleRecordDetailRequestPacket,
                    PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket>();
  registry
      .Responses<PvPvEBattleRoyalGetEnterCountResponsePacket, PvPvEBattleRoyalResetEnterCountResponsePacket,
                 PvPvEBattleRoyalDailyBonusInfoResponsePacket, PvPvEBattleRoyalResultResponsePacket,
                 PvPvEBattleRoyalRankDataResponsePacket, PvPvEBattleRoyalRankingResponsePacket,
                 PvPvEBattleRoyalGetBattleRecordsResponsePacket, PvPvEBattleRoyalGetBattleRecordDetailResponsePacket,
                 PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket>();
}

void PvPvEBattleRoyalApprisalData::Fields(Wire& w) {
  w.int64(box_item_unique_no);
  w.int32(box_item_no);
  w.record(gain_item);
}

void PvPvEBattleRoyalRankingPlayerInfo::Fields(Wire& w) {
  w.int32(character_no);
  w.typed1(character_name);
  w.int32(ranking, rp);
  // Version 1 brought the level and version 2 the guild name. A version 1 record therefore ends
  // after level and leaves guild_name as it was.
  if (w.since(1)) w.int32(level);
  if (w.since(2)) w.typed1(guild_name);
}

void PvPvEBattleRoyalEnterCountInfo::Fields(Wire& w) {
  w.int32(enter_count_group_id, enter_count);
  if (w.since(1)) w.int32(recover_count);
}

void PvPvEBattleRoyalResultResponsePacket::NewOldItemDurabilityInfo::Fields(Wire& w) {
  w.int64(item_uid);
  w.int32(old_durability, old_max_durability, new_durability, new_max_durability);
  w.boolean(taken_off);
}

void PvPvEBattleRoyalResultResponsePacket::DungeonItemBoostData::Fields(Wire& w) {
  w.int32(item_no, dungeon_boost_amount, today_boost_amount, today_boost_limit);
}

void PvPvEBattleRoyalBattleRecord::Fields(Wire& w) {
  w.int64(room_no);
  w.int32(battle_royal_id);
  w.boolean(win, goddess_item_used);
  w.int64(total_gold);
  w.date(join_date);
  w.date(expire_date);
  // One check covers three flags, so they come together or not at all. It stands before the
  // version 1 fields because the flags precede them in the data.
  if (w.more()) w.boolean(is_disconnect, is_rank_down, is_decrease_equip_durability);
  if (w.since(1)) {
    w.int64(base_gold);
    w.float32(goddess_gold_rate, premium_pass_gold_rate, gold_boost_gold_rate);
  }
}

void PvPvEBattleRoyalBattleRecordDetail::Fields(Wire& w) {
  w.int64(room_no);
  w.int32(battle_royal_id, character_no);
  w.typed1(character_name);
  w.boolean(is_bot, win);
  w.int64(total_gold);
  w.int32(rp, artifact, survival_time);
  if (w.since(1)) w.int32(team_type);
}

void PvPvEBattleRoyalResetEnterCountRequestPacket::Fields(Wire& w) { w.int32(enter_count_group_id, recover_count); }

void PvPvEBattleRoyalDailyBonusInfoRequestPacket::Fields(Wire& w) { w.int32(battle_royal_id); }

void PvPvEBattleRoyalRankDataRequestPacket::Fields(Wire& w) { w.int32(playerNo); }

void PvPvEBattleRoyalRankingRequestPacket::Fields(Wire& w) { w.int32(season_no); }

void PvPvEBattleRoyalGetBattleRecordDetailRequestPacket::Fields(Wire& w) { w.int64(room_no); }

void PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket::Fields(Wire& w) {
  // room_no goes first, though the struct declares goddess_item_id first. Follow this order and
  // not the header.
  w.int64(room_no);
  w.int32(goddess_item_id);
}

void PvPvEBattleRoyalGetEnterCountResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(enter_count_info_array)) w.record(entry);
}

void PvPvEBattleRoyalResetEnterCountResponsePacket::Fields(Wire& w) { w.int32(result, enter_count_group_id); }

void PvPvEBattleRoyalDailyBonusInfoResponsePacket::Fields(Wire& w) {
  // This answer begins without a result, unlike most of the others here.
  w.int64(gold_boost_today_amount, gold_boost_limit);
  for (auto& item : w.list32(item_boost_data_list)) {
    // ItemBoostData has no Fields method, so its three numbers are laid out in place.
    w.int32(item.item_no, item.today_boost_amount, item.today_boost_limit);
  }
}

void PvPvEBattleRoyalResultResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.boolean(is_escaped);
  w.int32(old_player_lv, new_player_lv);
  w.int64(old_exp, new_exp);
  w.int32(player_kill_count, mob_kill_count, treasure_box_count, alive_sec);
  // From here on the message may stop at any check. If it ends after mob_kill_gain_exp, the lists,
  // the rank data and the rest keep the values they had. A new field belongs after the last check;
  // put in earlier, it would shift the fields behind it.
  if (w.more()) w.int32(rp_mob_kill_count);
  if (w.more()) w.int64(mob_kill_gain_exp);
  // The optional itself goes to more(), and the body then relies on it holding a vector. So a list
  // that wasn't sent stays different from one that was sent empty.
  if (w.more(apprisal_data_array)) {
    for (auto& entry : w.list32(*apprisal_data_array)) w.record(entry);
  }
  if (w.more(new_old_durability_info)) {
    for (auto& entry : w.list32(*new_old_durability_info)) w.record(entry);
  }
  if (w.more()) w.boolean(enable_bag_pass);
  if (w.more()) w.record(old_rankinfo);
  if (w.more()) w.record(new_rankinfo);
  if (w.more()) w.int32(treasure_point);
  // The three numbers share one check, so a message can't stop between them.
  if (w.more()) w.int32(subbag_add_limit, result_subbag_item_num, result_killbag_item_num);
  if (w.more()) w.int64(battle_royal_record_room_no);
  if (w.more()) w.boolean(calc_rank_flg);
  // A plain vector and not an optional, so a missing list and an empty one look the same here.
  if (w.more()) {
    for (auto& entry : w.list32(dungeon_item_boost_data_list)) w.record(entry);
  }
}

void PvPvEBattleRoyalRankDataResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(rankinfo);
}

void PvPvEBattleRoyalRankingResponsePacket::Fields(Wire& w) {
  w.int32(result, season_id);
  for (auto& entry : w.list32(rankinfo)) w.record(entry);
}

void PvPvEBattleRoyalGetBattleRecordsResponsePacket::Fields(Wire& w) {
  // The two battle record answers use list16, while the other lists in this file use list32.
  // Swapping them would break the layout from the list on.
  for (auto& entry : w.list16(records)) w.record(entry);
}

void PvPvEBattleRoyalGetBattleRecordDetailResponsePacket::Fields(Wire& w) {
  for (auto& entry : w.list16(records)) w.record(entry);
}

void PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(add_money);
}
