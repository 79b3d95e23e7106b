#include "net/ConnectingDialogControl.h"

#include "ui/framework/ConnectingDialog.h"
#include "ui/framework/UIUtil.h"

void ConnectingDialogControl::Create(float delay) {
  if (count++ > 0) return;
  createTime = frameClock.realTime + delay;
  SetUiActive(true);
  UIExtension::CanvasGroup(uiInstance->object()).alpha(0);
}

void ConnectingDialogControl::Reset() {
  createTime.reset();
  count = 0;
  if (uiInstance) SetUiActive(false);
}

void ConnectingDialogControl::OnUpdate() {
  if (!exist()) {
    createTime.reset();
    if (uiInstance && uiInstance->object().activeSelf()) SetUiActive(false);
  } else if (createTime && frameClock.realTime >= *createTime) {
    createTime.reset();
    if (uiInstance) UIExtension::CanvasGroup(uiInstance->object()).alpha(1);
  }
}

void ConnectingDialogControl::SetUiActive(bool active) {
  if (!uiInstance) {
    uiInstance =
        UIUtil::CreateUI<ConnectingDialog>("UGUI/Common/ConnectingDialog", CanvasManager::Layer::ConnectDialog);
  }
  uiInstance->object().active(active);
}
