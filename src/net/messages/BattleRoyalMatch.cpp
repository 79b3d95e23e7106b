#include "net/messages/BattleRoyalMatch.h"

#include "net/Packets.h"

void RegisterBattleRoyalMatchMessages(PacketRegistry& registry) {
  registry
      .Requests<PvPvEBattleRoyalCircleDataRequestPacket, PvPvEBattleRoyalObjectDataRequestPacket,
                PvPvEBattleRoyalObjectInteractStartRequestPacket, PvPvEBattleRoyalObjectInteractCancelRequestPacket,
                PvPvEBattleRoyalObjectInteractRequestPacket, PvPvEBattleRoyalGiveUpRequestPacket,
                PvPvEBattleRoyalPlayerDataRequestPacket, PvPvEBattleRoyalMapPinRequestPacket,
                PvPvEBattleRoyalNoticeUIOpenRequestPacket, PvPvEBattleRoyalNoticePlayerEffectRequestPacket,
                PvPvEBattleRoyalWaveInfoRequestPacket, PvPvEBattleRoyalReviveTeamMemberRequestPacket,
                PvPvEBattleRoyalGetEquipAndSkillInfoRequestPacket, PvPvEBattleRoyalPreparationStatusDataRequestPacket,
                PvPvEBattleRoyalSetPreparationStatusRequestPacket, PvPvEBattleRoyalClearConditionDataRequestPacket,
                PvPvEBattleRoyalEndBossInfoRequestPacket, PvPvEBattleRoyalAreaInfoRequestPacket>();
  registry.Responses<
      PvPvEBattleRoyalCircleDataResponsePacket, PvPvEBattleRoyalObjectDataResponsePacket,
      PvPvEBattleRoyalObjectInteractStartResponsePacket, PvPvEBattleRoyalObjectInteractCancelResponsePacket,
      PvPvEBattleRoyalObjectInteractResponsePacket, PvPvEBattleRoyalObjectInteractFinishResponsePacket,
      PvPvEBattleRoyalGiveUpResponsePacket, PvPvEBattleRoyalPlayerDataResponsePacket,
      PvPvEBattleRoyalDungeonLogEventPacket, PvPvEBattleRoyalMapPinResponsePacket,
      PvPvEBattleRoyalNoticeUIOpenResponsePacket, PvPvEBattleRoyalTreasureBoxEffectEventPacket,
      PvPvEBattleRoyalNoticePlayerEffectResponsePacket, PvPvEBattleRoyalWaveInfoResponsePacket,
      PvPvEBattleRoyalWarpEventPacket, PvPvEBattleRoyalReviveTeamMemberResponsePacket,
      PvPvEBattleRoyalGetEquipAndSkillInfoResponsePacket, PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket,
      PvPvEBattleRoyalSetPreparationStatusResponsePacket, PvPvEBattleRoyalPreparationStatusDataResponsePacket,
      PvPvEBattleRoyalClearConditionDataResponsePacket, PvPvEBattleRoyalDebugLogResponsePacket,
      PvPvEBattleRoyalEndBossInfoEventPacket, PvPvEBattleRoyalAreaInfoEventPacket>();
}

// The client's time, of the moment at which the message is written.
static void ClientTime(Wire& w) {
  auto milliseconds = static_cast<int64_t>(frameClock.realTime * 1000);
  w.int64(milliseconds);
}

void PvPvEBattleRoyalCircleNoticeData::Fields(Wire& w) {
  w.int32(contraction_count);
  w.vector(contraction_start_center_pos);
  w.vector(contraction_end_center_pos);
}

void PvPvEBattleRoyalObjectData::Fields(Wire& w) {
  w.int32(object_id, object_master_id);
  w.int16(object_status);
  w.vector(pop_pos);
  if (w.since(1)) {
    for (auto& no : w.listS16(cant_interact_character_no_array)) w.int32(no);
  }
  if (w.since(2)) w.float32(angle);
  if (w.since(3)) {
    w.uint8(interact_bonus_team_type);
    w.int32(dead_box_owner_character_no);
  }
  if (w.since(4)) w.boolean(interact_character_no_array_is_whitelist);
  if (w.since(5)) {
    for (auto& no : w.list32(keeper_mob_session_no_list)) w.seat(no);
  }
}

