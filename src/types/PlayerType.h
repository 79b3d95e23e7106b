#pragma once

/// What kind of character stands on the field.
enum class PlayerType : int32_t { Empty, Pc, Opc, Npc, Mob };  // Pc is the local player, Opc another one
