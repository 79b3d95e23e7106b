#pragma once
#include "net/Wire.h"
#include "types/ServerApiResult.h"

namespace localworld {

class Client;
class GameServer;
struct Neighbour;

/// People who go into battles together, each known by the number of the character. The first one leads. A neighbour can
/// be in several, a player in one.
struct Party {
  int64_t number = 1;
  std::vector<int32_t> members;
  void Fields(Wire& w);

  // Until the next start.
  std::vector<int32_t> invited;
  int32_t searchNo = 0;  ///< others can join with it, until then
  double searchEnd = 0;

  int32_t leader() const { return members.at(0); }
  bool Has(int32_t number) const { return std::ranges::count(members, number) > 0; }
  std::vector<const Neighbour*> neighbours() const;
};

/// How many fight together, the player among them.
constexpr size_t partySize = 3;

/// Anybody can join this party with its number, which the phrases of neighbours name.
constexpr int32_t openParty = 482913, openPartyLeader = 9002;

/// The party goes on as long as somebody plays in it.
void LeaveParty(GameServer& server, int32_t number);
/// Into the party that the neighbour leads.
ServerApiResult JoinNeighbour(GameServer& server, const Neighbour& leader, int32_t number);
/// Who signs out leaves it to another player who is there.
void GiveUpLead(Client& client);
/// The other members hear where this one is now.
void TellMates(Client& client);
/// The player, and those of the party who are on the same field.
std::vector<Client*> Team(Client& client);
/// Each of them is about to fight a battle of his own.
void TellApart(std::span<Client* const> team);

}  // namespace localworld
