#pragma once
#include "ui/framework/CanvasManager.h"

namespace engine {
class Animation;
}

/// Won or lost, in large letters behind the result.
class PvPvEBattleRoyalResultBackground : public Component {
 public:
  void Reset();
  Task Play(bool escapeSuccess);
  void Widgets(Template& t) override;

 private:
  Ref<BlurView> blur;
  Ref<Image> backgroundImage, overlay;
  Ref<SceneObject> uiEffect;
  // Seconds.
  float blurFadeOutTime = 0.5f, backgroundFadeInTime = 0.5f, animationDelayTime = 1, fadeDelayTime = 1, fadeOutTime = 1;
};
