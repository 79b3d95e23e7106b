#pragma once
#include "data/tables/AchievementData.h"

struct BattlePassUserData;

namespace localworld {

struct Account;
class Client;

/// Counts something that the player has done, in every achievement that asks for it: `Count(client,
/// AchieveType::SpecificSubjugate, mobNo)`. The client hears which ones are reached by it.
void Count(Client& client, AchieveType type, int64_t what = 0, int64_t times = 1);
/// The same for what doesn't add up, such as a level: the most counts.
void Reach(Client& client, AchieveType type, int64_t value);
/// The same for the level of the character that plays, and for what it has learned by it.
void Grow(Client& client);
/// Whether its reward was received or not.
bool HasReached(const Account& account, int32_t achievement);
/// A wave of a tower as one number, for `Count`.
constexpr int64_t WaveOfTower(int64_t tower, int64_t wave) { return tower * 1000 + wave; }
/// Those that last a day, a week or a season begin anew. Gives the rewards that were reached and not received.
std::vector<AchievementElement::RewardInfo> RestartMissions(Account& account, AchievementElement::ResetType kind);

/// Gives the season that is over with this one, or null. A clock that is wrong for a while takes nothing: what was
/// reached in a season comes back with its time.
template <class Season>
Season* Begin(std::type_identity_t<Season> next, Season& running, std::vector<Season>& others) {
  if (next.season_id == running.season_id) return nullptr;
  auto own = std::ranges::find(others, next.season_id, &Season::season_id);
  if (own == others.end()) own = others.insert(own, next);
  std::swap(running, *own);
  return own->season_id < running.season_id ? &*own : nullptr;
}

/// Gold, gems and items go to the account; the battle pass may reach new levels.
void Give(Account& account, const AchievementElement::RewardInfo& reward);
/// That of the running season, which starts at level 0 and with new missions.
BattlePassUserData& BattlePassOf(Account& account);
/// The item that opens the second row of the battle pass.
void OpenPremiumPass(Account& account);

}  // namespace localworld
