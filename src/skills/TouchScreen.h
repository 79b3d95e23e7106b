#pragma once
#include "ui/framework/UIPanel.h"

/// The whole screen behind the controls: a drag turns the camera, two fingers move it nearer or further, two taps reset
/// it.
class TouchScreen : public UIPanel, public IPointerClick, public IBeginDrag, public IDrag, public IEndDrag {
 public:
  static constexpr double DoubleTapTime = 0.3;
  static TouchScreen* Create();

  /// At the place of the tap, in pixels. (0, 0) is no real tap: it only closes what a tap would close.
  Event<Vector2> onTap;
  // What a pad does.
  Function<Vector2()> stickInputEvent;
  Function<float()> zoomInputEvent;
  Function<bool()> resetInputEvent;
  CanvasGroup* canvasGroup() const { return object().Get<CanvasGroup>(); }
  void CancelTouch();

  bool SetFocus(bool) override { return false; }
  void OnUpdate() override;
  void OnDisabled() override { CancelTouch(); }
  void OnPointerClick(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnCreated() override;

 private:
  struct Finger {
    std::optional<int> id;
    Vector2 position;
  };
  Finger* Of(std::optional<int> id);
  void Follow(Finger* finger, const PointerEvent& event);
  void UpdatePinch();
  void ReadSources();
  std::array<Finger, 2> fingers;
  Vector2 dragValue, prevInputPos;
  float pinchDelta = 0;
  std::optional<float> prevPinchDist;
  double lastTouchTime = -1;
  bool isDoubleTap = false;
};
