#pragma once
#include "engine/Network.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/CanvasManager.h"

class TipsViewer;

/// Shows over which kind of network the game server is reached.
class NetIndicator : public Component {
 public:
  void Init();
  void UpdateState();
  /// The same, when the network has changed.
  void ConfirmState();
  void Widgets(Template& t) override;

 private:
  Reachability Current() const;
  Ref<SceneObject> notReachableObj, reachableViaCarrierDataNetworkObj, reachableViaLocalAreaNetworkObj;
  Reachability preState{};
  double nextLook = 0;
};

/// Covers the screen while the client starts or changes maps: how far it is, or a tip for the field ahead.
class LoadingWindow : public UIPanel {
 public:
  static constexpr const char* UI_PATH = "UGUI/Loading/LoadingWindow";
  static LoadingWindow* Create(CanvasManager::Layer layer);

  void SetMainProgress(float value) { mainProgress->SetProgressValue(value); }
  void SetProgressMessage(const std::string& message) { messageText->text(message); }
  void SetNetIndicatorView(bool flag) { netIndicator->object().active(flag); }
  void SetAppVersionView(bool flag) { appVersion->active(flag); }
  /// In place of the message.
  void DisplayTips(int32_t loginFieldNo);
  void TipsSetting(int32_t loginFieldNo);

  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override { netIndicator->ConfirmState(); }
  void Widgets(Template& t) override;

 private:
  Ref<Image> fullscreenImage;
  Ref<TipsViewer> tipsViewer;
  Ref<Label> messageText;
  Ref<ProgressBar> mainProgress;
  Ref<NetIndicator> netIndicator;
  Ref<SceneObject> appVersion;
};
