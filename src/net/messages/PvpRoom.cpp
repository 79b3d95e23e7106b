/*
 * Lays out the PvP room and ranking messages on the wire and registers them. Each Fields runs for
 * both reading and writing, so the order of its calls is the format itself, and w.reading() guards
 * steps that belong to reading alone. Long messages start with a fixed part, followed by blocks
 * behind w.more() that may be absent; members of an absent block keep the value they had. Many of
 * these blocks hold one column for a whole list, so they depend on the list having been handled
 * first.
 */
#include "net/messages/PvpRoom.h"

#include "net/Packets.h"

// Requests and responses are registered apart because they share numbers: 56 is both
// PvpListRequest and PvpListRoomResponsePacket. The last two responses, the notice and the kill
// count, have no request. PvpCountResultResponse has no packetId and isn't listed.
void RegisterPvpRoomMessages(PacketRegistry& registry) {
  registry.Requests<PvpListRequest, PvpMakeRoomRequest, PvpReserveRequest, PvpReserveCancelRequest,
                    PvpRoomDetailRequest, PvpRoomPlayerDetailRequest, PvpForceStartRequest,
                    PvpRoomDetailTeamInfoRequest, PvpRoomDetailPlayerInfoRequest, PvpTotalRankingRequest>();
  registry.Responses<PvpListRoomResponsePacket, PvpMakeRoomResponsePacket, PvpReserveResponsePacket,
                     PvpCancelResponsePacket, PvpRoomDetailResponsePacket, PvpRoomPlayerDetailResponsePacket,
                     PvpForceStartResponsePacket, PvpRoomDetailTeamInfoResponsePacket,
                     PvpRoomDetailPlayerInfoResponsePacket, PvpTotalRankingResponsePacket, PvpNotifyResponsePacket,
                     PvpKillDeathCountNoticePacket>();
}

// Enums and the int32 organize type are narrowed to one byte here, so values must stay within 0 to
// 255.
void PvpListRequest::Fields(Wire& w) {
  w.uint8(serch_organize_type, serch_mode);
  w.int32(tournamentNo);
  w.boolean(is_inspection);
  w.uint8(search_teamType);
  w.boolean(is_count_mode);
  // Takes up eight bytes that no member stands for; dropping the call would change the length of
  // the message.
  w.skip(8);
}

void PvpMakeRoomRequest::Fields(Wire& w) {
  w.int32(map_no, maximum_jon, timeLimit_sec, waitTime_sec);
  w.typed2(comment);
  w.string1(password);
  w.int32(rule, rule_option);
  // One byte is enough for the largest PvpRoomMode, ScoreAttackArena, which is 17.
  w.uint8(mode);
  w.int32(mission_no);
  w.int16(limit_lv_min, limit_lv_max);
  w.boolean(inspection_ok);
  w.uint8(teamSplitType);
  w.boolean(countMode, partyOnly);
  w.skip(2);
  // Kept apart from the gap before it because this one passes -1 as a second argument.
  w.skip(2, -1);
  w.typed2(roomName);
  w.boolean(guildOnly);
  w.int32(campaign_id, combatPowerMin, combatPowerMax);
  w.boolean(allianceOnly);
}

void PvpRoomUid::Fields(Wire& w) { w.int64(room_uid); }

void PvpTotalRankingRequest::Fields(Wire& w) {
  w.uint8(corse);
  w.int32(touNo, featureNo);
  w.boolean(is_last_week);
}

