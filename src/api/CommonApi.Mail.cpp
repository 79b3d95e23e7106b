#include "api/CommonApi.h"
#include "core/CommonUtilBase.h"
#include "core/TaskBlockGroup.h"
#include "field/SceneManager.h"
#include "hud/TweenMessageManager.h"
#include "social/MailMenuWindow.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"

void CommonApi::NotifyMailRecieveTask(MailBoxCategory notify_type) {
  SceneManager::tweenMessageManager->AddApplyMessageQueue(
      {StringTable::GetStringTable(StringTable::MailMenuUI8), ApplyMessage::TYPE::MAIL});
  MainMenuExec::SetNoticeState(UIManagerKind::MAIL, true);
  MailNotifyWindow::SetNotifyFlag(notify_type, true);
}

SceneObject* CommonApi::CreateLogoutDialog(Function<void(bool)> callback) {
  auto answered = [callback](bool yes) {
    callback(yes);
    if (yes) NetManager::inst->LogoutStart();
  };
  auto text = [](StringTable::TableData key) { return StringTable::GetStringTable(key); };
  auto* dialog =
      YesNoDialog::Create(answered, {.title = text(StringTable::LogoutUI1),
                                     .message = text(StringTable::LogoutUI2) + "\n" + text(StringTable::LogoutUI3),
                                     .bgType = DialogBase::BackgroundType::Blur});
  return &dialog->object();
}

void CommonApi::LogoutTask() {
  bool isBusy = CommonUtilBase::ExistConnectDialog() || TaskBlockGroup::Global.isBlocking();
  if (!UIManager::MainUIVisible() || isBusy) return;
  UIManager::MainUIVisible(false);
  Function<void(bool)> answered = [](bool yes) {
    if (!yes && NetManager::inst->isLogin()) UIManager::MainUIVisible(true);
  };
  MainMenuExec::CreateUIManager(UIManagerKind::LOG_OUT, MainMenuExec::Arguments(answered));
}
