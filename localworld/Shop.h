#pragma once

struct ItemElement;

namespace localworld {

struct Account;

/// For 30 days more, or for the season. False for an item that is no pass.
bool StartPass(Account& account, const ItemElement& item);

}  // namespace localworld