// Each room's basic values come row by row; everything later comes column by column, one pass over
// all rooms per block. The blocks have no count of their own and rely on infoS already having its
// final size.
void PvpListRoomResponsePacket::Fields(Wire& w) {
  w.int64(reserve_map_uid);
  for (auto& room : w.list16(infoS)) {
    w.int64(room.room_uid);
    w.int32(room.display_no, room.map_no, room.maximum_join, room.duration_sec, room.waitTime_sec);
    w.typed2(room.comment);
    w.int32(room.current_join);
    w.boolean(room.has_password);
    w.int32(room.rule, room.rule_option);
    // Not on the wire but worked out on arrival: 600 seconds of play and 60 of waiting give 660.
    // Writing leaves the member alone.
    if (w.reading()) room.rest_time_sec = room.duration_sec + room.waitTime_sec;
  }
  // The presence flag covers the mission numbers only; the blocks after it follow whether or not
  // it was set.
  if (w.more() && w.present(!infoS.empty())) {
    for (auto& room : infoS) w.int32(room.mission_no);
  }
  if (w.more()) {
    for (auto& room : infoS) w.uint8(room.team_capacity, room.team_amount);
  }
  if (w.more()) {
    for (auto& room : infoS) w.boolean(room.inspection_ok);
  }
  if (w.more()) {
    for (auto& room : infoS) {
      w.uint8(room.teamType);
      w.boolean(room.find_ally);
    }
  }
  if (w.more()) {
    for (auto& room : infoS) w.typed2(room.roomName);
  }
  if (w.more()) {
    for (auto& room : infoS) w.int32(room.campaign_id);
  }
}

void PvpMakeRoomResponsePacket::Fields(Wire& w) { w.int32(result_as_mapapi); }

void PvpReserveResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.int32(deplicateEntryCharacterNo);
}

void PvpRoomDetailInfo::Fields(Wire& w) {
  // Stamps the arrival so that the times in the message can later be set against the client's
  // clock. It must not happen on writing, which would alter the stored stamp.
  if (w.reading()) getTime = frameClock.realTime;
  w.int64(room_uid);
  w.int32(display_no, map_no, maximum_join, duration_sec);
  w.milliseconds(waitTime_sec);
  w.typed2(comment);
  w.string1(password);
  w.int32(rule, rule_option);
  w.boolean(finished);
  w.int32(winTeamIndex);
  for (auto& team : w.list8(teamInfoS)) {
    // The score has 16 bits here, so at most 65535; a later block brings it again as int32 and
    // replaces this value.
    w.uint16(team.team_type, team.all_kill_count, team.all_dead_count, team.score);
    w.int32(team.leader_character_no, team.guild_no);
  }
  for (auto& player : w.list8(playerInfoS)) {
    w.int32(player.character_no);
    w.uint16(player.team_type);
    w.int32(player.base_lv, player.feature_no);
    w.typed1(player.name);
  }

  if (w.more()) {
    // mission_no exists on the wire only for a mission, so isMission has to be handled first.
    w.boolean(isMission);
    if (isMission) w.int32(mission_no);
  }
  // Needs finished from the fixed part and isMission from the block above; for other rooms nothing
  // is taken, and the next bytes are the level limits.
  if (isMission && finished && w.more()) w.int32(mission_time_score);
  if (w.more()) w.int16(limit_lv_min, limit_lv_max);
  if (w.more()) w.int32(any_master_id);
  if (w.more()) {
    // Replaces the 16-bit score of each team, so a score such as 70000 arrives whole.
    for (auto& team : teamInfoS) w.int32(team.score);
  }
  if (w.more()) w.boolean(inspection_ok);
  if (w.more()) w.uint8(roomMode);
  if (w.more()) {
    w.uint8(TeamType);
    w.int64(team1_search_no, team2_search_no, search_no);
  }
  if (w.more()) w.int32(floor_id);
  if (w.more()) w.int32(raid_id);
  if (w.more()) w.int32(provide_field_no);
  if (w.more()) w.int32(finished_time);
  // This gap lies between finished_time and the ranking scores; moving it would shift every later
  // block.
  w.skip(2);
  if (w.more()) {
    for (auto& team : teamInfoS) w.int32(team.rankingScore);
  }
  w.skip(8);
  if (w.more()) w.typed2(roomName);
  if (w.more()) w.int32(combatPowerMin, combatPowerMax);
  if (w.more()) w.int32(leagueEntryRule);
  if (w.more()) {
    for (auto& team : teamInfoS) w.int32(team.subScore);
  }
  if (w.more()) {
    for (auto& team : teamInfoS) w.typed2(team.teamName);
  }
  if (w.more()) w.int32(alivePlayerNum);
}

