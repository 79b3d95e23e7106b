#pragma once
#include "engine/Graphics.h"
#include "net/MaintenanceScheduleManager.h"
#include "ui/framework/MainUIPart.h"

/// Announces a maintenance from an hour before on, as a text that runs across the screen.
class MaintenanceNotice : public MainUIPart {
 public:
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void Widgets(Template& t) override { t(window, "window"), t(text, "text"); }

 private:
  static constexpr float moveSpeed = 100;  // canvas units a second
  void OnUpdate(MaintenanceType type, DateTime startTime);
  void Begin();
  Ref<SceneObject> window;
  Ref<Label> text;
  float textWidth = 0;
  std::optional<DateTime> dispStartTime;
};
