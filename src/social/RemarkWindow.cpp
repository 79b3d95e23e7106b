#include "social/RemarkWindow.h"

#include "api/CommonUtil.h"
#include "api/Friends.h"
#include "app/GameSystem.h"
#include "social/ChatDatas.h"

void RemarkWindow::ChatMessageSend(ChatType type, const std::string& in_message, int32_t targetCharacterNo) {
  int32_t most = GameSystem::inst->chatDatas->GetMaxCharacter(in_message);
  CommonApi::ChatSay(type, CommonUtil::StringLengthCheck(in_message, most), targetCharacterNo);
}
