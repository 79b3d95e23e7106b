#pragma once
#include "net/messages/Guild.h"
#include "net/messages/GuildBoard.h"

namespace localworld {

/// The guild that an account belongs to, and what goes on in it.
struct GuildLife {
  GuildInfoGetRespons guild;
  GuildMessageListResponse posts;  ///< the newest first, like the log
  GuildEventLogGetResponse log;
  GuildApplicationListRespons applicants;
  int32_t askedGuild = 0;  ///< where the player waits for an answer
  void Fields(Wire& w);

  void Tell(GuildEventLogType event, std::string who, std::string whom = {});
  /// Null when nobody has the number.
  GuildMemberInfo* Member(int32_t character);
};

}  // namespace localworld
