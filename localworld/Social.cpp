#include "localworld/Social.h"

#include "battleroyale/LobbyController.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "localworld/Field.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"
#include "localworld/Progress.h"
#include "net/messages/Avatar.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/Friend.h"
#include "net/messages/Party.h"
#include "net/messages/Profile.h"

namespace localworld {
namespace {

constexpr int partySize = 3, searchSeconds = 600;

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
    if (auto* who = FindNeighbour(number)) all.push_back(describe(*who));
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
          .login_date = who.lastSeen(),
          .message = who.profile,
          .rank = who.rank};
}
FriendInviteInfo AsInvite(const Neighbour& who) { return {who.number, who.number, who.name, who.rank, who.lastSeen()}; }
BlackListElement AsBlocked(const Neighbour& who) {
  return {who.number, who.name, who.job, who.level, who.rank, who.lastSeen()};
}

void AnswerFriendRequests(GameServer& server) {
  server.OnAccount<FriendInfoRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(FriendInfoResponsePacket{Describe(account.social.friends, AsFriend)});
    Reach(client, AchieveType::FriendCount, std::ssize(account.social.friends));
  });
  server.OnAccount<FrinedAskRequest>([](Client& client, Account& account, const FrinedAskRequest& request) {
    Social& own = account.social;
    auto* who = FindNeighbour(request.target_chara_no);
    if (!who) return client.Send(FriendAskRespons{GAMEAPIRESULT_FAIL, false, request.target_chara_no});
    Add(who->there() ? own.friends : own.sent, who->number);
    client.Send(FriendAskRespons{GAMEAPIRESULT_OK, who->there(), who->number});
  });
  server.OnAccount<FrinedAnswerRequest>([](Client& client, Account& account, const FrinedAnswerRequest& request) {
    Social& own = account.social;
    auto result = Remove(own.received, request.target_chara_no);
    if (result == GAMEAPIRESULT_OK && request.yes) Add(own.friends, request.target_chara_no);
    client.Send(FriendAnswerRespons{result});
  });
  server.OnAccount<FrinedDelRequest>([](Client& client, Account& account, const FrinedDelRequest& request) {
    std::erase(account.social.friends, request.target_chara_no);
    client.Send(FriendDelRespons{GAMEAPIRESULT_OK});
  });
  server.OnAccount<FriendGetSentInvitesRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(FriendGetSentInvitesResponsePacket{Describe(account.social.sent, AsInvite)});
  });
  server.OnAccount<FriendGetReceivedInvitesRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(FriendGetReceivedInvitesResponsePacket{{Describe(account.social.received, AsInvite)}});
  });
  server.On<FriendGetRecentlyPlayedWithRequestPacket>([](Client& client, auto&) {
    client.Send(FriendGetRecentlyPlayedWithResponsePacket{{Describe({9006, 9008, 9001, 9005}, AsInvite)}});
  });
  server.OnAccount<FriendCancelSentInviteRequestPacket>(
      [](Client& client, Account& account, const FriendCancelSentInviteRequestPacket& request) {
        auto result = Remove(account.social.sent, static_cast<int32_t>(request.invite_no));
        client.Send(FriendCancelSentInviteResponsePacket{result});
      });

  server.OnAccount<BlackListGetRequest>([](Client& client, Account& account, auto&) {
    client.Send(BlackListGetResponsePacket{Describe(account.social.blocked, AsBlocked)});
  });
  server.OnAccount<BlackListChangeRequest>([](Client& client, Account& account, const BlackListChangeRequest& request) {
    auto& blocked = account.social.blocked;
    if (request.enable && FindNeighbour(request.target_character_no)) Add(blocked, request.target_character_no);
    if (!request.enable) std::erase(blocked, request.target_character_no);
    client.Send(BlackListChangeResponsePacket{GAMEAPIRESULT_OK});
  });
  server.On<BlackReportRequest>(
      [](Client& client, auto&) { client.Send(BlackReportResponsePacket{GAMEAPIRESULT_OK}); });
}

// --- profiles and titles

