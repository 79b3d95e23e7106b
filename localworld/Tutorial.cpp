#include "localworld/GameServer.h"
#include "tutorial/TutorialManager.h"

namespace localworld {
namespace {

using enum TutorialManager::TutorialID;

/// What new players have to go through. Characters start at home here, so they are behind it.
constexpr TutorialManager::TutorialID behind[] = {BasicAction, ArriveHome, FirstDungeon, ClearTutorial};

}  // namespace

void AnswerTutorialRequests(GameServer& server) {
  server.OnAccount<TutorialGetRequestPacket>([](Client& client, Account& account, auto&) {
    TutorialGetResponsePacket answer{GAMEAPIRESULT_OK, account.lessons};
    for (auto id : behind) answer.completed_tutorial_id_array.push_back(static_cast<int32_t>(id));
    client.Send(answer);
  });
  server.OnAccount<TutorialClearRequestPacket>([](Client& client, Account& account, const auto& request) {
    bool known = std::ranges::count(account.lessons, request.tutorial_id);
    if (!known) account.lessons.push_back(request.tutorial_id);
    client.Send(
        TutorialClearResponsePacket{known ? GAMEAPIRESULT_ALREADY_CLEAR_QUEST : GAMEAPIRESULT_OK, request.tutorial_id});
    client.server.accounts.Save();
  });
}

}  // namespace localworld
