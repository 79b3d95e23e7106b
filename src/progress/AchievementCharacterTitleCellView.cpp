#include "progress/AchievementCharacterTitleCellView.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "ui/widgets/SelectBar.h"

void AchievementCharacterTitleCellView::Widgets(Template& t) {
  t.own(_background, "_background"), t.own(_button, "_button"), t.own(_layoutGroup, "_layoutGroup");
  t(_titleText, "_titleText"), t(_spacer, "_spacer"), t(_badgeImage, "_badgeImage");
}

void AchievementCharacterTitleCellView::Set(int32_t characterTitleId) {
  Set(gr().characterTitleData.Find(characterTitleId), Layout::Center, false);
}
void AchievementCharacterTitleCellView::Set(const CharacterTitleElement* titleElement, Layout layout, bool badge) {
  Set(FieldOf(titleElement, &CharacterTitleElement::text));
  SetLayout(layout, badge);
}

void AchievementCharacterTitleCellView::SetLayout(Layout layout, bool badge) {
  bool aside = layout == Layout::Right || layout == Layout::Left;
  _titleText->align(layout == Layout::Right  ? TextAlign::Right
                    : layout == Layout::Left ? TextAlign::Left
                                             : TextAlign::Center);
  _spacer->active(aside);
  _badgeImage->object().active(aside && badge);
  if (aside) _layoutGroup->reversed(layout == Layout::Left);
}

void AchievementCharacterTitleCellView::Select(bool select) { SelectBar::Select(_background.get(), select); }
