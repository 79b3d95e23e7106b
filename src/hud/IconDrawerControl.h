#pragma once
#include "hud/DrawerControl.h"

/// A strip of icons that slides out beside its button. Moving, the window around it has its own size; open, that of the
/// icons. Nothing uses it yet.
class IconDrawerControl : public DrawerControl {
 public:
  void OpenImmediate() override;
  Task OnStarted() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  void OnOpenStart() override;
  void OnOpenFinish() override;
  void OnCloseStart() override;
  void OnCloseFinish() override;
  std::vector<Ref<Tween>> GetDrawerTweens() override;

 private:
  SceneObject* Viewport() const { return contentPanel()->parent(); }
  void FitIcons(bool fits);
  void PointArrow(float side);
  void JumpToDefault() { defaultOpen ? OpenImmediate() : CloseImmediate(); }
  Ref<Image> buttonImage;
};
