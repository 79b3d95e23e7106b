#include "net/messages/FieldPresence.h"

#include "net/Packets.h"

void RegisterFieldPresenceMessages(PacketRegistry& registry) {
  registry.Requests<MobfieldInRequest, MobfieldOutRequest, MobfieldDeadReturnRequest, MobfieldInfoRequest,
                    ChannelChangeRequest, ChrInfoRequestPacket, MoveDetailRequestPacket, PortalTouchRequestPacket,
                    NearCharacterInfoRequest>();
  registry
      .Responses<MobfieldInResponse, MobfieldOutResponse, MobfieldChangeResponsePacket, MobfieldDeadReturnResponse,
                 MobfieldInfoRespons, ChrInfoResponsePacket, ChrInfoReloadNotifyResponsePacket, MobInfoResponsePacket,
                 MobPopEventPacket, MoveDetailResponsePacket, MovePosShortResponsePacket, MoveDirResponsePacket,
                 MoveLightResponsePacket, ForceWarpResponsePacket, PortalTouchResposePacket, PortalSpawnResponsePacket,
                 NearCharacterInfoResponse, ForceShowSessionResponse, ForceEnemyRemoveResponse,
                 TeamTypeChangeNotifyResponsePacket, SysMsgResponsePacket, ExtendFieldInfoPacket>();
}

void MobfieldInRequest::Fields(Wire& w) {
  w.boolean(joinParty, isLogin);
  w.uint8(world_channel);
  w.int32(character_no, character_room_no);
  w.boolean(isRedirect);
}

void MobfieldDeadReturnRequest::Fields(Wire& w) { w.boolean(force_entrance); }

void MobfieldInfoRequest::Fields(Wire& w) { w.int32(field_no); }

void ChrInfoRequestPacket::Fields(Wire& w) {
  w.seatLow(outSeatNumber);
  w.seatHigh(outSeatNumber);
}

void MoveDetailRequestPacket::Fields(Wire& w) {
  auto milliseconds = static_cast<int64_t>(frameClock.realTime * 1000);
  w.vector(pos, rot);
  w.int64(milliseconds);
}

void PortalTouchRequestPacket::Fields(Wire& w) {
  w.vector(pos);
  w.int32(m_field_no, m_entrance_no);
}

void MobfieldInResponse::Fields(Wire& w) {
  w.uint8(inResult);
  if (inResult == MOBFIELDIN_INVALID || inResult == MOBFIELDIN_UNRELATED_MAPNO) {
    w.int32(inFieldNumber, inPort);
    w.string2(inHost);
    return;
  }
  if (inResult != PACKET_RES_OK) return;
  w.int32(inCharacterNumber);
  w.seatLow(inSeatNumber);
  w.int32(inFieldNumber);
  w.vector(inPos, inRot);
  if (w.more()) ExtendFieldInfoPacket::Fields(w);
  if (w.more(maxRandomFloor)) w.int32(*maxRandomFloor);
  if (w.more(maxRandomFloor2)) w.int32(*maxRandomFloor2);
  int32_t channel = in_world_channel.value_or(0);
  if (w.more()) w.int8(channel);
  if (w.reading() && channel > 0) in_world_channel = channel;
  if (w.reading()) inFieldGeometryNumber = inFieldNumber;
  if (w.more()) w.int32(inFieldGeometryNumber);
  if (w.more(startMobSeatNo)) w.uint16(*startMobSeatNo);
  if (w.more()) w.seatHigh(inSeatNumber);
  if (w.more()) w.uint8(etcAttrFlags);
  if (w.more()) w.boolean(isEnableHomeReturnIcon);
}

void MobfieldOutResponse::Fields(Wire& w) {
  w.seatLow(seatId);
  if (w.more()) w.seatHigh(seatId);
}

void MobfieldChangeResponsePacket::Fields(Wire& w) {
  w.string1(inIpAddress);
  w.int32(inPortNo, mapNo, charactor_room_no);
}

void MobfieldInfoRespons::Fields(Wire& w) {
  for (auto& field : w.listS16(infoS)) {
    w.skip(1);
    w.uint8(field.channel);
    w.int32(field.field_no);
    w.int16(field.connection_status_percent);
  }
}

void ChrInfoResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.typed1(inCharaName);
  w.uint8(inPhysicsNo);
  w.skip(1);
  w.uint8(inHairColor, inBodyColor, inProfession);
  w.int32(inPlayerNo);
  w.int16(level);
  w.int32(guild_no);
  w.typed1(guild_name);
  w.uint8(teamType);
  w.float32(base_chargeSpeed);
  w.uint8(hp_rate_100, eventstaff_type);
  w.int32(alli_no);
  w.seatHigh(inSeatNumber);
  w.skip(4);
  w.float32(move_speed_rate);
  w.int32(teamType);
  w.int16(inHairStyle);
  w.int32(wvw_rank);
  w.uint8(autorun_status);
  w.int32(lastNiceRankingWinnersRank, summoner_transform_id, mount_id);
  if (w.more()) w.boolean(isLevelMaxBonus);
  if (w.more()) w.seconds(join_date);
  if (w.more()) w.int32(lastNormalEquipSetNo, lastAvatarEquipSetNo);
  if (w.more()) w.int32(inProfession);
  if (w.more()) w.uint8(equipElementTypeLv11Over);
  if (w.more()) w.int32(soloRankingTrophyId);
  if (w.more()) w.int32(d_level);
  if (w.more()) w.record(hair_body_colorinfo);
  if (w.more()) w.uint16(super_armor_count, hide_tactical_id);
  if (w.more()) w.uint16(title_id_adjective, title_id_noun);
  if (w.more()) w.uint16(standby_pose_id);
  if (w.more()) w.record(arcana_info);
  if (w.more()) w.uint16(arena_lose_emotion_id, arena_win_emotion_id);
}

void ChrInfoReloadNotifyResponsePacket::Fields(Wire& w) {
  w.seatLow(seatId);
  if (w.more()) w.seatHigh(seatId);
}

void MobInfoResponsePacket::Fields(Wire& w) {
  int32_t rage = is_in_rage_mode;
  w.seatLow(inSeatNumber);
  w.int32(inMonsterNumber);
  w.float32(moveSpeed, attackSpeed, castSpeed);
  w.uint8(teamType, hp_rate_100);
  w.uint16(level);
  w.seatHigh(inSeatNumber);
  w.int32(rage);
  if (w.reading()) is_in_rage_mode = rage == 1;
  w.seat(playerSummonerSeatNo);
  if (w.more()) w.int32(playerSummonerCharaNo);
  if (w.more()) w.int32(fieldMobStatusNo);
}

void MobPopEventPacket::Fields(Wire& w) {
  w.seat(inSeatNumber);
  w.vector(inPos);
  w.tenths(inRotY);
  w.boolean(ignore_range, force_prefer);
}

void MoveDetailResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.vector(inPos, inRot);
  if (w.more()) w.seatHigh(inSeatNumber);
}

void MovePosShortResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.tenths(pos.x);
  w.tenths(pos.y);
  w.tenths(pos.z);
  if (w.more()) w.seatHigh(inSeatNumber);
  Flags(w);
}

void MoveDirResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.tenths(inRotY);
  if (w.more()) w.seatHigh(inSeatNumber);
  Flags(w);
}

void MoveLightResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.vector(inPos);
  w.tenths(inRotY);
  if (w.more()) w.seatHigh(inSeatNumber);
  Flags(w);
  if (w.more()) w.tenths(inRotX);
}

void ForceWarpResponsePacket::Fields(Wire& w) {
  w.seat(inSeatNumber);
  w.vector(inPos);
  Flags(w);
}

void PortalTouchResposePacket::Fields(Wire& w) { w.uint8(inResult); }

void PortalSpawnResponsePacket::Fields(Wire& w) { w.float32(inX, inY, inZ); }

void NearCharacterInfoResponse::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) {
    w.typed1(info.name);
    w.uint16(info.level);
    w.uint8(info.job_no);
    w.int32(info.player_no);
    w.seatLow(info.seat_no);
  }
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(infoS, read);
  };
  each([&](auto& info) { w.seatHigh(info.seat_no); });
  each([&](auto& info) {
    w.uint8(info.autohunt_flag);
    w.boolean(info.is_logined);
    w.seconds(info.login_date);
    w.typed2(info.message), w.string2(info.cdn_dir);
  });
  each([&](auto& info) { w.int32(info.job_no); });
}

void ForceShowSessionResponse::Fields(Wire& w) {
  w.seat(seatNo);
  w.vector(pos);
  Flags(w);
}

void ForceEnemyRemoveResponse::Fields(Wire& w) { w.seat(seatNo); }

void TeamTypeChangeNotifyResponsePacket::Fields(Wire& w) {
  w.seat(seatNo);
  w.int32(teamType);
}

void SysMsgResponsePacket::Fields(Wire& w) {
  w.int8(inMessageType);
  w.string2(inMessage);
}

void ExtendFieldInfoPacket::Fields(Wire& w) {
  for (auto& portal : w.list8(portalInfoS)) {
    w.vector(portal.pos);
    w.int32(portal.field_no);
  }
  for (auto& id : w.list8(mob_idS)) w.int32(id);
}

void DisplayFlags::Flags(Wire& w) {
  if (w.more()) w.boolean(ignore_range);
  if (w.more()) w.boolean(force_prefer);
}
