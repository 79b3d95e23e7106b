#include "skills/SkillTouchButtonController.h"

void SkillTouchButtonController::ButtonCancel() { NotBuilt("shortcut buttons"); }
void SkillTouchButtonController::SetCoolTime(double, double, bool) { NotBuilt("shortcut buttons"); }
void SkillTouchButtonController::SetSkillCoolTime(double, double) { NotBuilt("shortcut buttons"); }
void SkillTouchButtonController::SetSp(float) { NotBuilt("shortcut buttons"); }
