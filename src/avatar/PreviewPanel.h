#pragma once
#include "ui/framework/PadInput.h"

/// A touch area that turns drags, pinches, keys and pads into turning, moving and zooming.
class PreviewPanelControl : public Component, public IDrag {
 public:
  Event<float> onRotate, onMove, onZoom;
  Event<> onClickReset;
  Ref<Button> resetButton;

  virtual RectTransform& rectTransform() { return RectTransform::Of(object()); }
  void OnClickResetButton() { onClickReset(); }
  bool IsInRange(Vector2 position) { return rectTransform().ContainsScreen(position); }

  void OnDrag(PointerEvent& event) override;
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  float moveDelta = 0, zoomDelta = 0, rotateDelta = 0;
};

/// Also shows the picture that a preview camera draws, as large as the panel.
class PreviewPanel : public PreviewPanelControl {
 public:
  Ref<RawImage> renderImage;
  std::shared_ptr<RenderTexture> renderTexture;
  Event<const std::shared_ptr<RenderTexture>&> onRenderTextureUpdated;

  RectTransform& rectTransform() override;
  static std::shared_ptr<RenderTexture> CreateRenderTexture(Vector2 imageSize);

  void OnCreated() override;
  void OnUpdate() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  Vector2 renderTexSize;
};

/// The same for the full map, which moves on two axes and can be tapped.
class MapPanelControl : public Component, public IDrag, public IPointerClick {
 public:
  Event<Vector2> onClickPos, onMove;
  Event<float> onZoom, onSliderZoom;
  Event<> onClickReset;
  Ref<Button> resetButton, scalePlusButton, scaleMinusButton;
  Ref<Slider> scaleSlider;

  void OnClickResetButton() { onClickReset(); }
  void SetSliderValue(float value);
  void SetSliderValue(float value, float min, float max);
  bool IsInRange(Vector2 position) { return RectTransform::Of(object()).ContainsScreen(position); }

  void OnDrag(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Vector2 moveDelta;
  float zoomDelta = 0;
};
