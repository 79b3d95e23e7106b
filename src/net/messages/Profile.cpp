/*
 * Registers the title, profile and push notification messages and lays out their bodies. The same
 * Fields code reads and writes, so call order decides the layout, not the order of the members in
 * the structs. The profile answer is the longest: a fixed part comes first, followed by optional
 * parts that are taken in a fixed order as long as data is left.
 */
#include "net/messages/Profile.h"

#include "net/Packets.h"

void RegisterProfileMessages(PacketRegistry& registry) {
  registry.Requests<CharacterTitleGetRequestPacket, CharacterTitleCheckNewRequestPacket, CharacterTitleSetRequestPacket,
                    GetCharacterProfileRequest, SetCharacterProfileRequest, CharacterProfileImageUploadedRequest,
                    CharacterProfileImageCancelUploadedRequest, CharacterProfileCdnPathRequest,
                    PushNotificationSetupRequestPacket, PushNotificationModeRequestPacket,
                    PushNotificationMessageRequestPacket, PushNotificationGuildMessageRequestPacket>();
  registry
      .Responses<CharacterTitleGetResponsePacket, CharacterTitleCheckNewResponsePacket, CharacterTitleSetResponsePacket,
                 SetCharacterProfileRespons, CharacterProfileImageUploadedRespons,
                 CharacterProfileImageCancelUploadedRespons, CharacterProfileCdnPathRespons, GetCharacterProfileRespons,
                 PushNotificationSetupResponsePacket, PushNotificationModeResponsePacket,
                 PushNotificationMessageResponsePacket, PushNotificationGuildMessageResponsePacket>();
}

void CharacterTitleCheckNewRequestPacket::Fields(Wire& w) { w.int32(titleId); }

void CharacterTitleSetRequestPacket::Fields(Wire& w) { w.int32(titleIdAdjective, titleIdNoun); }

void GetCharacterProfileRequest::Fields(Wire& w) { w.int32(character_no); }

void SetCharacterProfileRequest::Fields(Wire& w) {
  w.int32(character_no);
  w.typed2(message);
}

void CharacterProfileCdnPathRequest::Fields(Wire& w) { w.int32(character_no); }

void PushNotificationSetupRequestPacket::Fields(Wire& w) {
  // Both members are int32_t but travel as 16 bits, so their values must fit that range.
  w.int16(osType, recvMode);
  w.string2(deviceToken);
}

void PushNotificationModeRequestPacket::Fields(Wire& w) { w.int16(recvMode); }

void PushNotificationMessageRequestPacket::Fields(Wire& w) {
  // The message goes through typed2 and the title through string2. These are different text forms,
  // so they cannot be swapped or merged into one call.
  w.typed2(message);
  for (auto& id : w.list32(charIdList)) w.int32(id);
  w.string2(title);
}

void PushNotificationGuildMessageRequestPacket::Fields(Wire& w) {
  w.typed2(message);
  // One guild number takes the place of the character list in
  // PushNotificationMessageRequestPacket; message and title keep their positions around it.
  w.int32(guildId);
  w.string2(title);
}

void CharacterTitleGetResponsePacket::Fields(Wire& w) {
  for (auto& title : w.list32(titles)) {
    w.uint16(title.title_id);
    w.boolean(title.is_checked);
  }
}

void CharacterProfileCdnPathRespons::Fields(Wire& w) {
  w.int32(result, character_no);
  w.string2(cdn_path);
}

void GetCharacterProfileRespons::Fields(Wire& w) {
  // The fixed part, through alli_no, is read without asking for more data. level precedes the
  // guild fields here though it is declared after them.
  w.int32(result, info.character_no);
  w.typed1(info.character_name);
  w.int16(info.level);
  w.int32(info.guild_no);
  w.typed1(info.guild_name);
  w.int16(info.guild_level);
  w.int32(info.guild_leader_no);
  w.typed2(info.message);
  w.int32(info.alli_no);
  // From here on the answer may stop at a part boundary. If it ends after create_date, then
  // cdn_dir stays empty, is_login false and job_no 0. The parts carry no labels, so a new one
  // belongs at the very end; placed earlier, it would shift those that follow.
  if (w.more()) {
    w.boolean(info.release_enabled);
    w.int32(info.inspection_index);
  }
  if (w.more()) w.int64(info.create_date);
  if (w.more()) w.string2(info.cdn_dir);
  // These four fields form one part: a single check covers them, so they must be sent together.
  if (w.more()) {
    w.boolean(info.is_login);
    w.uint8(info.chanel_no);
    w.seconds(info.login_date);
    w.uint8(info.autohunt_flag);
  }
  if (w.more()) w.seconds(info.guild_join_date);
  if (w.more()) w.int32(info.job_no);
  if (w.more()) w.int32(info.solo_ranking_trophy_id);
  if (w.more()) w.record(info.pvpve_rank_info);
  if (w.more()) w.int16(info.titleIdAdjective, info.titleIdNoun);
}
