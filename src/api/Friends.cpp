#include "api/Friends.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "net/NetManager.h"
#include "resources/UISoundManager.h"
#include "settings/UIConfig.h"
#include "social/ChatDatas.h"

void CommonApi::ChatSay(ChatType type, std::string text, int32_t targetCharacterNo) {
  auto* net = NetManager::inst.get();
  if (net && net->isLogin() && !text.empty()) {
    net->SendPacket(ChatRequestPacket{" ", std::move(text), type, targetCharacterNo});
  }
  if (GameSystem::inst) GameSystem::inst->chatDatas->StartInputDelaySeconds(type);
  UISoundManager::PlaySound(UISoundManager::SoundType::SendChat);
}

ExchangeHandle<TranslateUpResponsePacket> CommonApi::Translation(std::string text, double timeout) {
  std::string language = GameConstants::ToLanguageCode(EtcConfig().translateLanguage);
  return Exchange<TranslateUpResponsePacket>(TranslateUpRequestPacket{language, std::move(text)}, timeout);
}