void PvPvEBattleRoyalGlobalsPlayerData::Fields(Wire& w) {
  if (w.reading()) getTime = frameClock.realTime;
  w.int32(character_no);
  w.boolean(is_finished, is_escaped);
  w.int32(revive_count);
  w.boolean(is_dead);
  if (w.since(1)) w.boolean(is_disconnect);
  if (w.since(2)) {
    w.boolean(is_bot);
    w.int32(team_type);
    w.skip(1);
    w.int32(hp_per, weapon_type, d_level);
    w.typed2(character_name);
  }
  if (w.since(3)) {
    for (auto& item : w.list32(have_key_item_array)) w.int32(item.item_no);
  }
  if (w.since(4)) w.int32(subbag_max_tier);
  if (w.since(5)) w.int32(player_kill_count);
  if (w.since(6)) {
    for (auto& item : have_key_item_array) w.int32(item.item_amount);
  }
  if (w.since(7)) {
    for (auto& item : have_key_item_array) w.dateOrNone(item.get_date);
  }
  if (w.since(8)) w.int32(alive_sec);
}

// Before version 2 their number was fixed.
static void Numbers(Wire& w, std::vector<int32_t>& numbers, size_t before) {
  if (w.since(2)) {
    w.listS16(numbers);
  } else {
    numbers.resize(before);
  }
  for (auto& no : numbers) w.int32(no);
}

void PvPvEBattleRoyalEquipAndSkillInfo::Fields(Wire& w) {
  w.int32(myset_no);
  Numbers(w, equips, 4);
  Numbers(w, shortcut_ids, 3);
}

void PvPvEBattleRoyalEquipAndSkillInfoList::Fields(Wire& w) {
  w.int32(character_no);
  current.Fields(w);
  for (auto& set : w.list32(mysets)) set.Fields(w);
  if (w.since(3)) {
    for (auto& id : w.list32(current_item_attribute_id_array)) w.int32(id);
  }
}

void PvPvEBattleRoyalClearConditionData::Fields(Wire& w) { w.int32(mob_kill_count, treasure_box_count); }

void PvPvEBattleRoyalEndBossInfo::Fields(Wire& w) {
  w.seat(boss_session_no);
  w.boolean(is_finished);
  w.float32(pos_x, pos_z, area_size);
  for (auto& damage : damage_ranking) w.int32(damage);
  w.boolean(is_fighting);
}

void PvPvEBattleRoyalEndBossPlayerInfo::Fields(Wire& w) {
  w.seat(boss_session_no);
  w.int32(character_no);
  w.boolean(lost_permission, is_outside_area);
  w.int32(outside_area_allowed_time);
  w.boolean(is_inside_area_once);
}

void PvPvEBattleRoyalObjectInteractStartRequestPacket::Fields(Wire& w) {
  w.int32(object_id);
  w.float32(start_pos_x, start_pos_z);
  ClientTime(w);
}

void PvPvEBattleRoyalObjectInteractRequestPacket::Fields(Wire& w) {
  w.int32(object_id);
  ClientTime(w);
}

void PvPvEBattleRoyalMapPinRequestPacket::Fields(Wire& w) {
  w.int32(pin_id);
  w.float32(x, z);
  w.int32(pin_type);
}

void PvPvEBattleRoyalNoticeUIOpenRequestPacket::Fields(Wire& w) { w.boolean(is_ui_open); }

void PvPvEBattleRoyalNoticePlayerEffectRequestPacket::Fields(Wire& w) { w.int32(notice_effect_no); }

void PvPvEBattleRoyalReviveTeamMemberRequestPacket::Fields(Wire& w) { w.int32(character_no); }

void PvPvEBattleRoyalGetEquipAndSkillInfoRequestPacket::Fields(Wire& w) { w.int32(character_no); }

void PvPvEBattleRoyalSetPreparationStatusRequestPacket::Fields(Wire& w) { w.uint8(status); }

void PvPvEBattleRoyalCircleDataResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(circle_data);
}

void PvPvEBattleRoyalObjectDataResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(object_data_array)) w.record(entry);
  w.boolean(is_all_object);
}

void PvPvEBattleRoyalObjectInteractStartResponsePacket::Fields(Wire& w) {
  w.int32(result, object_id);
  w.boolean(interact_skip);
}

void PvPvEBattleRoyalObjectInteractResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.int32(object_id);
  if (w.more()) w.int32(used_item_no);
}

void PvPvEBattleRoyalObjectInteractFinishResponsePacket::Fields(Wire& w) {
  w.int32(object_id, object_master_id);
  w.uint8(teamType);
  w.seatLow(seatNo);
  w.seatHigh(seatNo);
}

void PvPvEBattleRoyalGiveUpResponsePacket::Fields(Wire& w) {
  w.int32(result, character_no);
  if (w.more()) w.boolean(delayed_force_give_up);
}

void PvPvEBattleRoyalPlayerDataResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(player_data_array)) w.record(entry);
  w.boolean(is_all_object);
  if (w.more()) w.int32(bot_alive_count);
}

void PvPvEBattleRoyalDungeonLogEventPacket::Fields(Wire& w) {
  w.int32(event_type);
  for (auto& value : w.list32(text_array)) w.string2(value);
  w.int32(value1);
  if (w.more()) w.boolean(is_finish);
  if (w.more()) w.int32(main_target_character_no);
}

void PvPvEBattleRoyalMapPinResponsePacket::Fields(Wire& w) {
  w.int32(character_no, pin_id);
  w.float32(x, z);
  if (w.more()) w.int32(pin_type);
}

void PvPvEBattleRoyalNoticeUIOpenResponsePacket::Fields(Wire& w) {
  w.int32(character_no);
  w.boolean(is_ui_open);
}

void PvPvEBattleRoyalTreasureBoxEffectEventPacket::Fields(Wire& w) { w.int32(object_id, max_rarity); }

void PvPvEBattleRoyalNoticePlayerEffectResponsePacket::Fields(Wire& w) { w.int32(character_no, notice_effect_no); }

void PvPvEBattleRoyalWaveInfoResponsePacket::Fields(Wire& w) {
  w.int32(wave_no);
  w.date(wave_start_time);
  w.boolean(wave_cleared);
  if (w.more()) w.int32(pop_mob_count, alive_mob_count);
}

void PvPvEBattleRoyalWarpEventPacket::Fields(Wire& w) {
  w.int32(team_type);
  w.list32(character_no_array, start_pos_array);
  for (size_t i = 0; i < character_no_array.size(); ++i) {
    w.int32(character_no_array[i]);
    w.vector(start_pos_array[i]);
  }
}

void PvPvEBattleRoyalGetEquipAndSkillInfoResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(info_list);
}

void PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket::Fields(Wire& w) {
  w.int32(character_no, myset_no);
  if (w.more()) {
    for (auto& id : w.list32(item_attribute_id_array)) w.int32(id);
  }
}

void PvPvEBattleRoyalPreparationStatusDataResponsePacket::Fields(Wire& w) {
  w.list32(character_no_array, status_array);
  for (size_t i = 0; i < character_no_array.size(); ++i) {
    w.int32(character_no_array[i]);
    w.uint8(status_array[i]);
  }
}

void PvPvEBattleRoyalClearConditionDataResponsePacket::Fields(Wire& w) { w.record(clear_condition_data); }

void PvPvEBattleRoyalDebugLogResponsePacket::Fields(Wire& w) {
  w.string2(message);
  if (w.reading()) LogInfo("{}", message);
}

void PvPvEBattleRoyalEndBossInfoEventPacket::Fields(Wire& w) {
  w.boolean(is_send_all);
  for (auto& entry : w.list32(end_boss_info_list)) w.record(entry);
  for (auto& entry : w.list32(player_info_list)) w.record(entry);
}

void PvPvEBattleRoyalAreaInfoEventPacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& value : w.list32(area_buff_no_array)) w.int32(value);
}
