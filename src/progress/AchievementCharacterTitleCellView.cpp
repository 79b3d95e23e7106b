#include "progress/AchievementCharacterTitleCellView.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Parts.h"
#include "ui/widgets/SelectBar.h"

void AchievementCharacterTitleCellView::Widgets(Template& t) {
  t.optional(_titleText, "_titleText"), t.optional(_spacer, "_spacer"), t.optional(_badgeImage, "_badgeImage");
  t.optional(_layoutGroup, "_layoutGroup"), t.optional(_button, "_button");
}
void AchievementCharacterTitleCellView::OnCreated() {
  if (!_titleText) BuildParts("UGUI/Achievement/AchievementCharacterTitleCell", *this);
}

void AchievementCharacterTitleCellView::Set(int32_t characterTitleId) {
  Set(gr().characterTitleData.Find(characterTitleId), Layout::Center, false);
}
void AchievementCharacterTitleCellView::Set(const CharacterTitleElement* titleElement, Layout layout, bool badge) {
  Set(titleElement ? titleElement->text : "");
  SetLayout(layout, badge);
}
void AchievementCharacterTitleCellView::SetLayout(Layout layout, bool badge) {
  bool centered = layout != Layout::Right && layout != Layout::Left;
  _titleText->align(centered ? TextAlign::Center : layout == Layout::Right ? TextAlign::Right : TextAlign::Left);
  _spacer->active(!centered);
  _badgeImage->object().active(!centered && badge);
  if (!centered) _layoutGroup->reversed(layout == Layout::Left);
}
void AchievementCharacterTitleCellView::Select(bool select) { SelectBar::Select(_button.get(), select); }
