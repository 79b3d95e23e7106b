#pragma once
#include "types/DateTime.h"

namespace localworld {

class GameServer;

/// Somebody of this world as the others know him, whoever plays him.
struct Person {
  int32_t number = 0;
  std::string name, profile;
  int32_t level = 0, job = 0, rank = 0;
  int32_t power = 0;
  bool showsPower = true;
  int32_t adjective = 0, noun = 0;  ///< his title
  int32_t pose = 0;
  bool there = false;
  DateTime lastSeen;
};
/// Nothing when nobody has this number.
std::optional<Person> Meet(GameServer& server, int32_t number);

/// Nobody knows this character any more.
void Forget(GameServer& server, int32_t number);

}  // namespace localworld
