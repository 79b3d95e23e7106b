#include "progress/TowerAchievementContentView.h"

void TowerAchievementContentView::Widgets(Template& t) {
  t(_titleText, "_titleText", Title), t(_messageText, "_messageText");
  t(_tabView, "_tabView"), t(_scrollRect, "_scrollRect"), t(_closeButton, "_closeButton", Cancel);
}
