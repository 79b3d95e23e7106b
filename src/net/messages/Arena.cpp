/*
 * Registers the arena messages and spells out their layout on the wire, for the normal arena as
 * well as the score attack one. Each Fields method passes its members to the Wire in transmission
 * order, so the order of the calls is the format and may differ from the order of the members.
 * Nested records go through w.record, lists through w.list16 or w.list32. Later additions are
 * guarded by since() inside records and by more() at the end of messages, and members that are not
 * sent keep their values.
 */
#include "net/messages/Arena.h"

#include "net/Packets.h"

void RegisterArenaMessages(PacketRegistry& registry) {
  registry.Requests<ArenaRoundInfoRequestPacket, ArenaPlayerInfoRequestPacket, ArenaPotionUseRequestPacket,
                    ArenaPenaltyInfoRequestPacket, ArenaSeasonResultRequestPacket, ArenaResultEmotionSetRequestPacket,
                    ArenaGetBattleRecordsRequestPacket, ArenaGetBattleRecordDetailRequestPacket,
                    ScoreAttackArenaGetInfoRequestPacket, ScoreAttackArenaPotionUseRequestPacket>();
  // There are four more types here than among the requests: the EventPacket ones, which come
  // without being asked for. A new message needs its entry in the right list, since the two
  // directions share their ids.
  registry.Responses<ArenaRoundInfoResponsePacket, ArenaPlayerInfoResponsePacket, ArenaPotionUseResponsePacket,
                     ArenaResultEventPacket, ArenaResultRankingEventPacket, ArenaPenaltyInfoResponsePacket,
                     ArenaPlayerReplaceBotEventPacket, ArenaSeasonResultResponsePacket,
                     ArenaResultEmotionSetResponsePacket, ArenaGetBattleRecordsResponsePacket,
                     ArenaGetBattleRecordDetailResponsePacket, ScoreAttackArenaGetInfoResponsePacket,
                     ScoreAttackArenaPotionUseResponsePacket, ScoreAttackArenaScoreNoticeEventPacket>();
}

void ArenaRoundInfo::Fields(Wire& w) {
  // The enum is 32 bits wide in memory but travels as one byte, so its values must stay within 0
  // to 255.
  w.uint8(round_state);
  w.boolean(is_sudden_death);
  w.int32(now_round);
  w.date(round_start_time);
  w.date(round_end_time);
  w.boolean(is_invalid_battle);
  // Records of version 0 end before this field; last_round_win_team then stays 0, which looks the
  // same as a 0 that was sent.
  if (w.since(1)) w.int32(last_round_win_team);
}

void ArenaTeamInfo::Fields(Wire& w) { w.int32(team_type, round_win_count); }

void ArenaPlayerInfo::Fields(Wire& w) {
  w.int32(character_no, team_type);
  w.seat(session_no);
  w.boolean(is_bot, is_disconnected_player);
  w.int32(potion_num);
  // Name, weapon and hp_per belong together as the version 1 addition. For an older record the
  // name stays empty and hp_per stays 0, so 0 is no proof that the player is down.
  if (w.since(1)) {
    w.typed1(character_name);
    w.int32(weapon_sub_type, hp_per);
  }
}

void ArenaBattleRecord::Fields(Wire& w) {
  w.int64(room_no);
  w.int32(arena_id);
  w.uint8(battle_result);
  w.date(join_date);
  w.date(expire_date);
  w.int32(battle_time_sec, rank, sub_rank);
}

// The order differs from the struct: is_bot and battle_result come before team_type here.
// Reordering the calls to match the members would shift everything that follows.
void ArenaBattleRecordDetail::Fields(Wire& w) {
  w.int64(room_no);
  w.int32(arena_id, character_no);
  w.typed1(character_name);
  w.boolean(is_bot);
  w.uint8(battle_result);
  w.int32(team_type, kill_count);
  w.int64(total_atk_damage, total_def_damage, healing_skill_use_count);
  w.int32(total_atk_damage_rank, total_def_damage_rank, total_heal_rank);
}

