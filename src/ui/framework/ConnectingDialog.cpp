#include "ui/framework/ConnectingDialog.h"

#include "engine/Shapes.h"

void ConnectingDialog::Widgets(Template& t) { t(wheel, "wheel"); }

void ConnectingDialog::OnCreated() {
  // A square on its corner: two bright sides run around a small golden one.
  constexpr float width = 5 * look::px;
  for (int side = 0; side < 4; ++side) {
    RectTransform& bar = shapes::Plain(wheel.get(), "side", side < 2 ? look::lamp : look::line)->rect();
    Vector2 low{side == 1 ? 1.f : 0.f, side == 0 ? 1.f : 0.f}, high{side == 3 ? 0.f : 1.f, side == 2 ? 0.f : 1.f};
    bar.Anchors(low, high);
    bar.sizeDelta({width, width});
  }
  RectTransform& middle = shapes::Plain(wheel.get(), "middle", look::lamp)->rect();
  middle.Pin({0.5f, 0.5f}, {32, 32});
  OnUpdate();
}

void ConnectingDialog::OnUpdate() {
  float turns = static_cast<float>(std::fmod(frameClock.realTime, 1.2) / 1.2);
  wheel->localRotation(Quaternion::Euler(0, 0, -45 - 360 * turns));
}
