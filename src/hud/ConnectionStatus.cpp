#include "hud/ConnectionStatus.h"

#include "core/Format.h"
#include "core/wordings/social.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"
#include "ui/framework/UIUtil.h"

ConnectionStatus* ConnectionStatus::Create(CanvasManager::Layer layer) {
  return UIUtil::CreateUI<ConnectionStatus>("UGUI/MainUI/ConnectionStatus", layer);
}

Color ConnectionStatus::PingColor(int64_t milliseconds) {
  if (milliseconds <= 0) return colors::gray;
  if (milliseconds < 100) return {0, 1, 0, 1};
  if (milliseconds < 300) return {1, 235 / 255.f, 4 / 255.f, 1};
  return milliseconds < 500 ? Color{1, 0.5f, 0, 1} : colors::red;
}

void ConnectionStatus::OnUpdate() {
  ++frames;
  double passed = frameClock.realTime - lastCheck;
  if (passed <= checkInterval) return;
  fps->text(fmt::format("{:.0f} fps", std::exchange(frames, 0) / passed));
  lastCheck = frameClock.realTime;
  NetManager& net = *NetManager::inst;
  bool isConnected = net.isLogin() || net.isLoginWorking;
  ping->color(isConnected ? PingColor(net.pingMs()) : colors::gray);
  auto& clock = SceneManager::serverTimeManager;
  if (!isConnected || !clock) return time->text("");
  auto now = clock->SeverTimeInSeconds();
  time->text(FormatDate(now, Say(Text::Common_TimeFormat2)) + " (JST/GMT+9)");
}