GetCharacterProfileRespons Profile(GameServer& server, int32_t number) {
  if (auto* who = FindNeighbour(number)) {
    return {GAMEAPIRESULT_OK,
            {.character_no = who->number,
             .character_name = who->name,
             .guild_no = who->guild,
             .guild_name = GuildName(*who),
             .level = who->level,
             .job_no = who->job,
             .message = who->profile,
             .is_login = who->there(),
             .chanel_no = 1,
             .login_date = who->lastSeen(),
             .pvpve_rank_info = {.rank = who->rank, .sub_rank = 1},
             .titleIdAdjective = 101 + who->number % 6,
             .titleIdNoun = 201 + who->number % 5}};
  }
  Account* account = server.accounts.FindOwner(number);
  if (!account) return {GAMEAPIRESULT_FAIL, {.character_no = number}};
  const Character* found = account->Find(number);
  const Social& social = account->social;
  const GuildInfo& guild = account->guild.guild.info;
  bool plays = std::ranges::any_of(server.clients, [=](auto& client) { return client->character() == found; });
  return {GAMEAPIRESULT_OK,
          {.character_no = number,
           .character_name = found->info.inCharaName,
           .guild_no = guild.guild_no,
           .guild_name = guild.name,
           .level = found->info.inLv,
           .job_no = found->info.inJobNo,
           .message = social.profile,
           .create_date = found->created,
           .is_login = plays,
           .chanel_no = 1,
           .pvpve_rank_info = account->fame.rank,
           .titleIdAdjective = social.adjective,
           .titleIdNoun = social.noun}};
}

CharacterLooksInfoResponsePacket Looks(Accounts& accounts, int32_t number) {
  auto* neighbour = FindNeighbour(number);
  Account* account = accounts.FindOwner(number);
  CharacterLooksInfoResponsePacket answer;
  answer.result = neighbour || account ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL;
  answer.character_no = number;
  if (answer.result != GAMEAPIRESULT_OK) return answer;
  auto look = neighbour ? CharacterOf(*neighbour).look : account->Find(number)->look;
  static_cast<AvatarPartColors&>(answer) = look;
  answer.hair_body_colorinfo = look.hair_body_colorinfo;
  answer.sex_no = look.inSex_no, answer.face_no = look.inFace_no, answer.hair_no = look.inHair_no;
  answer.equip_top_no = look.inTops_no, answer.equip_bottom_no = look.inBottoms_no;
  answer.equip_cap_no = look.inHead_no;
  answer.equip_right_weapon_no = look.inRightweapon_no, answer.equip_left_weapon_no = look.inLeftweapon_no;
  answer.avatar_top_no = look.avatarTops_no, answer.avatar_bottom_no = look.avatarBottoms_no;
  answer.avatar_cap_no = look.avatarHead_no;
  answer.avatar_right_weapon_no = look.avatarRightweapon_no, answer.avatar_left_weapon_no = look.avatarLeftweapon_no;
  answer.avatar_accessoryA_no = look.avatarAccessoryA_no, answer.avatar_accessoryB_no = look.avatarAccessoryB_no;
  return answer;
}

