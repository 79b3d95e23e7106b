#pragma once
#include "types/ServerApiResult.h"

struct ItemElement;

namespace localworld {

struct Account;

/// For 30 days more, or for the season. False for an item that is no pass.
bool StartPass(Account& account, const ItemElement& item);
/// From Mira's counter, if she sells it to this player yet.
ServerApiResult BuyForGold(Account& account, int32_t itemNo, int32_t amount);
/// In the shop that takes gems.
bool IsSoldForGems(int32_t itemNo);
/// Of one on the market: neighbours pay less, and ask for as much or more.
int32_t MarketValue(const ItemElement& item);

}  // namespace localworld
