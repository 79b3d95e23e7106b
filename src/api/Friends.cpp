#include "api/Friends.h"

#include "api/CommonApi.h"
#include "api/OwnCharacter.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "net/AskServer.h"
#include "resources/UISoundManager.h"
#include "settings/UIConfig.h"
#include "social/ChatDatas.h"

void CommonApi::ChatSay(ChatType type, std::string text, int32_t targetCharacterNo) {
  if (IsOnline() && !text.empty()) TellServer(ChatRequestPacket{" ", std::move(text), type, targetCharacterNo});
  if (GameSystem::inst) GameSystem::inst->chatDatas->StartInputDelaySeconds(type);
  UISoundManager::PlaySound(UISoundManager::SoundType::SendChat);
}

ExchangeHandle<TranslateUpResponsePacket> CommonApi::Translation(std::string text, double timeout) {
  std::string language = GameConstants::ToLanguageCode(EtcConfig().translateLanguage);
  return AskInTurn("Translation", TranslateUpRequestPacket{language, std::move(text)},
                   IsMessage<TranslateUpResponsePacket>, timeout);
}
