#include "net/messages/Account.h"

#include "net/Packets.h"

void RegisterAccountMessages(PacketRegistry& registry) {
  registry.Requests<AuthRequest, UniqIdExistsRequest, UniqueIdGetWorldLobbyRequest, AccountListRequest,
                    ChrListRequestPacket, ChrAddRequestPacket, CharaDelRequest, CharaChangeRequest,
                    DeleteChrListRequest, DeleteChrResurrectionRequest, AccountDailyCharacterDeleteCountRequestPacket,
                    AccountEmotionListRequestPacket, CanChangeNameRequest, ChangeNameByItemRequest,
                    ChangeNameGetHistoryRequest, ChrGenderChangeRequestPacket, TosAgreeRequestPacket,
                    ComeBackCheckRequestPacket, MigrationRequest, WorldTagStringRequest, TutorialGetRequestPacket,
                    TutorialClearRequestPacket, TutorialSpecialRequest>();
  registry.Responses<AuthResponse, UniqIdExistsResponse, UniqueIdGetWorldLobbyResponse, AccountListResponse,
                     ChrListResponsePacket, ChrAddResponsePacket, CharaDelResponse, DeleteChrListResponse,
                     DeleteChrResurrectionResponse, AccountDailyCharacterDeleteCountResponsePacket,
                     AccountEmotionListResponsePacket, CanChangeNameResponse, ChangeNameByItemResponse,
                     ChangeNameGetHistoryResponse, ChrGenderChangeResponse, TosAgreeResponsePacket,
                     ComeBackCheckResponsePacket, MigrationResponse, WorldTagStringRespons, TutorialGetResponsePacket,
                     TutorialClearResponsePacket, TutorialSpecialResponsePacket>();
}

void AuthRequest::Fields(Wire& w) {
  w.uint8(packet_ver);
  w.string1(_device_name, _os_version, _app_version);
  w.string2(device_uid);
  w.string1(_unique_id);
  w.string2(_token);
  w.string1(_app_name);
  w.int32(_sim_carrier_id);
  w.uint8(proxyWebSiteCode);
  w.int16(_auth_pratform_type);
  w.int32(_priority_account_no, _chat_language_type);
  w.string1(idfv_androidid, idfa_widevineid);
}

void UniqIdExistsRequest::Fields(Wire& w) { w.string1(_unique_id); }

void UniqueIdGetWorldLobbyRequest::Fields(Wire& w) { w.string1(_unique_id); }

void AccountListRequest::Fields(Wire& w) { w.string1(_unique_id); }

void ChrAddRequestPacket::Fields(Wire& w) {
  w.typed1(outName);
  w.uint8(outGender, outHairStyle, outHairColor, outSkinColor, outJobNo, faceNo);
  w.int32(setNo, outJobNo);
  hairBodyColorInfo.FourOfEach(w);
  w.uint8(weaponNo);
}

void CharaDelRequest::Fields(Wire& w) { w.int32(playerNo); }

void CharaChangeRequest::Fields(Wire& w) { w.int32(playerNo); }

void DeleteChrResurrectionRequest::Fields(Wire& w) {
  w.int32(characterNo);
  w.int64(itemUid);
}

void ChangeNameByItemRequest::Fields(Wire& w) {
  w.int64(item_uid);
  w.typed2(new_name);
}

void ChangeNameGetHistoryRequest::Fields(Wire& w) { w.int32(character_no); }

void ChrGenderChangeRequestPacket::Fields(Wire& w) { w.int64(item_uid); }

void MigrationRequest::Fields(Wire& w) { w.string1(migration_code, src_dunmere_id); }

void TutorialClearRequestPacket::Fields(Wire& w) { w.int32(tutorial_id); }

void TutorialSpecialRequest::Fields(Wire& w) {
  w.string1(command);
  w.string2(args);
}

void AuthResponse::Fields(Wire& w) {
  w.uint8(inResult, inBanLevelNo);
  if (w.more()) w.boolean(gmFlag);
  if (w.more()) w.boolean(isBanAccountMove);
  if (w.more()) w.int32(banLostHour);
  if (w.more()) w.int32(banTradeLostHour);
  if (w.more()) w.date(banStartTime);
  if (w.more()) w.int32(banLevel);
  if (w.more()) w.string1(accountCreateTime);
  if (w.more()) w.string1(tosAgreeTime);
  if (w.more()) w.boolean(isInspection);
}

void UniqIdExistsResponse::Fields(Wire& w) { w.int32(inResult); }

void UniqueIdGetWorldLobbyResponse::Fields(Wire& w) {
  w.boolean(is_found);
  w.int32(server_group_no);
  w.string2(lobby_ip);
  w.int32(lobby_port);
}

void AccountListResponse::Fields(Wire& w) {
  uint8_t version = 2;
  w.int32(inResult);
  w.uint8(version);
  if (version == 0) return;
  for (auto& no : w.list8(accountNos)) w.int32(no);
  for (auto& character : w.listOrNoneS16(characters)) {
    w.int32(character.accountNo, character.no);
    w.typed2(character.name);
    w.int32(character.lv);
    w.uint8(character.job);
  }
  if (version < 2) return;
  for (auto& character : characters) w.int32(character.job);
}

