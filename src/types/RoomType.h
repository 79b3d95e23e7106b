#pragma once

enum class RoomType : int32_t { None, PvPvEBattleRoyal, Arena, ScoreAttackArena };

struct PvController {
  enum class PvState : int32_t { Non, Create, Waiting, Stundby, Playing, Finish, Result, Exit };
};
