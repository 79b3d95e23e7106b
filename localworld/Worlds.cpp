#include "localworld/GameServer.h"

namespace localworld {

/// Where an account lives: a new one isn't at home anywhere yet.
void AnswerWorldRequests(GameServer& server) {
  server.On<UniqueIdGetWorldLobbyRequest>([](Client& client, const UniqueIdGetWorldLobbyRequest& request) {
    bool lives = !client.server.accounts.SignIn(request._unique_id).characters.empty();
    client.Send(UniqueIdGetWorldLobbyResponse{lives, client.server.world, "127.0.0.1", client.server.port()});
  });
}

}  // namespace localworld
