#include "api/GameCommandApi.h"

void GameCommandApi::Send(AnyRequest request) {
  if (auto* net = NetManager::inst.get()) net->SendPacket(std::move(request));
}

void GameCommandApi::RequestDebugEvalSkillCommand(std::string) {
  NotBuilt("evaluating a skill script at the player's own place");
}
