#pragma once

/// The team of a character; the server gives other numbers too.
enum class TeamType : int32_t { Empty, Pc, Mob = 255 };
