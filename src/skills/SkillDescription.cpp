#include "skills/SkillDescription.h"

std::string SkillDescription::GetDescriptionText() const {
  if (element) NotBuilt("the description of skills");
  return {};
}
