#include "api/Maps.h"

#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"

void CommonApi::MapChange(int32_t map_no, int32_t entrance_no) {
  const FieldEntranceElement* entrance = gr().fieldEntranceData.Find(map_no, entrance_no);
  if (!entrance) return GameCommandApi::RequestCommand("mapchange", map_no);
  MapChange(map_no, {entrance->position_x, entrance->position_y, entrance->position_z}, entrance->angle);
}
void CommonApi::MapChange(int32_t map_no, Vector3 position, float angle) {
  GameCommandApi::RequestCommand("mapchange", map_no, position.x, position.y, position.z, angle);
}

void CommonApi::SetObjRecieveRadius(float) { NotBuilt("the distance of others"); }
void CommonApi::ExitRoomStart() { NotBuilt("the way out of a room"); }
TaskOf<SceneObject*> CommonApi::LoadMapScene(std::string) { return NotBuilt("maps"), TaskOf<SceneObject*>(); }
TaskOf<std::string> CommonApi::LoadMapResourceStart(std::shared_ptr<const MobfieldInResponse>,
                                                    std::vector<std::string>) {
  return NotBuilt("what a map needs"), TaskOf<std::string>();
}

void CommonApi::AddSkills(std::vector<std::string>& skills, std::string targetSkill, bool derivation) {
  while (!targetSkill.empty() && !std::ranges::count(skills, targetSkill)) {
    skills.push_back(targetSkill);
    const SkillElement* skill = derivation ? gr().skillData.Find(targetSkill) : nullptr;
    targetSkill = skill ? skill->derivation_skill_id : "";
  }
}

std::vector<std::string> CommonApi::SkillItemsToSkills(const std::vector<const SkillItemElement*>& items,
                                                       bool includeDerivationSkill) {
  std::vector<std::string> skills;
  for (auto* item : items) {
    if (item) AddSkills(skills, item->charge0_normal_skill_id, includeDerivationSkill);
  }
  return skills;
}

TaskHandle<void> CommonApi::LoadSkillResourceStart(std::vector<const SkillItemElement*>, FieldPlayerController*,
                                                   std::string) {
  return NotBuilt("the effects of skills"), TaskHandle<void>();
}
