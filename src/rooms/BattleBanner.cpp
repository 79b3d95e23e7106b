#include "rooms/BattleBanner.h"

#include "app/GameSystem.h"
#include "core/StringTable.h"
#include "ui/framework/UIUtil.h"

void BattleBanner::Widgets(Template& t) { t(word, "word"); }

void BattleBanner::Show(const char* path, float seconds, float count) {
  auto* banner = UIUtil::CreateUI<BattleBanner>(path, CanvasManager::Layer::UIEffect);
  banner->ending = Say(banner->word->text());  // the layout names the wording
  banner->zero = frameClock.realTime + count;
  banner->OnUpdate();
  banner->StartTask([banner, seconds]() -> Task {
    co_await Seconds(seconds);
    Destroy(&banner->object());
  });
}

void BattleBanner::OnUpdate() {
  double left = zero - frameClock.realTime;
  word->enabled(!GameSystem::nowWindowManager);  // a menu has its title there
  word->text(left > 0 ? fmt::format("{:.0f}", std::ceil(left)) : ending);
}
