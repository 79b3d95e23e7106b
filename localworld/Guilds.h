#pragma once
#include "net/messages/Guild.h"
#include "net/messages/GuildBoard.h"

namespace localworld {

class Accounts;
class GameServer;

/// A guild, and what goes on in it.
struct GuildLife {
  GuildInfoGetRespons guild;
  GuildMessageListResponse posts;  ///< the newest first, like the log
  GuildEventLogGetResponse log;
  GuildApplicationListRespons applicants;
  void Fields(Wire& w);

  void Tell(GuildEventLogType event, std::string who, std::string whom = {});
  /// Null when nobody has the number.
  GuildMemberInfo* Member(int32_t character);
  /// The leader, or a deputy.
  bool Leads(int32_t character);
};

/// Those of the neighbours are there from the start.
std::vector<GuildLife> NeighboursGuilds();
/// One that was an account's alone becomes one of the world's, with a number and a name of its own.
void Adopt(std::vector<GuildLife>& guilds, GuildLife own);

void LeaveGuild(GameServer& server, int32_t character);

}  // namespace localworld
