#include "progress/AchievementCharacterTitleCellView.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
<<<<<<< HEAD
#include "ui/widgets/SelectBar.h"

void AchievementCharacterTitleCellView::Widgets(Template& t) {
  t.own(_background, "_background"), t.own(_button, "_button"), t.own(_layoutGroup, "_layoutGroup");
  t(_titleText, "_titleText"), t(_spacer, "_spacer"), t(_badgeImage, "_badgeImage");
}
=======
#include "engine/Parts.h"
#include "ui/widgets/SelectBar.h"

void AchievementCharacterTitleCellView::Widgets(Template& t) {
  t.optional(_titleText, "_titleText"), t.optional(_spacer, "_spacer"), t.optional(_badgeImage, "_badgeImage");
  t.optional(_layoutGroup, "_layoutGroup"), t.optional(_button, "_button");
}
void AchievementCharacterTitleCellView::OnCreated() {
  if (!_titleText) BuildParts("UGUI/Achievement/AchievementCharacterTitleCell", *this);
}
>>>>>>> main

void AchievementCharacterTitleCellView::Set(int32_t characterTitleId) {
  Set(gr().characterTitleData.Find(characterTitleId), Layout::Center, false);
}
void AchievementCharacterTitleCellView::Set(const CharacterTitleElement* titleElement, Layout layout, bool badge) {
<<<<<<< HEAD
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
=======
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
void AchievementCharacterTitleCellView::Select(bool select) { SelectBar::Select(this, select); }
>>>>>>> main