void ChrListResponsePacket::Fields(Wire& w) {
  w.uint8(inChrMax);
  for (auto& chara : w.list8(inCharaInfo)) {
    w.int32(chara.inCharaNo);
    w.typed1(chara.inCharaName);
    w.uint8(chara.inGender, chara.inHairStyle, chara.inHairColor, chara.inSkinColor, chara.inJobNo, chara.inCountryNo);
    w.int16(chara.inLv);
  }
  w.int32(inLastLoginCharacterNo);
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(inCharaInfo, read);
  };
  each([&](auto& chara) { w.int32(chara.inFieldNo); });
  each([&](auto& chara) { w.boolean(chara.need_rename); });
  if (w.more() && w.present(true)) each([&](auto& chara) { w.int32(chara.wvw_clone_player_no); });
  each([&](auto& chara) { w.uint16(chara.inHairStyle); });
  each([&](auto& chara) { w.int32(chara.inJobNo); });
  each([&](auto& chara) { w.record(chara.hair_body_colorinfo); });
}

void ChrAddResponsePacket::Fields(Wire& w) {
  w.uint8(inResult);
  if (w.more()) w.int32(characterNo);
}

void CharaDelResponse::Fields(Wire& w) { w.uint8(result); }

void DeleteChrListResponse::Fields(Wire& w) {
  w.uint8(characterMax, characterEnableNum);
  for (auto& chara : w.list8(characters)) {
    w.int32(chara.number);
    w.typed1(chara.name);
    w.int16(chara.level);
    w.uint8(chara.feature_no);
    w.int32(chara.reincarnationCount, chara.sex_no, chara.face_no, chara.hair_no, chara.tops_no, chara.bottoms_no);
    w.int32(chara.body_color_no, chara.hair_color_no, chara.rightweapon_no, chara.leftweapon_no, chara.head_no);
    w.int32(chara.avatarTops_no, chara.avatarBottoms_no, chara.avatarHead_no);
    w.int32(chara.avatarRightweapon_no, chara.avatarLeftweapon_no, chara.avatarAccessoryA_no);
    w.int32(chara.avatarAccessoryB_no, chara.avatarAccessoryCapacity, chara.avatarAccessoryC_no);
    w.int32(chara.avatarAccessoryD_no);
  }
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(characters, read);
  };
  each([&](auto& chara) {
    w.boolean(chara.avatarAccessoryEAvailable);
    w.int32(chara.avatarAccessoryE_no);
    w.boolean(chara.avatarAccessoryFAvailable);
    w.int32(chara.avatarAccessoryF_no);
    w.boolean(chara.avatarAccessoryGAvailable);
    w.int32(chara.avatarAccessoryG_no);
    w.boolean(chara.avatarAccessoryHAvailable);
    w.int32(chara.avatarAccessoryH_no);
  });
  each([&](auto& chara) { w.int32(chara.feature_no); });
  each([&](auto& chara) {
    chara.PartColors(w);
    chara.PartFlags(w);
  });
  each([&](auto& chara) { w.record(chara.hair_body_colorinfo); });
}

void DeleteChrResurrectionResponse::Fields(Wire& w) { w.int32(result); }

void AccountDailyCharacterDeleteCountResponsePacket::Fields(Wire& w) {
  w.int32(count);
  if (w.more()) w.int32(remain_count);
  if (w.reading() && remain_count < 0) remain_count = 999;
}

void AccountEmotionListResponsePacket::Fields(Wire& w) {
  for (auto& entry : w.list32(emotion_id)) w.int32(entry);
}

void CanChangeNameResponse::Fields(Wire& w) { w.int32(result, rest_sec); }

void ChangeNameByItemResponse::Fields(Wire& w) { w.int32(result, rest_sec); }

void ChangeNameGetHistoryResponse::Fields(Wire& w) {
  for (auto& change : w.list32(name_histroy)) {
    w.int32(change.timestamp);
    w.typed2(change.old_name, change.new_name);
  }
}

void ChrGenderChangeResponse::Fields(Wire& w) {
  w.int32(result);
  w.uint8(gender, face_type);
  w.int16(hair_type);
}

void ComeBackCheckResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.string2(message);
}

void WorldTagStringRespons::Fields(Wire& w) {
  w.int32(result);
  w.string2(tag);
}

void TutorialGetResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(completed_tutorial_id_array)) w.int32(entry);
}

void TutorialClearResponsePacket::Fields(Wire& w) { w.int32(result, tutorial_id); }

DeleteChrListResponse::DeleteCharacterInfo::operator IAvatarPacket() const {
  IAvatarPacket look{*this};
  look.SexNo = sex_no;
  look.FaceNo = face_no;
  look.HairNo = hair_no;
  look.EquipHeadNo = head_no;
  look.EquipTopNo = tops_no;
  look.EquipBottomNo = bottoms_no;
  look.EquipRightWeaponNo = rightweapon_no;
  look.EquipLeftWeaponNo = leftweapon_no;
  look.SetAvatar(*this);
  look.SetColors(hair_body_colorinfo);
  return look;
}

void PlayerInfo::SetInfo(const ChrListResponsePacket::LoginCharacterInfo& info) {
  PlayerNo = info.inCharaNo;
  JobNo = info.inJobNo;
  CountryNumber = info.inCountryNo;
  Lv = info.inLv;
  mapNo = info.inFieldNo;
}
