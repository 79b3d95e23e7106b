#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

struct SkillItemElement;

/// Describes a skill, and its second level.
class SkillDetailView : public Component {
 public:
  void UpdateButton(const SkillItemElement& skillItemElement);
};