void AnswerProfileRequests(GameServer& server) {
  server.OnAccount<CharacterLooksInfoRequestPacket>(
      [](Client& client, Account&, const CharacterLooksInfoRequestPacket& request) {
        client.Send(Looks(client.server.accounts, request.character_no));
      });
  server.OnAccount<GetCharacterProfileRequest>(
      [](Client& client, Account& account, const GetCharacterProfileRequest& request) {
        GetCharacterProfileRespons answer = Profile(client.server, request.character_no);
        auto& guild = account.guild.guild.info;
        if (account.guild.Member(request.character_no)) {
          answer.info.guild_no = guild.guild_no, answer.info.guild_name = guild.name;
        }
        client.Send(std::move(answer));
      });
  server.OnAccount<SetCharacterProfileRequest>(
      [](Client& client, Account& account, const SetCharacterProfileRequest& request) {
        account.social.profile = request.message;
        client.Send(SetCharacterProfileRespons{GAMEAPIRESULT_OK});
      });
  server.On<PvPvEBattleRoyalRankingRequestPacket>([](Client& client,
                                                     const PvPvEBattleRoyalRankingRequestPacket& asked) {
    PvPvEBattleRoyalRankingResponsePacket answer{GAMEAPIRESULT_OK, asked.season_no, {}};
    for (auto& who : Neighbours()) {
      answer.rankinfo.push_back({who.number, who.name, 0, who.rank * 1000 + who.level * 7, who.level, GuildName(who)});
    }
    std::ranges::sort(answer.rankinfo, std::greater(), &PvPvEBattleRoyalRankingPlayerInfo::rp);
    for (int32_t place = 0; auto& info : answer.rankinfo) info.ranking = ++place;
    client.Send(std::move(answer));
  });
  server.OnAccount<CharacterTitleGetRequestPacket>([](Client& client, Account& account, auto&) {
    CharacterTitleGetResponsePacket answer;
    for (auto* title : gr().characterTitleData.values()) {
      bool seen = std::ranges::count(account.social.seenTitles, title->titleId) > 0;
      answer.titles.push_back({title->titleId, seen});
    }
    client.Send(std::move(answer));
  });
  server.OnAccount<CharacterTitleCheckNewRequestPacket>(
      [](Client& client, Account& account, const CharacterTitleCheckNewRequestPacket& title) {
        Add(account.social.seenTitles, title.titleId);
        client.Send(CharacterTitleCheckNewResponsePacket{GAMEAPIRESULT_OK});
      });
  server.OnAccount<CharacterTitleSetRequestPacket>(
      [](Client& client, Account& account, const CharacterTitleSetRequestPacket& title) {
        account.social.adjective = title.titleIdAdjective;
        account.social.noun = title.titleIdNoun;
        client.Send(CharacterTitleSetResponsePacket{GAMEAPIRESULT_OK});
      });
}

// --- the party

/// Members go with the player into lobbies and battles. A leader waits in the first lobby.
PartyMemberInfo MemberOf(Client& client, const Neighbour& who) {
  Fields& fields = *client.server.fields;
  PartyMemberInfo member{.playerNo = who.number,
                         .name = who.name,
                         .jobNo = who.job,
                         .lv = who.level,
                         .hpRate = 1,
                         .mpRate = 1,
                         .logined = who.there(),
                         .login_channel = 1,
                         .rank = who.rank};
  auto lobbies = gr().pvPvEBattleRoyalData.FindAll(PvPvEBattleRoyalElement::Type::Normal);
  if (client.account->social.leader == who.number) member.login_field_no = lobbies.at(0)->receptionFieldNo;
  if (!client.seat) return member;
  Ground here = client.character()->ground();
  Walker* there = fields.Find(here, who.number);
  if (!there && LobbyController::IsLobby(here.field)) {
    there = &fields.Join(here, who, Fields::playerTeam, client.character()->position);
  }
  if (there) member.login_field_no = here.field, member.seatNo = there->seat;
  return member;
}

PartyInfoResponse Party(Client& client) {
  const Account& account = *client.account;
  const Social& social = account.social;
  PartyInfoResponse party;
  if (!social.isInParty) return party;
  party.party_id = 1;
  if (auto* character = client.character()) {
    auto& own = character->info;
    party.leaderInfo = {.playerNo = own.inCharaNo,
                        .name = own.inCharaName,
                        .jobNo = own.inJobNo,
                        .lv = own.inLv,
                        .hpRate = 1,
                        .mpRate = 1,
                        .logined = true,
                        .login_channel = 1,
                        .login_field_no = own.inFieldNo};
    party.memberInfoS.push_back(party.leaderInfo);
  }
  for (int32_t number : social.party) {
    party.memberInfoS.push_back(MemberOf(client, *FindNeighbour(number)));
    if (number == social.leader) party.leaderInfo = party.memberInfoS.back();
  }
  return party;
}

/// Who isn't in the party any more doesn't wait in the lobby with it.
void PartFrom(Client& client, int32_t number) {
  if (!client.seat) return;
  Ground here = client.character()->ground();
  Walker* there = LobbyController::IsLobby(here.field) ? client.server.fields->Find(here, number) : nullptr;
  if (there) client.server.fields->Dismiss(here, there->seat);
}

