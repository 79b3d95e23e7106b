#pragma once
#include "engine/Graphics.h"
#include "ui/framework/CanvasManager.h"

/// The frame rate, the connection and the server's time.
class ConnectionStatus : public Component {
 public:
  static ConnectionStatus* Create(CanvasManager::Layer layer);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(ping, "ping"), t(fps, "fps"), t(time, "time"); }

 private:
  static constexpr double checkInterval = 0.5;
  static Color PingColor(int64_t milliseconds);
  Ref<Image> ping;
  Ref<Label> fps, time;
  int32_t frames = 0;
  double lastCheck = frameClock.realTime;
};
