#pragma once
#include "net/Wire.h"

namespace localworld {

/// What an account has to do with other people, each known by the number of the character.
struct Social {
  std::vector<int32_t> friends{9001, 9002, 9003, 9004}, sent, received{9007}, blocked;
  std::string profile;
  int32_t adjective = 0, noun = 0;  ///< the title that is borne
  std::vector<int32_t> seenTitles;
  DateTime lastSeen;
  bool Blocks(int32_t number) const { return std::ranges::count(blocked, number) > 0; }
  void Fields(Wire& w);
};

}  // namespace localworld