void ScoreAttackArenaWaveScoreData::Fields(Wire& w) {
  w.int32(wave_no);
  w.int64(wave_score);
  if (w.since(1)) w.int64(wave_score_bonus);
}

void ArenaResultEmotionSetRequestPacket::Fields(Wire& w) {
  // Narrows the 32-bit emotionId to 16 bits, so ids above 32767 cannot be sent.
  w.int16(emotionId);
  w.uint8(resultType);
}

void ArenaGetBattleRecordDetailRequestPacket::Fields(Wire& w) { w.int64(room_no); }

void ArenaRoundInfoResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(arena_round_info);
  // more() is given the optional itself, and the loop may dereference it only when the call
  // returned true. Without the list the optional tells "not sent" apart from "sent but empty".
  if (w.more(arena_team_info_list)) {
    for (auto& team : w.list32(*arena_team_info_list)) w.record(team);
  }
}

void ArenaPlayerInfoResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(arena_player_info_list)) w.record(entry);
}

void ArenaPotionUseResponsePacket::Fields(Wire& w) { w.int32(result, potion_num); }

void ArenaResultEventPacket::Fields(Wire& w) {
  w.uint8(arena_result);
  w.boolean(is_disconnected, is_penalty);
  w.int32(kill_count, death_count);
  w.int64(total_atk_damage, total_def_damage, total_heal);
  w.boolean(calc_rank_flg);
  w.record(old_rankinfo);
  w.record(new_rankinfo);
  for (auto& item : w.list32(new_old_durability_info)) w.record(item);
  // From here on the message may stop after any group. If it ends after the ranks, for example,
  // the coin gain and the ranks are filled in, while arena_coin_daily_limit stays 0 and
  // is_rank_match false. New fields may only be added behind the last group, because a group is
  // recognised by its position alone.
  if (w.more()) w.int32(arena_coin_gain, arena_coin_today_amount);
  if (w.more()) w.int32(total_atk_damage_rank, total_def_damage_rank, total_heal_rank, battle_time_sec);
  if (w.more()) w.int32(arena_coin_daily_limit);
  if (w.more()) w.boolean(is_rank_match);
}

void ArenaResultRankingEventPacket::Fields(Wire& w) { w.int32(old_ranking, new_ranking); }

void ArenaPenaltyInfoResponsePacket::Fields(Wire& w) {
  w.int32(result, consecutive_disconnect_count);
  w.date(penalty_end_time);
}

void ArenaPlayerReplaceBotEventPacket::Fields(Wire& w) {
  w.int32(character_no);
  // This is the seat before the change; the record that follows brings a session_no of its own.
  w.seat(old_session_no);
  w.record(arena_player_info);
}

void ArenaSeasonResultResponsePacket::Fields(Wire& w) {
  w.boolean(need_show_season_result);
  w.record(old_rankinfo);
}

void ArenaGetBattleRecordsResponsePacket::Fields(Wire& w) {
  // The battle records use list16, unlike the other lists in this code, which use list32. Swapping
  // them would misread the count and all that follows.
  for (auto& entry : w.list16(records)) w.record(entry);
}

void ArenaGetBattleRecordDetailResponsePacket::Fields(Wire& w) {
  for (auto& entry : w.list16(records)) w.record(entry);
}

void ScoreAttackArenaGetInfoResponsePacket::Fields(Wire& w) {
  w.int32(result, now_wave_no);
  w.int64(total_score);
  w.int32(potion_num);
  w.uint8(field_state);
  w.date(room_start_time);
  for (auto& entry : w.list32(wave_score_list)) w.record(entry);
}

void ScoreAttackArenaPotionUseResponsePacket::Fields(Wire& w) { w.int32(result, potion_num); }

void ScoreAttackArenaScoreNoticeEventPacket::Fields(Wire& w) {
  // Carries one wave's score without the bonus or the total; those two are found in
  // ScoreAttackArenaGetInfoResponsePacket.
  w.int32(wave_no);
  w.int64(wave_score);
}
