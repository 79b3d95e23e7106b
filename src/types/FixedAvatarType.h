#pragma once

/// What takes the place of a character's own looks for a while.
enum class FixedAvatarType : int32_t { None, Pvp_Player, Pvp_Monster, Transform_Player, Transform_Monster };
