#include "social/MailMenuWindow.h"

#include "api/Exchange.h"
#include "net/NetManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"

TaskOf<int32_t> MailMenuWindow::GetMailCount(MailBoxCategory category) {
  auto answer = co_await Exchange<MailBoxGetCountResponsePacket>(MailBoxGetCountRequestPacket{category, false});
  co_return answer && answer->result == GAMEAPIRESULT_OK ? answer->mail_count : 0;
}

Task MailMenuWindow::GetNotYetReadMail() {
  NetManager::inst->MailWaitCheck = true;
  for (MailBoxCategory category : categories) {
    if (co_await GetMailCount(category) < 1) continue;
    MainMenuExec::SetNoticeState(UIManagerKind::MAIL, true);
    MailNotifyWindow::SetNotifyFlag(category, true);
  }
}

void MailNotifyWindow::SetNotifyFlag(MailBoxCategory type, bool flag) {
  auto index = static_cast<size_t>(type);
  if (index < NotifyFlags.size()) NotifyFlags[index] = flag;
}
bool MailNotifyWindow::GetNotifyFlag(MailBoxCategory category) {
  auto index = static_cast<size_t>(category);
  return index < NotifyFlags.size() && NotifyFlags[index];
}
