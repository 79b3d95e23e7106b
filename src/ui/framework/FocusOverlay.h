#pragma once
#include "engine/Graphics.h"
#include "ui/framework/UIUtil.h"

/// Darkens the whole screen but for one widget, as long as it lives.
class FocusOverlay {
 public:
  explicit FocusOverlay(SceneObject& target)
      : mask(UIUtil::CreateUI<CutoutMask>("UGUI/Common/FocusPanel", CanvasManager::Layer::SceneUI)) {
    mask->rect().Fill();
    mask->object().GetOrAdd<FullScreen>();
    mask->FitTo(RectTransform::Of(target));
  }
  FocusOverlay(const FocusOverlay&) = delete;
  FocusOverlay& operator=(const FocusOverlay&) = delete;
  ~FocusOverlay() {
    if (mask) Destroy(&mask->object());
  }

 private:
  Ref<CutoutMask> mask;
};
