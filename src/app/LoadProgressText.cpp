#include "app/LoadProgressText.h"

void LoadProgressText::Widgets(Template& t) {
  t(targetText, "targetText");
  t.value(intervalSec, "intervalSec");
  t.value(dotCountMin, "dotCountMin");
  t.value(dotCountMax, "dotCountMax");
}

void LoadProgressText::OnUpdate() {
  if (targetText->text() != shown) baseText = shown = targetText->text();  // there is a new one
  if (baseText.empty()) return;
  progressTime += frameClock.realDelta;
  if (progressTime < intervalSec) return;
  progressTime = 0;
  std::string dots(static_cast<size_t>(dotCountMax), ' ');
  std::fill_n(dots.begin(), std::min(currentDotCount + 1, dotCountMax), '.');
  shown = baseText + dots;
  targetText->text(shown);
  if (++currentDotCount > dotCountMax) currentDotCount = dotCountMin;
}
