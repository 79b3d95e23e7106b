#pragma once
#include "net/Wire.h"

namespace localworld {

/// What an account has to do with other people, each known by the number of the character.
struct Social {
  std::vector<int32_t> friends{9001, 9002, 9003, 9004}, sent, received{9007}, blocked;
  std::vector<int32_t> party;  ///< without the player's own character
  bool isInParty = false;
  int32_t searchNo = 0;  ///< others can join the party with it
  std::string profile;
  int32_t adjective = 0, noun = 0;  ///< the title that is borne
  std::vector<int32_t> seenTitles;
  void Fields(Wire& w);
};

}  // namespace localworld
