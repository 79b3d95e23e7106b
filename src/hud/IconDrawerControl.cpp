#include "hud/IconDrawerControl.h"

#include "engine/Layout.h"

void IconDrawerControl::Widgets(Template& t) {
  DrawerControl::Widgets(t);
  t.optional(buttonImage, "buttonImage");
}

Task IconDrawerControl::OnStarted() {
  JumpToDefault();
  return {};
}

void IconDrawerControl::OnDisabled() {
  if (animationing()) JumpToDefault();
}

void IconDrawerControl::FitIcons(bool fits) {
  if (auto* layout = Viewport()->Get<LayoutGroup>()) layout->enabled(fits);
  if (auto* own = Viewport()->Get<LayoutElement>()) own->enabled(!fits);
}

void IconDrawerControl::PointArrow(float side) {
  if (buttonImage) buttonImage->object().localScale({side, 1, 1});
}

void IconDrawerControl::OnOpenStart() {
  Viewport()->active(true);
  FitIcons(false);
  DrawerControl::OnOpenStart();
}

void IconDrawerControl::OnOpenFinish() {
  DrawerControl::OnOpenFinish();
  PointArrow(-1);
  FitIcons(true);
}

void IconDrawerControl::OnCloseStart() {
  FitIcons(false);
  DrawerControl::OnCloseStart();
}

void IconDrawerControl::OnCloseFinish() {
  DrawerControl::OnCloseFinish();
  PointArrow(1);
  Viewport()->active(false);
}

void IconDrawerControl::OpenImmediate() {
  Viewport()->active(true);
  FitIcons(false);
  DrawerControl::OpenImmediate();
}

std::vector<Ref<Tween>> IconDrawerControl::GetDrawerTweens() {
  auto tweens = DrawerControl::GetDrawerTweens();
  if (auto* tween = Viewport()->Get<Tween>()) tweens.push_back(tween);
  return tweens;
}
