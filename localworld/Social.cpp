#include "localworld/Social.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/GameServer.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/Chat.h"
#include "net/messages/Friend.h"
#include "net/messages/Party.h"
#include "net/messages/Profile.h"

namespace localworld {
namespace {

constexpr int partySize = 3, searchSeconds = 600;

/// Somebody who lives in this world. Those who are there answer at once, and say yes.
struct Neighbour {
  int32_t number;
  const char* name;
  int32_t level, job, rank, hoursAway;
  const char* profile;
  bool there() const { return hoursAway == 0; }
};
constexpr Neighbour neighbours[] = {
    {9001, "Brannoch", 62, 1, 5, 0, "I hold the gate. Bring soup."},
    {9002, "ひなた", 58, 2, 4, 0, "夜ふかし中。いつでもどうぞ。"},
    {9003, "Ysolde of the Fens", 55, 3, 4, 3, "Back when the tide is."},
    {9004, "Владислава", 49, 1, 3, 26, "Ищу команду на выходные."},
    {9005, "도윤", 41, 2, 2, 98, "느리지만 꾸준히."},
    {9006, "Tam", 17, 1, 1, 0, "New here. Where do the lamps come from?"},
    {9007, "Mirela", 33, 3, 2, 0, "Will trade ore for company."},
    {9008, "Old Quill", 60, 2, 3, 700, "I write things down."},
};

const Neighbour* Find(int32_t number) {
  auto found = std::ranges::find(neighbours, number, &Neighbour::number);
  return found == std::end(neighbours) ? nullptr : found;
}
DateTime LastSeen(const Neighbour& who) {
  auto now = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch());
  return DateTime(now + serverTimeZone - std::chrono::hours(who.hoursAway));
}

template <class T>
ServerApiResult Remove(std::vector<T>& list, const T& value) {
  return std::erase(list, value) ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL;
}
void Add(std::vector<int32_t>& list, int32_t number) {
  if (!std::ranges::count(list, number)) list.push_back(number);
}

/// Each of these as `describe` puts it.
template <class Info>
std::vector<Info> Describe(const std::vector<int32_t>& numbers, Info (*describe)(const Neighbour&)) {
  std::vector<Info> all;
  for (int32_t number : numbers) {
    if (auto* who = Find(number)) all.push_back(describe(*who));
  }
  return all;
}
FriendInfo AsFriend(const Neighbour& who) {
  return {.inCharaNo = who.number,
          .inCharaName = who.name,
          .inLevel = static_cast<int16_t>(who.level),
          .inJobNo = who.job,
          .inLogined = who.there(),
          .login_channel = 1,
          .login_date = LastSeen(who),
          .message = who.profile,
          .rank = who.rank};
}
FriendInviteInfo AsInvite(const Neighbour& who) { return {who.number, who.number, who.name, who.rank, LastSeen(who)}; }
BlackListElement AsBlocked(const Neighbour& who) {
  return {who.number, who.name, who.job, who.level, who.rank, LastSeen(who)};
}

void AnswerFriendRequests(GameServer& server) {
  server.On<FriendInfoRequestPacket>([](Client& client, auto&) {
    client.Send(FriendInfoResponsePacket{Describe(client.account->social.friends, AsFriend)});
  });
  server.On<FrinedAskRequest>([](Client& client, const FrinedAskRequest& request) {
    Social& own = client.account->social;
    auto* who = Find(request.target_chara_no);
    if (!who) return client.Send(FriendAskRespons{GAMEAPIRESULT_FAIL, false, request.target_chara_no});
    Add(who->there() ? own.friends : own.sent, who->number);
    client.Send(FriendAskRespons{GAMEAPIRESULT_OK, who->there(), who->number});
  });
  server.On<FrinedAnswerRequest>([](Client& client, const FrinedAnswerRequest& request) {
    Social& own = client.account->social;
    auto result = Remove(own.received, request.target_chara_no);
    if (result == GAMEAPIRESULT_OK && request.yes) Add(own.friends, request.target_chara_no);
    client.Send(FriendAnswerRespons{result});
  });
  server.On<FrinedDelRequest>([](Client& client, const FrinedDelRequest& request) {
    client.Send(FriendDelRespons{Remove(client.account->social.friends, request.target_chara_no)});
  });
  server.On<FriendGetSentInvitesRequestPacket>([](Client& client, auto&) {
    client.Send(FriendGetSentInvitesResponsePacket{Describe(client.account->social.sent, AsInvite)});
  });
  server.On<FriendGetReceivedInvitesRequestPacket>([](Client& client, auto&) {
    client.Send(FriendGetReceivedInvitesResponsePacket{{Describe(client.account->social.received, AsInvite)}});
  });
  server.On<FriendGetRecentlyPlayedWithRequestPacket>([](Client& client, auto&) {
    client.Send(FriendGetRecentlyPlayedWithResponsePacket{{Describe({9006, 9008, 9001, 9005}, AsInvite)}});
  });
  server.On<FriendCancelSentInviteRequestPacket>(
      [](Client& client, const FriendCancelSentInviteRequestPacket& request) {
        auto result = Remove(client.account->social.sent, static_cast<int32_t>(request.invite_no));
        client.Send(FriendCancelSentInviteResponsePacket{result});
      });

  server.On<BlackListGetRequest>([](Client& client, auto&) {
    client.Send(BlackListGetResponsePacket{Describe(client.account->social.blocked, AsBlocked)});
  });
  server.On<BlackListChangeRequest>([](Client& client, const BlackListChangeRequest& request) {
    auto& blocked = client.account->social.blocked;
    if (request.enable && Find(request.target_character_no)) Add(blocked, request.target_character_no);
    if (!request.enable) std::erase(blocked, request.target_character_no);
    client.Send(BlackListChangeResponsePacket{GAMEAPIRESULT_OK});
  });
  server.On<BlackReportRequest>(
      [](Client& client, auto&) { client.Send(BlackReportResponsePacket{GAMEAPIRESULT_OK}); });
}

// --- profiles and titles

GetCharacterProfileRespons Profile(Client& client, int32_t number) {
  if (auto* who = Find(number)) {
    return {GAMEAPIRESULT_OK,
            {.character_no = who->number,
             .character_name = who->name,
             .level = who->level,
             .job_no = who->job,
             .message = who->profile,
             .is_login = who->there(),
             .chanel_no = 1,
             .login_date = LastSeen(*who),
             .pvpve_rank_info = {.rank = who->rank, .sub_rank = 1},
             .titleIdAdjective = 101 + who->number % 6,
             .titleIdNoun = 201 + who->number % 5}};
  }
  auto& own = client.account->characters;
  auto found = std::ranges::find(own, number, [](auto& character) { return character.info.inCharaNo; });
  if (found == own.end()) return {GAMEAPIRESULT_FAIL, {}};
  const Social& social = client.account->social;
  return {GAMEAPIRESULT_OK,
          {.character_no = number,
           .character_name = found->info.inCharaName,
           .level = found->info.inLv,
           .job_no = found->info.inJobNo,
           .message = social.profile,
           .is_login = true,
           .chanel_no = 1,
           .titleIdAdjective = social.adjective,
           .titleIdNoun = social.noun}};
}

void AnswerProfileRequests(GameServer& server) {
  server.On<GetCharacterProfileRequest>([](Client& client, const GetCharacterProfileRequest& request) {
    client.Send(Profile(client, request.character_no));
  });
  server.On<SetCharacterProfileRequest>([](Client& client, const SetCharacterProfileRequest& request) {
    client.account->social.profile = request.message;
    client.Send(SetCharacterProfileRespons{GAMEAPIRESULT_OK});
  });
  server.On<PvPvEBattleRoyalRankingRequestPacket>([](Client& client,
                                                     const PvPvEBattleRoyalRankingRequestPacket& asked) {
    PvPvEBattleRoyalRankingResponsePacket answer{GAMEAPIRESULT_OK, asked.season_no, {}};
    for (auto& who : neighbours) {
      answer.rankinfo.push_back({who.number, who.name, 0, who.rank * 1000 + who.level * 7, who.level, "Lamplighters"});
    }
    std::ranges::sort(answer.rankinfo, std::greater(), &PvPvEBattleRoyalRankingPlayerInfo::rp);
    for (int32_t place = 0; auto& info : answer.rankinfo) info.ranking = ++place;
    client.Send(std::move(answer));
  });
  server.On<CharacterTitleGetRequestPacket>([](Client& client, auto&) {
    CharacterTitleGetResponsePacket answer;
    for (auto* title : gr().characterTitleData.values()) {
      bool seen = std::ranges::count(client.account->social.seenTitles, title->titleId) > 0;
      answer.titles.push_back({title->titleId, seen});
    }
    client.Send(std::move(answer));
  });
  server.On<CharacterTitleCheckNewRequestPacket>([](Client& client, const CharacterTitleCheckNewRequestPacket& title) {
    Add(client.account->social.seenTitles, title.titleId);
    client.Send(CharacterTitleCheckNewResponsePacket{GAMEAPIRESULT_OK});
  });
  server.On<CharacterTitleSetRequestPacket>([](Client& client, const CharacterTitleSetRequestPacket& title) {
    client.account->social.adjective = title.titleIdAdjective;
    client.account->social.noun = title.titleIdNoun;
    client.Send(CharacterTitleSetResponsePacket{GAMEAPIRESULT_OK});
  });
}

// --- the party

PartyInfoResponse Party(const Client& client) {
  const Social& social = client.account->social;
  PartyInfoResponse party;
  if (!social.isInParty) return party;
  party.party_id = 1;
  if (!client.account->characters.empty()) {
    auto& own = client.account->characters[0].info;
    party.leaderInfo = {.playerNo = own.inCharaNo,
                        .name = own.inCharaName,
                        .jobNo = own.inJobNo,
                        .lv = own.inLv,
                        .hpRate = 1,
                        .mpRate = 1,
                        .logined = true,
                        .login_channel = 1};
    party.memberInfoS.push_back(party.leaderInfo);
  }
  for (int32_t number : social.party) {
    const Neighbour& who = *Find(number);
    party.memberInfoS.push_back({.playerNo = number,
                                 .name = who.name,
                                 .jobNo = who.job,
                                 .lv = who.level,
                                 .hpRate = 1,
                                 .mpRate = 1,
                                 .logined = who.there(),
                                 .login_channel = 1,
                                 .rank = who.rank});
  }
  return party;
}

void AnswerPartyRequests(GameServer& server) {
  server.On<PartyInfoRequest>([](Client& client, auto&) { client.Send(Party(client)); });
  server.On<PartyOrganizeRequest>([](Client& client, auto&) {
    client.account->social.isInParty = true;
    client.Send(PartyOrganizeResponse{PartyOrganizeResponse::RES_PARTY_ORGANIZE_OK});
    client.Send(Party(client));
  });
  server.On<PartyLeaveRequest>([](Client& client, auto&) {
    Social& own = client.account->social;
    own.isInParty = false, own.searchNo = 0, own.party.clear();
    client.Send(Party(client));
  });
  server.On<PartyExpelRequest>([](Client& client, const PartyExpelRequest& request) {
    std::erase(client.account->social.party, request.playerNo);
    client.Send(Party(client));
  });
  server.On<PartyInviteAskRequest>([](Client& client, const PartyInviteAskRequest& request) {
    Social& own = client.account->social;
    auto* who = Find(request.target_chara_no);
    bool joins = who && who->there() && own.party.size() + 1 < partySize;
    if (joins) own.isInParty = true, Add(own.party, who->number);
    client.Send(PartyInviteAskRespons{who ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, joins, request.target_chara_no});
    client.Send(Party(client));
  });
  server.On<PartyInviteAnswerRequest>([](Client& client, const PartyInviteAnswerRequest& request) {
    Social& own = client.account->social;
    if (request.yes && Find(request.target_chara_no)) own.isInParty = true, Add(own.party, request.target_chara_no);
    client.Send(PartyInviteAnswerRespons{GAMEAPIRESULT_OK});
    client.Send(Party(client));
  });
  server.On<PartyCreateSearchNoRequestPacket>([](Client& client, auto&) {
    client.account->social.searchNo = Random::Range(100000, 1000000);
    client.Send(PartyCreateSearchNoResponsePacket{GAMEAPIRESULT_OK, client.account->social.searchNo, searchSeconds});
  });
  server.On<PartyGetSearchNoRequestPacket>([](Client& client, auto&) {
    int32_t number = client.account->social.searchNo;
    client.Send(PartyGetSearchNoResponsePacket{
        {number ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, number, number ? searchSeconds : 0}});
  });
  server.On<PartyDisableSearchNoRequestPacket>([](Client& client, auto&) {
    client.account->social.searchNo = 0;
    client.Send(PartyDisableSearchNoResponsePacket{GAMEAPIRESULT_OK});
  });
  server.On<PartyJoinBySearchNoRequestPacket>(
      [](Client& client, auto&) { client.Send(PartyJoinBySearchNoResponsePacket{GAMEAPIRESULT_FAIL}); });
}

}  // namespace

void Social::Fields(Wire& w) {
  for (auto* numbers : {&friends, &sent, &received, &blocked, &party, &seenTitles}) {
    for (int32_t& number : w.list32(*numbers)) w.int32(number);
  }
  w.boolean(isInParty);
  w.int32(searchNo, adjective, noun);
  w.string2(profile);
}

void AnswerSocialRequests(GameServer& server) {
  AnswerFriendRequests(server);
  AnswerProfileRequests(server);
  AnswerPartyRequests(server);
  // Everybody near hears what is said, the speaker too.
  server.On<ChatRequestPacket>([](Client& client, const ChatRequestPacket& line) {
    auto& characters = client.account->characters;
    ChatResponsePacket said{
        .inMessage = line.outMessage, .inChatType = line.outChatType, .inTargetCharacterNo = line.outTargetCharacterNo};
    if (!characters.empty()) {
      said.inName = characters[0].info.inCharaName, said.inCharacterNo = characters[0].info.inCharaNo;
    }
    for (auto& other : client.server.clients) other->Send(said);
  });
}

}  // namespace localworld
