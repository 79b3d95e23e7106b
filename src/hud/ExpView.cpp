#include "hud/ExpView.h"

#include "api/CommonUtil.h"
#include "core/wordings/widgets.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr float viewTime = 1, createInterval = 0.25f;  // seconds
constexpr size_t backlog = 4;                          // with more of them the next one starts at once
constexpr float riseSpeed = 135;

}  // namespace

ExpView& ExpView::Instance() {
  if (!inst) inst = UIUtil::CreateUI<ExpView>("UGUI/ExpView/ExpView", CanvasManager::Layer::ExpView);
  return *inst;
}

void ExpView::AddExpDisp(int32_t inGotExp, FieldPlayerController*) {
  if (inGotExp != 0) entries.push_back({inGotExp});
}

void ExpView::DestroyAll() {
  for (auto& entry : entries) {
    if (entry.label) Destroy(&entry.label->object());
  }
  entries.clear();
}

void ExpView::OnUpdate() {
  if (!UIManager::MainUIVisible()) DestroyAll();
  auto elapsed = static_cast<float>(frameClock.realTime - lastCreateTime);
  bool mayStart = elapsed >= createInterval;
  bool anyWaits = std::ranges::any_of(entries, [](auto& entry) { return !entry.label; });
  if (!mayStart && anyWaits && entries.size() > backlog) {
    for (auto& entry : entries) {
      if (entry.label) entry.lifeTime += createInterval - elapsed;
    }
    mayStart = true;
  }
  for (auto& entry : entries) {
    if (!entry.label) {
      if (std::exchange(mayStart, false)) Start(entry);
      continue;
    }
    entry.label->object().localPosition({0, entry.lifeTime * riseSpeed, 0});
    entry.label->SetAlpha(Clamp01((viewTime - entry.lifeTime) * 4.5f + 0.1f));
    entry.lifeTime += frameClock.realDelta;
  }
  std::erase_if(entries, [](auto& entry) {
    if (entry.lifeTime < viewTime) return false;
    Destroy(&entry.label->object());
    return true;
  });
}

void ExpView::Start(DispLabel& entry) {
  entry.label = labelTemplate->object().Copy(&object())->Get<Label>();
  entry.label->object().active(true);
  if (entry.inGotExp > 0) {
    entry.label->text(Format("{0:N0}", entry.inGotExp) + " " + Say(Text::StatusMainUI39));
  }
  lastCreateTime = frameClock.realTime;
}