void PvpRoomDetailResponsePacket::Fields(Wire& w) {
  // The flag decides whether a room follows at all; without it info is not touched here.
  if (w.present(info)) info->Fields(w);
}

void PvpRoomDetailTeamInfoResponsePacket::Fields(Wire& w) {
  // An empty list is sent as the flag alone, without a count, so reader and writer must both stop
  // here.
  if (!w.present(!teamInfoS.empty())) return;
  for (auto& team : w.list32(teamInfoS)) {
    w.uint16(team.team_type, team.all_kill_count, team.all_dead_count);
    w.int32(team.leader_character_no, team.guild_no, team.score, team.rankingScore, team.subScore);
    w.typed2(team.teamName);
  }
}

void PvpRoomDetailPlayerInfoResponsePacket::Fields(Wire& w) {
  if (!w.present(!playerInfoS.empty())) return;
  for (auto& player : w.list32(playerInfoS)) {
    w.int32(player.character_no);
    w.uint16(player.team_type);
    w.int32(player.base_lv, player.feature_no);
    w.typed1(player.name);
  }
  if (w.more()) {
    for (auto& player : w.first32(playerInfoS)) w.int32(player.all_kill_count, player.all_dead_count);
  }
}

void PvpRoomPlayerDetailResponsePacket::Fields(Wire& w) {
  for (auto& player : w.list8(infoS)) {
    // The struct starts rankingScore at 0, so -1 is set here to tell a missing score from a real 0
    // when the later block is absent.
    if (w.reading()) player.rankingScore = -1;
    w.int32(player.character_no);
    // Level and feature number are 16-bit here, whereas the room detail uses int32 for them.
    w.uint16(player.team_type, player.base_lv, player.feature_no);
    w.typed1(player.name);
    w.uint16(player.all_kill_count, player.all_dead_count);
    w.int32(player.score);
    w.skip(4);
  }
  w.skip(1);
  if (w.more()) {
    for (auto& player : w.first8(infoS)) w.int32(player.rankingScore);
  }
  if (w.more()) {
    // Overwrites the 16-bit feature_no from the rows with the int32 value.
    for (auto& player : w.first8(infoS)) w.int32(player.feature_no);
  }
}

void PvpTotalRankingResponsePacket::Fields(Wire& w) {
  for (auto& line : w.list16(infoS)) {
    w.int32(line.character_no, line.pvp_point);
    // One byte holds job numbers up to 255; the last block sends them again as int32 and wins.
    w.uint8(line.job_no);
    w.uint16(line.level);
    w.typed1(line.name);
  }
  if (w.more() && w.present(!infoS.empty())) {
    for (auto& line : infoS) w.int32(line.rankingRank);
  }
  if (w.more()) w.boolean(isExtraScore);
  // Hangs on isExtraScore rather than on w.more(). The flag starts false, so a message that ends
  // before it skips the extra scores.
  if (isExtraScore) {
    for (auto& line : infoS) {
      w.int32(line.killdeath_point);
      w.int64(line.sub_score);
    }
  }
  if (w.more()) {
    for (auto& line : infoS) w.int32(line.job_no);
  }
}

void PvpNotifyResponsePacket::Fields(Wire& w) { w.uint16(type); }

void PvpKillDeathCountNoticePacket::Fields(Wire& w) {
  w.int32(mode, kill_count, dead_count, attack_character_no);
  w.typed2(attack_character_name);
  w.int32(defend_character_no);
  w.typed2(defend_character_name);
}

// The result and the seven counters go as one run of int32, in the order total_score declares
// them.
void PvpCountResultResponse::Fields(Wire& w) {
  auto& score = total_score;
  w.int32(result, score.total_play, score.day_play, score.win, score.lose, score.draw, score.kill, score.death);
}
