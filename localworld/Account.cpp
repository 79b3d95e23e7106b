#include "localworld/GameServer.h"

void localworld::AnswerAccountRequests(GameServer& server) {
  server.On<AccountEmotionListRequestPacket>([](Client& client, auto&) {
    client.Send(AccountEmotionListResponsePacket());  // none but those that everybody has
  });
  server.On<AuthRequest>([](Client& client, const AuthRequest& request) {
    uint8_t result = request._unique_id.empty() ? uint8_t{AuthResponse::RESULT_NOT_FOUND} : client.server.authResult;
    if (result == AuthResponse::RESULT_OK) client.account = &client.server.accounts.SignIn(request._unique_id);
    client.Send(AuthResponse{.inResult = result});
  });
}
