#include "app/LoadingWindow.h"

#include "app/LoadProgressText.h"
#include "app/ServerInfo.h"
#include "app/TipsViewer.h"
#include "engine/Application.h"
#include "ui/framework/UIUtil.h"

// --- NetIndicator

void NetIndicator::Widgets(Template& t) {
  t(notReachableObj, "notReachableObj");
  t(reachableViaCarrierDataNetworkObj, "reachableViaCarrierDataNetworkObj");
  t(reachableViaLocalAreaNetworkObj, "reachableViaLocalAreaNetworkObj");
}

Reachability NetIndicator::Current() const {
  return ReachabilityOf(ServerInfo::currentServerInfo ? ServerInfo::currentServerInfo->host : "");
}

void NetIndicator::Init() {
  for (auto& wheel : {reachableViaCarrierDataNetworkObj, reachableViaLocalAreaNetworkObj}) {
    TweenRotation::Begin(*wheel, {}, {0, 0, -180}, 1)->style = Tween::Style::Loop;
  }
  UpdateState();
}

void NetIndicator::UpdateState() {
  preState = Current();
  notReachableObj->active(preState == Reachability::NotReachable);
  reachableViaCarrierDataNetworkObj->active(preState == Reachability::ViaCarrierDataNetwork);
  reachableViaLocalAreaNetworkObj->active(preState == Reachability::ViaLocalAreaNetwork);
}

void NetIndicator::ConfirmState() {
  if (!object().active() || frameClock.realTime < nextLook) return;
  nextLook = frameClock.realTime + 1;
  if (Current() != preState) UpdateState();
}

// --- LoadingWindow

void LoadingWindow::Widgets(Template& t) {
  t.optional(fullscreenImage, "fullscreenImage");
  t(tipsViewer, "tipsViewer");
  t(messageText, "messageText");
  t(mainProgress, "mainProgress");
  t(netIndicator, "netIndicator");
  t(appVersion, "appVersion");
}

LoadingWindow* LoadingWindow::Create(CanvasManager::Layer layer) {
  return UIUtil::CreatePanelUI<LoadingWindow>(UI_PATH, layer);
}

void LoadingWindow::OnCreated() {
  SetMainProgress(0.01f);
  messageText->object().GetOrAdd<LoadProgressText>()->targetText = messageText;
  tipsViewer->Hide();
  SetNetIndicatorView(false);
  SetAppVersionView(false);
}

Task LoadingWindow::OnStarted() {
  netIndicator->Init();
  appVersion->GetBelow<Label>(Inactive::Include)->text(fmt::format("v{}", Application::version));
  return {};
}

void LoadingWindow::DisplayTips(int32_t loginFieldNo) {
  messageText->object().active(false);
  tipsViewer->Show();
  TipsSetting(loginFieldNo);
}

void LoadingWindow::TipsSetting(int32_t loginFieldNo) { tipsViewer->InitSetting(loginFieldNo); }
