#include "skills/SkillTouchButton.h"

void SkillTouchButton::SetSelected(bool) { NotBuilt("the shortcut buttons"); }
void SkillTouchButton::OnCreated() {}
void SkillTouchButton::OnUpdate() {}
void SkillTouchButton::OnDrag(PointerEvent&) {}
void SkillTouchButton::OnEndDrag(PointerEvent&) {}
void SkillTouchButton::Widgets(Template&) {}
