#include "skills/LearnSkillDatas.h"

#include "api/CommonApi.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"

bool LearnSkillDatas::GetIsLearn(const SkillItemElement* skillItem) {
  using Trigger = SkillItemElement::SkillTrigger;
  if (!skillItem) return false;
  if (skillItem->trigger == Trigger::ATTACK || skillItem->IsDefaultSKill()) return true;
  return PlayerController::inst && PlayerController::inst->playerStatus.level >= skillItem->learnPlayerLv;
}

bool LearnSkillDatas::GetIsLearn(int32_t skillItemNo) { return GetIsLearn(gr().skillItemData.Find(skillItemNo)); }

bool LearnSkillDatas::IsPreconditionSkill(std::span<const int32_t> precondition_skill_item_no) {
  auto end = std::ranges::find_if(precondition_skill_item_no, [](int32_t no) { return no < 1; });
  return std::all_of(precondition_skill_item_no.begin(), end, [](int32_t no) { return GetIsLearn(no); });
}

namespace {

bool IsShown(const SkillTreeNodeElement& node, const SkillItemElement* item, int32_t category) {
  if (!item || (node.jobNo == SkillTreeNodeElement::HIDDEN_JOB && !CommonApi::isLastAuthGm)) return false;
  if (item->isAllWeaponSkill() != (category == 0)) return false;
  if (category != 0 && !item->IsUsedSkill(static_cast<uint8_t>(category))) return false;
  return item->condition_display != 1 || LearnSkillDatas::IsPreconditionSkill(item->precondition_skill_item_no);
}

}  // namespace

std::vector<LearnSkillDatas::LearnInfo> LearnSkillDatas::GetUnlockWeponCategorySkill(int32_t weponCategoryId) {
  std::vector<LearnInfo> skills;
  for (auto* node : gr().skillTreeNodeList.values()) {
    const SkillItemElement* item = node->skillItem();
    if (IsShown(*node, item, weponCategoryId)) skills.push_back({GetIsLearn(item), false, item});
  }
  if (auto* category = gr().weaponCategoryData.Find(weponCategoryId)) {
    if (auto* usual = gr().skillItemData.Find(category->defaultSkillItemNo)) skills.push_back({true, false, usual});
  }
  std::ranges::sort(skills, {}, [](const LearnInfo& info) {
    return std::tuple(!info.isLearn, info.isLearn ? 0 : info.element->learnPlayerLv, info.element->skill_item_no);
  });
  return skills;
}

Task LearnSkillDatas::Update(int32_t currentWeponCategoryId) {
  updatedWeponCategoryId.reset();
  datas.clear();
  datas[0] = GetUnlockNoviceSkill();
  for (auto* category : gr().weaponCategoryData.values()) {
    datas[category->weaponCategoryNo] = GetUnlockWeponCategorySkill(category->weaponCategoryNo);
  }
  updatedWeponCategoryId = currentWeponCategoryId;
  co_return;
}
