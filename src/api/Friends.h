#pragma once
#include "api/Exchange.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Chat.h"
#include "net/messages/Friend.h"
#include "net/messages/Profile.h"

/// Chat, friends, blocked players and profiles.
namespace CommonApi {

/// Says a line; the chat's own limits are the caller's to keep.
void ChatSay(ChatType type, std::string text, int32_t targetCharacterNo = 0);
/// Into the language that the player chose for it. Null when it takes longer than `timeout` seconds.
ExchangeHandle<TranslateUpResponsePacket> Translation(std::string text, double timeout);

/// Lasts until the other player has answered.
inline auto AskApplicationFriend(int32_t charactor_no, std::string message) {
  return Exchange<FriendAskRespons>(
      FrinedAskRequest{charactor_no, std::move(message)},
      [=](auto& answer) { return answer.charactor_no == charactor_no; }, INFINITY);
}
inline auto AnswerApplicationFriend(int32_t charactor_no, bool answer) {
  return Exchange<FriendAnswerRespons>(FrinedAnswerRequest{charactor_no, answer});
}
inline auto DelFriend(int32_t charactor_no) { return Exchange<FriendDelRespons>(FrinedDelRequest{charactor_no}); }
inline auto ListingFriend(bool request_login) {
  return Exchange<FriendInfoResponsePacket>(FriendInfoRequestPacket{request_login});
}
inline auto FriendSentInviteList() {
  return Exchange<FriendGetSentInvitesResponsePacket>(FriendGetSentInvitesRequestPacket());
}
inline auto FriendReceivedInvitesList() {
  return Exchange<FriendGetReceivedInvitesResponsePacket>(FriendGetReceivedInvitesRequestPacket());
}
inline auto BlackListGetStart() { return Exchange<BlackListGetResponsePacket>(BlackListGetRequest()); }
inline auto BlackListChangeStart(int32_t character_no, bool enable) {
  return Exchange<BlackListChangeResponsePacket>(BlackListChangeRequest{character_no, enable});
}

inline auto SetCharacterProfileStart(std::string message) {
  return Exchange<SetCharacterProfileRespons>(SetCharacterProfileRequest{.message = std::move(message)});
}
/// A refusal may come without the number.
inline auto GetCharacterProfileStart(int32_t character_no) {
  return Exchange<GetCharacterProfileRespons>(GetCharacterProfileRequest{character_no}, [=](auto& answer) {
    int32_t number = answer.info.character_no;
    return number == character_no || (number == 0 && answer.result != GAMEAPIRESULT_OK);
  });
}

}  // namespace CommonApi
