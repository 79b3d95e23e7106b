#pragma once

/// How the players of a room fight together; the last two are for searches.
enum class PvRuleTeamType : int32_t { FREE, PARTY, GUILD, SEACH_ALL = 254, SEACH_INVALID };
