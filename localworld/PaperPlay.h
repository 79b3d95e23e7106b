#pragma once
#include <string>
#include <vector>

namespace localworld {

/// An hour of somebody who goes down again and again, as the tables have it.
struct PaperHour {
  int32_t level = 0, power = 0, attack = 0, hp = 0;
  int32_t tier = 0;                                     ///< of the weapon
  int32_t runs = 0, falls = 0, relics = 0, better = 0;  ///< finds that took the place of what was worn
  int64_t earned = 0, repairs = 0, money = 0;
  std::string dungeon, wears, next, beatenBy;
};

/// Plays from a new character on, without any screen: with the drops, prices, costs and experience of the data, and the
/// same code that reckons with them in the game. The random source decides how lucky it is.
std::vector<PaperHour> PlayOnPaper(size_t hours);
/// As a page to read.
std::string Describe(const std::vector<PaperHour>& hours);

}  // namespace localworld
