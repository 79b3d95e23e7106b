#pragma once
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"

/// Describes a skill in words.
class SkillDescription {
 public:
  const SkillItemElement* element = nullptr;

  std::string GetLeanConditionText() const;
  /// What the next level asks for; empty at the last one.
  std::string GetLevelUpCondition() const;
  std::string GetDescriptionText() const;
  static std::string GetDescriptionText(const SkillItemElement* skill) {
    return SkillDescription{skill}.GetDescriptionText();
  }
  /// Its numbers, a line each, with what the player's own bonuses make of them.
  static std::string SkillFeatureText(const SkillItemElement* element, const SkillElement* skillElement = nullptr);
};
