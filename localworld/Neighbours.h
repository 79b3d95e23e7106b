#pragma once
#include "types/DateTime.h"

namespace localworld {

struct Character;

/// Somebody who lives in this world. Those who are there answer at once, and say yes.
struct Neighbour {
  int32_t number;
  const char* name;
  int32_t level, job, rank, hoursAway;
  const char* profile;
  int32_t guild;  ///< 0 for none
  int32_t gender = 0;
  bool there() const { return hoursAway == 0; }
  DateTime lastSeen() const;
};
std::span<const Neighbour> Neighbours();
const Neighbour* FindNeighbour(int32_t number);
/// The longer somebody has played, the better the clothes.
Character CharacterOf(const Neighbour& neighbour);
/// What it carries besides the weapon in its hand.
int32_t SecondWeaponOf(const Neighbour& neighbour);
/// Of the things that monsters leave, in percent; on weekends.
int32_t MoreDrops();

}  // namespace localworld
