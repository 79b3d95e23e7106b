#pragma once
#include "net/Wire.h"

namespace localworld {

/// What an account has to do with other people, each known by the number of the character.
struct Social {
  std::vector<int32_t> friends{9001, 9002, 9003, 9004}, sent, received{9007};
  std::map<int32_t, DateTime> blocked;  ///< since when
  std::string profile;
  int32_t adjective = 0, noun = 0;  ///< the title that is borne
  std::vector<int32_t> seenTitles;
  DateTime lastSeen;
  bool Blocks(int32_t number) const { return blocked.contains(number); }
  void Fields(Wire& w);
};

}  // namespace localworld
