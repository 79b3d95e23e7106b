#include "api/Friends.h"

#include "app/GameConstants.h"
#include "settings/UIConfig.h"

void CommonApi::ChatSay(ChatType type, std::string text, int32_t targetCharacterNo) {
  auto* net = NetManager::inst.get();
  if (net && net->isLogin() && !text.empty()) {
    net->SendPacket(ChatRequestPacket{" ", std::move(text), type, targetCharacterNo});
  }
  NotBuilt("the wait between shouts, and the sound of a sent line");
}

ExchangeHandle<TranslateUpResponsePacket> CommonApi::Translation(std::string text, double timeout) {
  std::string language = GameConstants::ToLanguageCode(EtcConfig().translateLanguage);
  return Exchange<TranslateUpResponsePacket>(TranslateUpRequestPacket{language, std::move(text)}, timeout);
}
