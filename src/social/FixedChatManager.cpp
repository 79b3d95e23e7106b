#include "social/FixedChatManager.h"

#include "api/CommonUtil.h"
#include "api/Friends.h"
#include "app/GameSystem.h"
#include "data/tables/FieldData.h"
#include "field/SceneManager.h"
#include "social/ChatDatas.h"

void FixedChatManager::remarkEnable(bool value) {
  if (std::exchange(enabled, value) != value) onRemarkChanged(value);
}
void FixedChatManager::ResetRemarkEnabledStartTime() {
  remarkEnableTime = frameClock.realTime + remarkInterval;
  remarkEnable(false);
}
void FixedChatManager::Update() {
  if (!enabled) remarkEnable(frameClock.realTime >= remarkEnableTime);
}

void FixedChatManager::Remark(const std::string& text) {
  if (!enabled) return;
  auto* field = SceneManager::currentField();
  ChatType channel = GameSystem::dungeonController     ? ChatType::TEAM
                     : field && field->isHomeOrLobby() ? ChatType::PARTY
                                                       : ChatType::SAY;
  CommonApi::ChatSay(channel, CommonUtil::StringLengthCheck(text, GameSystem::inst->chatDatas->fixedChatCharacterMax));
  ResetRemarkEnabledStartTime();
}
