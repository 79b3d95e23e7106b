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
/// As the server's clocks show it.
DateTime Now();
/// In days since 1970.
int32_t Today();
/// Weeks begin on Monday.
constexpr int32_t WeekOf(int32_t day) { return (day - 4) / 7; }  // 1970 began on a Thursday
/// Of the things that monsters leave, in percent; on weekends.
int32_t MoreDrops();
/// Seconds by which they are ahead of this machine's, where time passes faster.
inline double clockAdvance = 0;

}  // namespace localworld
