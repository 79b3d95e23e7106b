#include "ui/framework/ConnectingDialog.h"

#include "engine/Canvas.h"

void ConnectingDialog::Widgets(Template& t) { t.optional(wheel, "wheel"); }

void ConnectingDialog::OnUpdate() {
  if (wheel) wheel->localRotation(Quaternion::Euler(0, 0, static_cast<float>(std::fmod(frameClock.realTime, 1.2) * -300)));
}
