#include "localworld/People.h"

#include "localworld/Clock.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"

namespace localworld {

static Person AsPerson(const Neighbour& who) {
  constexpr int32_t quietGuild = 503, powerOfAll = 600, powerOfLevel = 140;
  return {.number = who.number,
          .name = who.name,
          .profile = who.profile,
          .level = who.level,
          .job = who.job,
          .rank = who.rank,
          .power = powerOfAll + powerOfLevel * who.level,
          .showsPower = who.guild != quietGuild,
          .adjective = 101 + who.number % 6,
          .noun = 201 + who.number % 5,
          .there = who.there(),
          .lastSeen = who.lastSeen()};
}

std::optional<Person> Meet(GameServer& server, int32_t number) {
  if (auto* neighbour = FindNeighbour(number)) return AsPerson(*neighbour);
  Account* account = server.accounts.FindOwner(number);
  if (!account) return {};
  const Character& who = *account->Find(number);
  const Social& social = account->social;
  bool there = server.Playing(number);
  return Person{.number = number,
                .name = who.info.inCharaName,
                .profile = social.profile,
                .level = who.info.inLv,
                .job = who.info.inJobNo,
                .rank = account->fame.rank.rank,
                .power = PowerOf(*account),
                .adjective = social.adjective,
                .noun = social.noun,
                .pose = who.standbyPose,
                .there = there,
                .lastSeen = there ? Now() : social.lastSeen};
}

void Forget(GameServer& server, int32_t number) {
  LeaveParty(server, number);
  server.accounts.Forget(number);
  LeaveGuild(server, number);
}

}  // namespace localworld
