#include "localworld/Guilds.h"

#include "api/CommonApi.h"
#include "localworld/GameServer.h"
#include "localworld/Neighbours.h"
#include "localworld/Progress.h"

namespace localworld {
namespace {

constexpr int32_t ownGuildNo = 600, foundingPrice = 100, namePrice = 300;

/// Guilds of the neighbours.
struct Guild {
  int32_t number;
  const char *name, *invitation;
  int32_t emblem, level;
  GuildAuthType joining;
  GuildPolicy policy;
};
constexpr Guild guilds[] = {
    {501, "Lamps of the Fens", "We light the way for everybody.", 25, 1, GuildAuthType_Anyone,
     GuildPolicy_BeginnersWelcome},
    {502, "夜更かしの会", "Up late? So are we.", 52, 10, GuildAuthType_NeedToApply, GuildPolicy_FreeAndEasy},
    {503, "The Quiet Archive", "Shh.", 10, 40, GuildAuthType_NoOne, GuildPolicy_SilenceOk},
};
const Guild* FindGuild(int32_t number) {
  auto found = std::ranges::find(guilds, number, &Guild::number);
  return found == std::end(guilds) ? nullptr : found;
}

GuildMemberInfo AsMember(const Neighbour& who) {
  return {.charactor_no = who.number,
          .name = who.name,
          .lv = who.level,
          .login_active = who.there(),
          .login_date = who.lastSeen(),
          .join_date = Now(),
          .rank = who.rank};
}

GuildInfoGetRespons Describe(const Guild& guild) {
  GuildInfoGetRespons answer;
  answer.info = {.enable = true,
                 .guild_no = guild.number,
                 .name = guild.name,
                 .message = guild.invitation,
                 .icon_id = guild.emblem,
                 .auth_type = guild.joining,
                 .policy = guild.policy,
                 .recruit_lv_min = static_cast<int16_t>(guild.level),
                 .recruit_message = guild.invitation};
  for (auto& who : Neighbours()) {
    if (who.guild == guild.number) answer.member_infoS.push_back(AsMember(who));
  }
  if (!answer.member_infoS.empty()) answer.info.leader_no = answer.member_infoS[0].charactor_no;
  return answer;
}

/// The player's own character, as a member.
GuildMemberInfo Self(Account& account) {
  GuildMemberInfo self{.login_active = true, .login_date = Now(), .join_date = Now()};
  auto* playing = account.Find(account.playing);
  if (!playing) return self;
  auto& character = playing->info;
  self.charactor_no = character.inCharaNo, self.name = character.inCharaName, self.lv = character.inLv;
  self.rank = account.fame.rank.rank;
  return self;
}

void Join(Account& account, int32_t number) {
  account.guild = {.guild = Describe(*FindGuild(number))};
  account.guild.guild.member_infoS.push_back(Self(account));
  account.guild.posts.infoS.push_back({1, 9001, "Brannoch", "Welcome! The kettle is on.", Now()});
  account.guild.Tell(GuildEventLogType::JoinMember, Self(account).name);
}

ServerApiResult Found(Account& account, const GuildCreateRequest& wish) {
  bool taken = std::ranges::count(guilds, wish.name, [](auto& guild) { return std::string(guild.name); });
  if (taken) return GAMEAPIRESULT_ALREADY_EXIST_SAME_NAME_GUILD;
  if (!account.web.Pay(foundingPrice)) return GAMEAPIRESULT_FAIL;
  GuildMemberInfo self = Self(account);
  account.guild = {};
  account.guild.guild.info = {.enable = true,
                              .guild_no = ownGuildNo,
                              .name = wish.name,
                              .leader_no = self.charactor_no,
                              .icon_id = wish.icon_id,
                              .auth_type = GuildAuthType_NeedToApply,
                              .policy = GuildPolicy_FreeAndEasy,
                              .recruit_lv_min = 1};
  account.guild.guild.member_infoS = {self};
  for (int32_t number : {9006, 9007}) {
    auto* who = FindNeighbour(number);
    account.guild.applicants.infoS.push_back({who->number, who->name, who->level, who->rank});
  }
  account.guild.Tell(GuildEventLogType::CreateGuild, self.name);
  return GAMEAPIRESULT_OK;
}

ServerApiResult Remove(Account& account, int32_t character) {
  GuildLife& life = account.guild;
  auto* member = life.Member(character);
  if (!member) return GAMEAPIRESULT_FAIL;
  if (character == Self(account).charactor_no) return account.guild = {}, GAMEAPIRESULT_OK;
  life.Tell(GuildEventLogType::LeaveMember, member->name);
  std::erase_if(life.guild.member_infoS, [=](auto& old) { return old.charactor_no == character; });
  return GAMEAPIRESULT_OK;
}

ServerApiResult AnswerApplicant(GuildLife& life, int32_t character, bool joins) {
  auto removed = std::erase_if(life.applicants.infoS, [=](auto& who) { return who.charactor_no == character; });
  if (!removed) return GAMEAPIRESULT_FAIL;
  if (joins) {
    life.guild.member_infoS.push_back(AsMember(*FindNeighbour(character)));
    life.Tell(GuildEventLogType::JoinMember, life.guild.member_infoS.back().name);
  }
  return GAMEAPIRESULT_OK;
}

void Change(GuildInfo& info, const GuildInfoSetRequest& wish) {
  if (wish.set_message) info.message = wish.message;
  if (wish.set_recruit_message) info.recruit_message = wish.recruit_message;
  if (!wish.icon_id) return;  // only the notice
  info.icon_id = wish.icon_id, info.recruit_lv_min = wish.recruit_lv_min;
  info.auth_type = wish.auth_type, info.policy = wish.policy;
}

GuildRecruitListRespons Search(const GuildRecruitListRequestOrder& wish) {
  GuildRecruitListRespons answer;
  for (auto& guild : guilds) {
    const std::string name = guild.name, number = std::to_string(guild.number);
    if (wish.auth_type && guild.joining != wish.auth_type) continue;
    if (wish.policy && guild.policy != wish.policy) continue;
    if (name.find(wish.id_or_name) == std::string::npos && number != wish.id_or_name) continue;
    auto members = static_cast<int32_t>(std::ranges::count(Neighbours(), guild.number, &Neighbour::guild));
    answer.infoS.push_back({.guild_no = guild.number,
                            .name = name,
                            .recruit_message = guild.invitation,
                            .num_members = members,
                            .icon_id = guild.emblem,
                            .policy = guild.policy,
                            .auth_type = guild.joining,
                            .lv_min = guild.level});
  }
  return answer;
}

void AnswerMemberRequests(GameServer& server) {
  server.OnAccount<GuildApplicationListRequest>(
      [](Client& client, Account& account, auto&) { client.Send(account.guild.applicants); });
  server.OnAccount<GuildMemberAddRequest>([](Client& client, Account& account, const GuildMemberAddRequest& request) {
    client.Send(GuildMemberAddRespons{AnswerApplicant(account.guild, request.charactor_no, true)});
  });
  server.OnAccount<GuildApplicationRefuseRequest>(
      [](Client& client, Account& account, const GuildApplicationRefuseRequest& request) {
        client.Send(GuildApplicationRefuseRespons{AnswerApplicant(account.guild, request.charactor_no, false)});
      });
  server.OnAccount<GuildMemberRemoveRequest>(
      [](Client& client, Account& account, const GuildMemberRemoveRequest& request) {
        client.Send(GuildMemberRemoveRespons{Remove(account, request.charactor_no)});
      });
  server.OnAccount<GuildSetSubLeaderRequest>(
      [](Client& client, Account& account, const GuildSetSubLeaderRequest& request) {
        auto* member = account.guild.Member(request.char_no);
        if (member) member->sub_leader_flg = request.flg;
        if (member && request.flg) account.guild.Tell(GuildEventLogType::SetSubLeader, member->name);
        client.Send(GuildSetSubLeaderResponse{member ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL});
      });
  server.OnAccount<GuildTransferLeadershipRequest>(
      [](Client& client, Account& account, const GuildTransferLeadershipRequest& request) {
        GuildLife& life = account.guild;
        auto* member = life.Member(request.character_no);
        if (member) life.guild.info.leader_no = request.character_no;
        if (member) life.Tell(GuildEventLogType::ChangeLeader, Self(account).name, member->name);
        client.Send(GuildTransferLeadershipResponse{member ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL});
      });
}

void AnswerBoardRequests(GameServer& server) {
  server.OnAccount<GuildMessageListRequest>(
      [](Client& client, Account& account, const GuildMessageListRequest& request) {
        auto& posts = account.guild.posts.infoS;
        size_t from = std::min(static_cast<size_t>(request.limit_start), posts.size());
        size_t to = std::min(from + static_cast<size_t>(request.row_count), posts.size());
        client.Send(GuildMessageListResponse{{posts.begin() + from, posts.begin() + to}, to < posts.size()});
      });
  server.OnAccount<GuildMessagePostRequest>(
      [](Client& client, Account& account, const GuildMessagePostRequest& request) {
        auto& posts = account.guild.posts.infoS;
        auto number = static_cast<int16_t>(posts.empty() ? 1 : posts[0].message_no + 1);
        GuildMemberInfo self = Self(account);
        posts.insert(posts.begin(), {number, self.charactor_no, self.name, request.message, Now()});
        client.Send(GuildMessagePostResponse{GAMEAPIRESULT_OK});
      });
  server.OnAccount<GuildEventLogGetRequest>(
      [](Client& client, Account& account, const GuildEventLogGetRequest& request) {
        GuildEventLogGetResponse answer{GAMEAPIRESULT_OK, request.guild_no, request.page, {}};
        if (request.page == 0) answer.event_log_list = account.guild.log.event_log_list;
        client.Send(std::move(answer));
      });
}

}  // namespace

std::string GuildName(const Neighbour& neighbour) {
  auto* guild = FindGuild(neighbour.guild);
  return guild ? guild->name : "";
}

void GuildLife::Fields(Wire& w) {
  w.record(guild), w.record(posts), w.record(log), w.record(applicants);
  w.int32(askedGuild);
}
void GuildLife::Tell(GuildEventLogType event, std::string who, std::string whom) {
  log.event_log_list.insert(log.event_log_list.begin(), {event, std::move(who), std::move(whom), Now()});
}
GuildMemberInfo* GuildLife::Member(int32_t character) {
  auto found = std::ranges::find(guild.member_infoS, character, &GuildMemberInfo::charactor_no);
  return found == guild.member_infoS.end() ? nullptr : &*found;
}

void AnswerGuildRequests(GameServer& server) {
  server.OnAccount<GuildInfoGetRequest>([](Client& client, Account& account, const GuildInfoGetRequest& request) {
    GuildMemberInfo self = Self(account);  // may have grown since
    if (auto* member = account.guild.Member(self.charactor_no)) member->lv = self.lv, member->rank = self.rank;
    const GuildInfoGetRespons& own = account.guild.guild;
    auto* other = request.guild_no == own.info.guild_no ? nullptr : FindGuild(request.guild_no);
    GuildInfoGetRespons answer = other ? Describe(*other) : own;
    for (auto& member : answer.member_infoS) {
      if (member.charactor_no == answer.info.leader_no) member.sub_leader_flg = 2;
    }
    client.Send(std::move(answer));
  });
  server.OnAccount<GuildCreateRequest>([](Client& client, Account& account, const GuildCreateRequest& request) {
    auto result = Found(account, request);
    client.Send(GuildCreateRespons{result});
    if (result == GAMEAPIRESULT_OK) Count(client, AchieveType::JoinedGuild);
  });
  server.OnAccount<GuildDeleteRequest>([](Client& client, Account& account, auto&) {
    account.guild = {};
    account.guild.guild.last_dissolve_guild_date = Now();
    client.Send(GuildDeleteRespons{GAMEAPIRESULT_OK});
  });
  server.OnAccount<GuildInfoSetRequest>([](Client& client, Account& account, const GuildInfoSetRequest& request) {
    Change(account.guild.guild.info, request);
    client.Send(GuildInfoSetRespons{GAMEAPIRESULT_OK});
  });
  server.OnAccount<GuildNameChangeRequestPacket>(
      [](Client& client, Account& account, const GuildNameChangeRequestPacket& request) {
        bool isPaid = account.web.Pay(namePrice);
        if (isPaid) account.guild.guild.info.name = request.name;
        client.Send(GuildNameChangeResponsePacket{isPaid ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL});
      });
  server.On<GuildRecruitListRequestOrder>(
      [](Client& client, const GuildRecruitListRequestOrder& request) { client.Send(Search(request)); });
  server.OnAccount<GuildDirectJoinRequest>([](Client& client, Account& account, const GuildDirectJoinRequest& request) {
    auto* guild = FindGuild(request.guild_no);
    bool joins = guild && guild->joining == GuildAuthType_Anyone;
    if (joins) Join(account, request.guild_no), Count(client, AchieveType::JoinedGuild);
    client.Send(GuildDirectJoinResponse{joins ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL});
  });
  server.OnAccount<GuildApplicationGetRequest>([](Client& client, Account& account, auto&) {
    int32_t asked = account.guild.askedGuild;
    client.Send(GuildApplicationGetRespons{asked != 0, asked, {}});
  });
  server.OnAccount<GuildApplicationSetRequest>(
      [](Client& client, Account& account, const GuildApplicationSetRequest& request) {
        account.guild.askedGuild = request.enable ? request.guild_no : 0;
        client.Send(GuildApplicationSetRespons{GAMEAPIRESULT_OK});
      });
  AnswerMemberRequests(server);
  AnswerBoardRequests(server);
}

}  // namespace localworld
