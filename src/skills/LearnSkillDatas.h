#pragma once
#include "data/tables/SkillItemData.h"

/// The skills that the player sees for each kind of weapon, learned ones first.
class LearnSkillDatas {
 public:
  struct LearnInfo {
    bool isLearn = false;
    bool isMasterRegist = false;
    const SkillItemElement* element = nullptr;
    bool operator==(const LearnInfo&) const = default;
  };
  /// By the number of the weapon category; 0: skills for every weapon.
  std::map<int32_t, std::vector<LearnInfo>> datas;

  Task Update(int32_t currentWeponCategoryId);
  int32_t lastUpdatedWeponCategoryId() const { return updatedWeponCategoryId.value_or(0); }
  static std::vector<LearnInfo> GetUnlockWeponCategorySkill(int32_t weponCategoryId);
  static std::vector<LearnInfo> GetUnlockNoviceSkill() { return GetUnlockWeponCategorySkill(0); }
  static std::vector<LearnInfo> GetDebugSkills(int32_t) { return {}; }
  static bool GetIsLearn(const SkillItemElement* skillItem);
  static bool GetIsLearn(int32_t skillItemNo);
  /// Whether every skill that must come before is learned. The list ends at the first 0.
  static bool IsPreconditionSkill(std::span<const int32_t> precondition_skill_item_no);

 private:
  std::optional<int32_t> updatedWeponCategoryId;  // nothing during an update
};
