/*
 * Lays out the bodies of the friend, invitation and block-list packets and enters their types in
 * the registry. The same Fields calls serve both reading and writing, so their order and widths
 * are the protocol itself. Lists begin with counted rows; further parts follow over the same
 * entries, often behind w.more(), and carry no count of their own.
 */
#include "net/messages/Friend.h"

#include "net/Packets.h"

void RegisterFriendMessages(PacketRegistry& registry) {
  registry.Requests<FrinedAskRequest, FrinedAnswerRequest, FrinedDelRequest, FriendInfoRequestPacket,
                    FriendGetSentInvitesRequestPacket, FriendGetReceivedInvitesRequestPacket,
                    FriendGetRecentlyPlayedWithRequestPacket, FriendCancelSentInviteRequestPacket, BlackListGetRequest,
                    BlackListChangeRequest, BlackReportRequest>();
  registry
      .Responses<FriendAskRespons, FriendAnswerRespons, FriendPromptRespons, FriendDelRespons, FriendInfoResponsePacket,
                 FriendGetSentInvitesResponsePacket, FriendGetReceivedInvitesResponsePacket,
                 FriendGetRecentlyPlayedWithResponsePacket, FriendCancelSentInviteResponsePacket,
                 BlackListGetResponsePacket, BlackListChangeResponsePacket, BlackReportResponsePacket>();
}

void FriendInviteInfo::Fields(Wire& w) {
  w.int64(invite_no);
  w.int32(character_no);
  w.typed1(character_name);
  w.int32(rank);
  w.date(login_date);
}

void FrinedAskRequest::Fields(Wire& w) {
  w.int32(target_chara_no);
  w.typed1(message);
}

void FrinedAnswerRequest::Fields(Wire& w) {
  w.int32(target_chara_no);
  w.boolean(yes);
}

void FrinedDelRequest::Fields(Wire& w) { w.int32(target_chara_no); }

void FriendInfoRequestPacket::Fields(Wire& w) { w.boolean(request_login); }

void FriendCancelSentInviteRequestPacket::Fields(Wire& w) { w.int64(invite_no); }

void BlackListChangeRequest::Fields(Wire& w) {
  w.int32(target_character_no);
  w.boolean(enable);
}

void BlackReportRequest::Fields(Wire& w) {
  w.int32(target_character_no);
  w.typed2(comment, chat_text);
  w.int32(type);
}

// userResult is a bool in the struct but takes a full int32 here; w.boolean would shift
// charactor_no.
void FriendAskRespons::Fields(Wire& w) { w.int32(result, userResult, charactor_no); }

void FriendPromptRespons::Fields(Wire& w) {
  w.int32(charactor_no);
  w.typed1(charactor_name, message);
}

void FriendInfoResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list8(infoS)) {
    w.int32(info.inCharaNo);
    w.typed1(info.inCharaName);
    w.int16(info.inLevel);
    w.uint8(info.inJobNo, info.inFriendly, info.rank);
  }
  // Runs one column over the friends already listed. w.more() is asked before the column starts,
  // so a body that ends early leaves the remaining fields as they were.
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(infoS, read);
  };
  // w.more() must come first: the presence flag may be looked at only when there is still data.
  if (w.more() && w.present(true)) {
    for (auto& info : infoS) w.boolean(info.inLogined);
    each([&](auto& info) { w.uint8(info.login_channel); });
    each([&](auto& info) { w.seconds(info.login_date); });
  }
  each([&](auto& info) { w.uint8(info.autohunt_flag); });
  each([&](auto& info) { w.typed2(info.message), w.string2(info.cdn_dir); });
  each([&](auto& info) {
    // On reading, this replaces the one-byte inJobNo from the rows: job 300 does not fit there but
    // fits these four bytes.
    if (w.more()) w.int32(info.inJobNo);
  });
}

void FriendGetSentInvitesResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list16(infos)) w.record(info);
}

void BlackListGetResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) {
    w.int32(info.charactor_no);
    w.typed1(info.name);
  }
  // Level and job alternate entry by entry here, unlike the single-value columns of
  // FriendInfoResponsePacket.
  if (w.more()) {
    for (auto& info : infoS) {
      w.int16(info.level);
      w.uint8(info.job_no);
    }
  }
  if (w.more()) {
    for (auto& info : infoS) {
      w.int32(info.rank);
      w.dateOrNone(info.resister_time);
    }
  }
}
