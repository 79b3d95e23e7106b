/*
 * Lists the chat and chat group messages for the packet registry and defines the order in which
 * their fields pass through a Wire. The same Fields methods read and write, so a request that
 * names a group starts with its 64-bit number in both directions. Group answers put a result first
 * and then hand over to the Fields of the data they contain. Chat lines and member lists have
 * grown at the end, and their later values are guarded by w.more().
 */
#include "net/messages/Chat.h"

#include "net/Packets.h"

void RegisterChatMessages(PacketRegistry& registry) {
  registry.Requests<ChatRequestPacket, ChangeChatLanguageFilterSettingRequest, ChatGroupListRequest,
                    ChatGroupCreateRequest, ChatGroupJoinRequest, ChatGroupLeaveRequest, ChatGroupInfoRequest,
                    ChatGroupChangeInfoRequest, ChatGroupJoinedListRequest, ChatGroupMemberListRequest,
                    ChatGroupKickoutRequest, ChatGroupInviteRequest>();
  registry
      .Responses<ChatResponsePacket, ChangeChatLanguageFilterSettingResponse, ChatGroupJoinResponsePacket,
                 ChatGroupKickoutResponsePacket, ChatGroupInviteResponsePacket, ChatGroupLeaveResponsePacket,
                 ChatGroupCreateResponsePacket, ChatGroupInfoResponsePacket, ChatGroupChangeInfoResponsePacket,
                 ChatGroupListResponsePacket, ChatGroupJoinedListResponsePacket, ChatGroupMemberListResponsePacket>();
}

void ChatGroupInfoPacketData::Fields(Wire& w) {
  w.int16(dataVersion);
  w.int64(groupNo);
  w.int32(ownerCharacterNo);
  w.typed2(ownerCharacterName);
  w.int32(memberCount, memberMaxCount, wantedMemberCount);
  w.typed2(comment);
  w.int32(figthPowerMin, figthPowerMax);
  w.boolean(isPasswordLock, isRecruiting);
}

void ChatRequestPacket::Fields(Wire& w) {
  w.typed1(outName);
  w.typed2(outMessage);
  w.uint8(outChatType);
  w.int32(outTargetCharacterNo);
}

void ChangeChatLanguageFilterSettingRequest::Fields(Wire& w) { w.int32(chat_filter_setting); }

void ChatGroupListRequest::Fields(Wire& w) { w.string2(searchComment); }

void ChatGroupCreateRequest::Fields(Wire& w) {
  w.typed2(comment), w.string2(password);
  w.int32(fightPowerMin, fightPowerMax, wantedMemberNum);
}

void ChatGroupJoinRequest::Fields(Wire& w) {
  w.int64(groupNo);
  w.string2(password);
}

void ChatGroupLeaveRequest::Fields(Wire& w) { w.int64(groupNo); }

void ChatGroupInfoRequest::Fields(Wire& w) { w.int64(groupNo); }

void ChatGroupChangeInfoRequest::Fields(Wire& w) {
  w.int64(groupNo);
  w.typed2(comment);
  w.boolean(isChangePassword);
  // The password is in the message even when isChangePassword is false, so the flag, not an empty
  // string, says whether it counts.
  w.string2(password);
  w.int32(fightPowerMin, fightPowerMax, wantedMembers);
  w.boolean(isReqruiting);
}

void ChatGroupMemberListRequest::Fields(Wire& w) {
  w.int64(groupNo);
  w.int16(dataVersion);
}

void ChatGroupKickoutRequest::Fields(Wire& w) {
  w.int64(groupNo);
  w.int32(kickedCharacterNo);
}

void ChatGroupInviteRequest::Fields(Wire& w) {
  w.int64(groupNo);
  w.int32(inviteCharacterNo);
}

void ChatResponsePacket::Fields(Wire& w) {
  // The GM mark is bit 0 of a flag byte. Writing sends 1 or 0; reading masks the other bits away,
  // so 3 gives true and 2 gives false.
  uint8_t flags = inCharacterIsGm;
  w.uint8(flags);
  if (w.reading()) inCharacterIsGm = flags & 1;
  w.skip(1);
  w.seatLow(inSeatNumber);
  w.typed1(inName);
  w.string2(inMessage);
  w.uint8(inChatType);
  if (w.more()) w.int32(inCharacterNo);
  // The low part of the seat came near the start. This high part sits after inCharacterNo, so the
  // seat is complete only once both have been read.
  if (w.more()) w.seatHigh(inSeatNumber);
  if (w.more()) w.int32(inTargetCharacterNo);
  if (w.more()) w.int32(inUseLanguageType);
}

void ChatGroupLeaveResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.boolean(isDissolved);
}

void ChatGroupAnswer::Fields(Wire& w) {
  w.int32(result);
  info.Fields(w);
}

void ChatGroupList::Fields(Wire& w) {
  w.int32(result);
  // The result does not cut the message short: the list follows even after a failure and must then
  // still be present, if only with no entries.
  for (auto& group : w.list32(chatGroupInfo)) group.Fields(w);
}

void ChatGroupMemberListResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(groupNo);
  for (auto& member : w.list32(memberInfo)) {
    w.int16(member.dataVersion);
    w.int32(member.characterNo);
    w.typed2(member.characterName);
    w.int32(member.level, member.feature_id, member.channel_no);
    w.boolean(member.is_owner);
    // The place of the login date depends on the version. Version 2 has it inside the entry;
    // version 1 has it after the whole list. For members A of version 1 and B of version 2 the
    // order is A, B, date of B, date of A.
    if (member.dataVersion == 2 && w.more()) w.int64(member.last_login_date);
  }
  // One check covers the whole block, which holds one date per version 1 member in list order.
  // Members of other versions are passed over, so those other than 1 and 2 keep their default
  // date.
  if (!w.more()) return;
  for (auto& member : memberInfo) {
    if (member.dataVersion == 1) w.int64(member.last_login_date);
  }
}
