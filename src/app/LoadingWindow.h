#pragma once
#include "engine/Network.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/CanvasManager.h"

struct TipsElement;

/// Shows how the device is connected.
class NetIndicator : public Component {
 public:
  void Init();
  void ConfirmState();
  void Widgets(Template& t) override;

 private:
  void UpdateState(Reachability now);
  Ref<SceneObject> notReachableObj, reachableViaCarrierDataNetworkObj, reachableViaLocalAreaNetworkObj;
  Reachability preState{};
  double nextCheck = 0;
};

/// Walks through the tips for a field, from a random one on.
class TipsSelecter {
 public:
  void SetElements(int32_t loginFieldNo);
  // All null when there are none.
  const TipsElement* Next() { return Move(1), At(0); }
  const TipsElement* GetNext() const { return At(1); }
  const TipsElement* Prev() { return Move(-1), At(0); }
  const TipsElement* GetPrev() const { return At(-1); }

 private:
  void Move(int step);
  const TipsElement* At(int step) const;
  std::vector<const TipsElement*> m_elements;
  int32_t m_index = 0;
};

class TipsViewer : public Component {
 public:
  /// False when there is no tip.
  bool InitSetting(int32_t loginFieldNo);
  void Show() { object().active(true); }
  void Hide() { object().active(false); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void SetMessageText(const TipsElement& element);
  void SetMainSprite(std::shared_ptr<const Texture> texture);
  Ref<RawImage> centerImage;
  Ref<SceneObject> messageBoxObj;
  Ref<Label> titleText, messageText;
  TipsSelecter tipsSelecter;
};

/// Pictures of tips; each is downloaded once for a quality. Null when it can't be had.
TaskOf<std::shared_ptr<const Texture>> LoadTipsImage(std::string resource_path);

/// Covers the screen while the client starts and while a map is loaded.
class LoadingWindow : public UIPanel {
 public:
  static LoadingWindow* Create(CanvasManager::Layer layer);
  void SetMainProgress(float value) { mainProgress->SetProgressValue(value); }
  void SetProgressMessage(const std::string& message) { messageText->text(message); }
  void SetNetIndicatorView(bool on) { netIndicator->object().active(on); }
  void SetAppVersionView(bool on) { appVersion->object().active(on); }
  /// A tip takes the message's place.
  void DisplayTips(int32_t loginFieldNo);
  void TipsSetting(int32_t loginFieldNo) { tipsViewer->InitSetting(loginFieldNo); }

  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override { netIndicator->ConfirmState(); }
  void Widgets(Template& t) override;

 private:
  Ref<Image> fullscreenImage;
  Ref<TipsViewer> tipsViewer;
  Ref<Label> messageText, appVersion;
  Ref<ProgressBar> mainProgress;
  Ref<NetIndicator> netIndicator;
};

/// Dots that grow behind a text.
class LoadProgressText : public Component {
 public:
  float intervalSec = 1;
  int dotCountMin = 0, dotCountMax = 4;
  void OnCreated() override { currentDotCount = dotCountMin; }
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> targetText;
  float progressTime = 0;
  int currentDotCount = 0;
  std::string baseText;
};