void JoinParty(Social& own, int32_t leader) {
  if (!FindNeighbour(leader)) return;
  own.isInParty = true;
  own.leader = leader;
  own.party = {leader};
}

void AnswerPartyRequests(GameServer& server) {
  server.OnAccount<PartyInfoRequest>([](Client& client, Account&, auto&) { client.Send(Party(client)); });
  server.OnAccount<PartyOrganizeRequest>([](Client& client, Account& account, auto&) {
    account.social.isInParty = true;
    client.Send(PartyOrganizeResponse{PartyOrganizeResponse::RES_PARTY_ORGANIZE_OK});
    client.Send(Party(client));
  });
  server.OnAccount<PartyLeaveRequest>([](Client& client, Account& account, auto&) {
    Social& own = account.social;
    for (int32_t member : own.party) PartFrom(client, member);
    own.isInParty = false, own.searchNo = own.leader = 0, own.party.clear();
    client.Send(Party(client));
  });
  server.OnAccount<PartyExpelRequest>([](Client& client, Account& account, const PartyExpelRequest& request) {
    if (std::erase(account.social.party, request.playerNo)) PartFrom(client, request.playerNo);
    client.Send(Party(client));
  });
  server.OnAccount<PartyInviteAskRequest>([](Client& client, Account& account, const PartyInviteAskRequest& request) {
    Social& own = account.social;
    auto* who = FindNeighbour(request.target_chara_no);
    bool joins = who && who->there() && own.party.size() + 1 < partySize;
    if (joins) own.isInParty = true, Add(own.party, who->number);
    client.Send(PartyInviteAskRespons{who ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, joins, request.target_chara_no});
    client.Send(Party(client));
  });
  server.OnAccount<PartyInviteAnswerRequest>(
      [](Client& client, Account& account, const PartyInviteAnswerRequest& request) {
        if (request.yes) JoinParty(account.social, request.target_chara_no);
        client.Send(PartyInviteAnswerRespons{GAMEAPIRESULT_OK});
      });
  server.OnAccount<PartyCreateSearchNoRequestPacket>([](Client& client, Account& account, auto&) {
    account.social.searchNo = Random::Range(100000, 1000000);
    client.Send(PartyCreateSearchNoResponsePacket{GAMEAPIRESULT_OK, account.social.searchNo, searchSeconds});
  });
  server.OnAccount<PartyGetSearchNoRequestPacket>([](Client& client, Account& account, auto&) {
    int32_t number = account.social.searchNo;
    client.Send(PartyGetSearchNoResponsePacket{
        {number ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, number, number ? searchSeconds : 0}});
  });
  server.OnAccount<PartyDisableSearchNoRequestPacket>([](Client& client, Account& account, auto&) {
    account.social.searchNo = 0;
    client.Send(PartyDisableSearchNoResponsePacket{GAMEAPIRESULT_OK});
  });
  server.OnAccount<PartyJoinBySearchNoRequestPacket>(
      [](Client& client, Account& account, const PartyJoinBySearchNoRequestPacket& request) {
        bool exists = request.search_no == openParty;
        if (exists) JoinParty(account.social, openPartyLeader);
        client.Send(PartyJoinBySearchNoResponsePacket{exists ? GAMEAPIRESULT_OK : GAMEAPIRESULT_PARTY_NOT_FOUND});
        client.Send(Party(client));
      });
}

}  // namespace

void Social::Fields(Wire& w) {
  for (auto* numbers : {&friends, &sent, &received, &blocked, &party, &seenTitles}) {
    for (int32_t& number : w.list32(*numbers)) w.int32(number);
  }
  w.boolean(isInParty);
  w.int32(searchNo, adjective, noun);
  w.string2(profile);
  w.int32(leader);
}

void AnswerSocialRequests(GameServer& server) {
  AnswerFriendRequests(server);
  AnswerProfileRequests(server);
  AnswerPartyRequests(server);
}

}  // namespace localworld
