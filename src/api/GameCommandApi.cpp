#include "api/GameCommandApi.h"

void GameCommandApi::Send(AnyRequest request) {
  if (auto* net = NetManager::inst.get()) net->SendPacket(std::move(request));
}

ExchangeHandle<CommandPacket> GameCommandApi::Call(std::string command, AnyRequest request, Words dst) {
  auto answered = [dst](const std::shared_ptr<CommandPacket>& answer) { dst(answer->words()); };
  auto sameName = [command](const CommandPacket& answer) { return answer.command == command; };
  return Exchange<CommandPacket>(std::move(request), {answered, sameName});
}

void GameCommandApi::RequestDebugEvalSkillCommand(std::string) {
  NotBuilt("evaluating a skill script at the player's own place");
}
