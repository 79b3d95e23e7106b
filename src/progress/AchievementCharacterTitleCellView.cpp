#include "progress/AchievementCharacterTitleCellView.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"

void AchievementCharacterTitleCellView::Widgets(Template& t) { t(_titleText, "_titleText"); }
void AchievementCharacterTitleCellView::Set(int32_t characterTitleId) {
  auto* title = gr().characterTitleData.Find(characterTitleId);
  _titleText->text(title ? title->text : "");
}
