#pragma once
#include "net/Wire.h"

namespace localworld {

/// What an account has to do with other people, each known by the number of the character.
struct Social {
  std::vector<int32_t> friends{9001, 9002, 9003, 9004}, sent, received{9007}, blocked;
  std::vector<int32_t> party;  ///< without the player's own character
  bool isInParty = false;
  int32_t leader = 0;    ///< of the party; 0 for the player
  int32_t searchNo = 0;  ///< others can join the party with it
  std::string profile;
  int32_t adjective = 0, noun = 0;  ///< the title that is borne
  std::vector<int32_t> seenTitles;
  void Fields(Wire& w);
};

/// Anybody can join this party with its number.
constexpr int32_t openParty = 482913, openPartyLeader = 9002;

}  // namespace localworld
