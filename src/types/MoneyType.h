#pragma once

/// The currencies of a character.
enum class MoneyType : int32_t { Gold, ArenaCoin, Shard, MAX };
