#include "equipment/SkillDetailView.h"

void SkillDetailView::UpdateButton(const SkillItemElement&) { NotBuilt("the description of a skill"); }
