#include "equipment/SkillDetailView.h"

#include "core/wordings/equipment.h"
#include "data/tables/GlobalResources.h"
#include "engine/Parts.h"
#include "equipment/SkillMenu.h"
#include "skills/SkillDescription.h"
#include "ui/widgets/SelectBar.h"

void SkillDetailView::Widgets(Template& t) {
  t.optional(descLabel, "descLabel"), t.optional(detailBar, "detailBar");
  t.optional(levelButtonRoot, "levelButtonRoot"), t.optional(level1Button, "level1Button");
  t.optional(level2Button, "level2Button");
}

void SkillDetailView::OnCreated() {
  if (!detailBar) BuildParts("UGUI/SkillMenu/SkillDetailView", *this);
  level1Button->SetText(Text::SkillDetailUI77);
  level2Button->SetText(Text::SkillDetailUI78);
  level1Button->button()->clicked.Add(this, [this] { SetLevel(0); });
  level2Button->button()->clicked.Add(this, [this] { SetLevel(1); });
}

void SkillDetailView::UpdateButton(const SkillItemElement* skill) {
  levels.clear();
  auto* first = skill ? gr().skillItemData.GetLevelOneSkill(skill) : nullptr;
  if (first && gr().skillTreeNodeList.FindBySkillItemNo(first->skill_item_no)) {
    auto chain = gr().skillItemData.GetSkillTreeNodeSkill(skill->skill_item_no);
    levels.assign(chain.begin(), chain.end());
  }
  levelButtonRoot->active(levels.size() > 1);
  levels.size() > 1 ? SetLevel(0) : SetDetail(skill);
}

void SkillDetailView::SetLevel(size_t level) {
  SelectBar::Select(level1Button.get(), level == 0);
  SelectBar::Select(level2Button.get(), level == 1);
  SetDetail(levels.at(level));
}

void SkillDetailView::SetDetail(const SkillItemElement* skill) {
  detailBar->SetElement_Detail(skill);
  descLabel->text(SkillDescription::GetDescriptionText(skill));
}
