#include "api/GameCommandApi.h"

#include "field/PlayerController.h"
#include "net/messages/Session.h"

TaskOf<ServerApiResult> GameCommandApi::ResultOf(ExchangeHandle<CommandPacket> answer) {
  auto command = co_await answer;
  if (!command) co_return GAMEAPIRESULT_TIMEOUT;
  co_return static_cast<ServerApiResult>(command->Number(0).value_or(GAMEAPIRESULT_FAIL));
}

void GameCommandApi::RequestDebugEvalSkillCommand(std::string script) {
  PlayerController& player = *PlayerController::inst;
  RequestDebugEvalSkillCommand(player.seatId, player.object().position(), std::move(script));
}
