#include "app/LoadProgressText.h"

void LoadProgressText::Widgets(Template& t) {
  t(targetText, "targetText");
  t.value(intervalSec, "intervalSec");
  t.value(dotCountMin, "dotCountMin");
  t.value(dotCountMax, "dotCountMax");
}

void LoadProgressText::OnUpdate() {
  if (targetText->text().empty()) return;
  progressTime += frameClock.realDelta;
  if (progressTime < intervalSec) return;
  progressTime = 0;
  if (baseText.empty()) baseText = targetText->text();
  std::string dots(static_cast<size_t>(dotCountMax), ' ');
  std::fill_n(dots.begin(), std::min(currentDotCount + 1, dotCountMax), '.');
  targetText->text(baseText + dots);
  if (++currentDotCount > dotCountMax) currentDotCount = dotCountMin;
}
