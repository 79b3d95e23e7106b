/*
 * Reads skill items and the tree nodes that tie them to jobs, and answers questions about levels
 * and chains. Every level of a skill is a row with its own number, and
 * precondition_skill_item_no[0] names the level before it. Walking back along that link finds the
 * first level; counting up from there finds the later ones, and the comparisons and level searches
 * rest on these two walks. Tree nodes reach their skill through gr(), so the skill items must be
 * filled before nodes are searched.
 */
#include "data/tables/SkillItemData.h"

#include "app/GameConstants.h"
#include "core/wordings/data.h"
#include "data/tables/GlobalResources.h"

void SkillItemElement::Columns(TableRow& row) {
  row.int32(skill_item_no, "skill_item_no");
  row.translated(japanese_name, "japanese_name", 1);
  row.translated(japanese_description, "japanese_description", 2);
  row.uint8(skill_level, "skill_level");
  row.uint8(trigger, "trigger");
  for (int32_t i = 0; i < 3; ++i) row.int32(precondition_skill_item_no[i], "precondition_skill_item_no");
  row.text(charge0_normal_skill_id, "charge0_normal_skill_id");
  row.skipText();
  row.skipText();
  row.text(icon_texture_name, "icon_texture_name");
  // These categories have no column in the row and are marked as usable. Together with the eleven
  // read next and number 18 further down they fill indexes 0 to 18.
  for (int32_t category : {0, 8, 10, 11, 14, 15, 16}) usedWeapons[category] = 1;
  for (int32_t category : {1, 2, 3, 4, 5, 6, 7, 9, 12, 13, 17}) row.uint8(usedWeapons[category], "usedWeapons");
  row.int16(limitLv, "limitLv");
  row.skipText();
  row.uint8(condition_display, "condition_display");
  row.uint8(usedWeapons[18], "usedWeapons");
  row.skip(5);
  row.boolean(IsDashSkill, "IsDashSkill");
  row.text(frame_name, "frame_name");
  row.skip(4);
  row.skip(3);
  // The last two preconditions are stored apart from the first three, which were read above.
  for (int32_t i = 3; i < 5; ++i) row.int32(precondition_skill_item_no[i], "precondition_skill_item_no");
  row.skip(2);
  row.uint8(damageType, "damageType");
  row.float32(hitDamValue, "hitDamValue");
  row.int32(HealValue, "HealValue");
  row.float32(hitHealValue, "hitHealValue");
  row.skipLongText();
  row.skip(1);
  row.uint8(rangeType, "rangeType");
  row.int32(coolTimeGroupNo, "coolTimeGroupNo");
  row.int32(learnPlayerLv, "learnPlayerLv");
  row.int32(unlockDungeonLv, "unlockDungeonLv");
  for (int32_t i = 0; i < 5; ++i) {
    bool equipable = true;
    row.boolean(equipable, "equipableSlot");
    // Appends, so running Columns twice on one element would add five more slots.
    equipableSlot.push_back(equipable);
  }
  // Rows of a build below 34 end here. Reading on would run past their columns, so the area effect
  // fields keep what they had.
  if (row.build() < 34) return;
  row.text(aoeEffectId, "aoeEffectId");
  // The row stores just x and z, so y is set to leave the height unscaled.
  aoeEffectScale.y = 1;
  row.float32(aoeEffectScale.x, "aoeEffectScale");
  row.float32(aoeEffectScale.z, "aoeEffectScale");
  row.float32(aoeEffectPos.x, "aoeEffectPos");
  row.float32(aoeEffectPos.z, "aoeEffectPos");
}

// Triggers that are not listed count as inactive, so a new active one must be added here.
bool SkillItemElement::IsActiveSkill() const {
  switch (trigger) {
    case SkillTrigger::ACTIVE:
    case SkillTrigger::ATTACK:
    case SkillTrigger::JUMP:
    case SkillTrigger::STEP:
    case SkillTrigger::AVATAR_SET:
    case SkillTrigger::MOUNT:
      return true;
    default:
      return false;
  }
}

// Weapon types count from 1 and indexes from 0: type 3 reads usedWeapons[2]. Type 0 has no index
// and asks for a skill that suits all weapons.
bool SkillItemElement::IsUsedSkill(uint8_t right_weapon_type) const {
  if (right_weapon_type == 0) return isAllWeaponSkill();
  return right_weapon_type <= usedWeapons.size() && usedWeapons[right_weapon_type - 1] == 1;
}

std::string SkillItemElement::damageTypeName() const {
  switch (damageType) {
    case 1:
      return Say(Text::DamageTypePhysics);
    case 2:
      return Say(Text::DamageTypeMagic);
    case 3:
      return Say(Text::DamageTypeHeal);
    default:
      return "-";
  }
}

std::string SkillItemElement::rangeTypeName() const {
  switch (rangeType) {
    case 1:
      return Say(Text::RangeTypeMelee);
    case 2:
      return Say(Text::RangeTypeMidrange);
    case 3:
      return Say(Text::RangeTypeRanged);
    default:
      return "-";
  }
}

// Puts the normal skill frame in place of an empty name.
std::string SkillItemElement::FrameNameNullOrEmpty() const {
  return frame_name.empty() ? GameConstants::ICON_FRAME_NORMAL_SKILL : frame_name;
}

std::vector<int32_t> SkillItemElement::GetEquipableSlotIndex() const {
  std::vector<int32_t> slots;
  for (size_t i = 0; i < equipableSlot.size(); ++i) {
    if (equipableSlot[i]) slots.push_back(static_cast<int32_t>(i));
  }
  return slots;
}

// An empty equipableSlot allows every slotIndex, although GetEquipableSlotIndex lists none for it.
// Otherwise an index outside the list gives false.
bool SkillItemElement::IsEquipable(int32_t slotIndex) const {
  if (equipableSlot.empty()) return true;
  return slotIndex >= 0 && slotIndex < static_cast<int32_t>(equipableSlot.size()) && equipableSlot[slotIndex];
}

SkillItemData::SkillItemData() : DataParseRecordDicAbstract("SkillItems") {}

// Sorts a copy by skill_item_no, so the order of the base class's own list stays as it is.
const SkillItemData::List& SkillItemData::values() {
  return _values.Get(*this, [this] {
    List all = DataParseRecordDicAbstract::values();
    std::ranges::sort(all, {}, &SkillItemElement::skill_item_no);
    return all;
  });
}

const SkillItemElement* SkillItemData::FindByTriggerType(SkillItemElement::SkillTrigger triggerType) {
  return Find([=](const SkillItemElement& skill) { return skill.trigger == triggerType; });
}

const SkillItemData::List& SkillItemData::FindDefaultSkill() {
  return defaultSkills.Get(
      *this, [this] { return FindAll([](const SkillItemElement& skill) { return skill.IsDefaultSKill(); }); });
}

const SkillItemElement* SkillItemData::GetLevelOneSkill(int32_t skillItemNo) {
  return GetLevelOneSkill(Find(skillItemNo));
}

// With 103 needing 102 and 102 needing 101 of level 1, each of the three gives 101. A link to a
// skill that is not found gives null.
const SkillItemElement* SkillItemData::GetLevelOneSkill(const SkillItemElement* element) {
  // A chain that comes back to a skill has no first level.
  std::unordered_set<int32_t> seen;
  while (element && seen.insert(element->skill_item_no).second) {
    int32_t before = element->precondition_skill_item_no[0];
    // Comes before the level test, so even a level 1 skill that names itself as its precondition
    // gives null.
    if (before == element->skill_item_no) return nullptr;
    if (element->skill_level < 2) return element;
    element = Find(before);
  }
  return nullptr;
}

// Branches of one chain share a first level and so count as equal. Equal numbers give true even if
// there is no such skill.
bool SkillItemData::CompareSkill_Node(int32_t skillItemNo1, int32_t skillItemNo2) {
  if (skillItemNo1 == skillItemNo2) return true;
  auto* first = GetLevelOneSkill(skillItemNo1);
  // Without the test of first, two skills that have no first level would compare equal as nulls.
  return first && first == GetLevelOneSkill(skillItemNo2);
}

bool SkillItemData::CompareSkill_NodeLevel(int32_t skillItemNo1, int32_t skillItemNo2) {
  if (skillItemNo1 == skillItemNo2) return true;
  auto *skill1 = Find(skillItemNo1), *skill2 = Find(skillItemNo2);
  return skill1 && skill2 && skill1->skill_level == skill2->skill_level &&
         CompareSkill_Node(skillItemNo1, skillItemNo2);
}

// Gives the levels up to this skill, lowest first, and none above it. Where a link is missing it
// returns the part it found, while GetLevelOneSkill would give null.
SkillItemData::List SkillItemData::GetSeriesSkillTreeNodeSkill(int32_t skillItemNo) {
  List series;
  auto* skill = Find(skillItemNo);
  while (skill && !std::ranges::count(series, skill)) {
    series.push_back(skill);
    if (skill->skill_level < 2) break;
    skill = Find(skill->precondition_skill_item_no[0]);
  }
  std::ranges::reverse(series);
  return series;
}

// Say 101 is level 1, 102 needs 101, and both 103 and 104 are level 3 and need 102. 104 does not
// name 103, the last in the chain, but is taken as a branch because 103 has the same precondition
// and level. Any of the four numbers gives all four.
SkillItemData::List SkillItemData::GetSkillTreeNodeSkill(int32_t skillItemNo) {
  auto* first = GetLevelOneSkill(skillItemNo);
  if (!first) return {};
  // The numbers of a chain follow each other. Two skills of one level may need the same one before them.
  List chain{first};
  // A gap in the numbers ends the chain, even if later skills belong to it.
  while (auto* next = Find(chain.back()->skill_item_no + 1)) {
    int32_t before = next->precondition_skill_item_no[0];
    bool isBranch = std::ranges::any_of(chain, [=](auto* skill) {
      return skill->precondition_skill_item_no[0] == before && skill->skill_level == next->skill_level;
    });
    // A level 1 skill starts the next chain.
    if (next->skill_level == 1 || (before != chain.back()->skill_item_no && !isBranch)) break;
    chain.push_back(next);
  }
  return chain;
}

// Gives several skills where the chain branches at that level, and none if it lacks the level.
SkillItemData::List SkillItemData::FindTargetLevelSkill(int32_t skillItemNo, int32_t in_lv) {
  List chain = GetSkillTreeNodeSkill(skillItemNo);
  std::erase_if(chain, [=](auto* skill) { return skill->skill_level != in_lv; });
  return chain;
}

SkillItemData::List SkillItemData::FindNextLevelSkill(int32_t skillItemNo) {
  auto* skill = Find(skillItemNo);
  return skill ? FindNextLevelSkill(*skill) : List();
}

SkillItemData::List SkillItemData::FindNextLevelSkill(const SkillItemElement& nowSkillEle) {
  List next = FindTargetLevelSkill(nowSkillEle.skill_item_no, nowSkillEle.skill_level + 1);
  // Drops skills of the right level that follow another branch. In a chain where 103 and 104 both
  // need 102, asking for 102 keeps both.
  std::erase_if(next, [&](auto* skill) { return skill->precondition_skill_item_no[0] != nowSkillEle.skill_item_no; });
  return next;
}

void SkillTreeNodeElement::Columns(TableRow& row) {
  row.int32(jobNo, "jobNo");
  row.int32(skillItemNo, "skillItemNo");
  row.uint8(skillCategoryNo, "skillCategoryNo");
}

const SkillItemElement* SkillTreeNodeElement::skillItem() const { return gr().skillItemData.Find(skillItemNo); }

SkillTreeNodeData::SkillTreeNodeData() : DataParseRecordListAbstract("SkillTreeNodes") {}

const SkillTreeNodeElement* SkillTreeNodeData::FindBySkillItemNo(int32_t skillItemNo) {
  // A node whose skill item is not found is passed over.
  return Find([=](const SkillTreeNodeElement& node) { return node.skillItemNo == skillItemNo && node.skillItem(); });
}

SkillTreeNodeData::List SkillTreeNodeData::FindByWeponCategory(int32_t weponCategory) {
  return FindAll([=](const SkillTreeNodeElement& node) {
    auto* skill = node.skillItem();
    // Negative categories are refused before the cast, which would turn -1 into 255. Zero passes
    // and asks for skills that suit all weapons.
    return node.jobNo != SkillTreeNodeElement::HIDDEN_JOB && weponCategory >= 0 && skill &&
           skill->IsUsedSkill(static_cast<uint8_t>(weponCategory));
  });
}

SkillTreeNodeData::List SkillTreeNodeData::FindByLearnLv(int32_t playerLv) {
  return FindAll([=](const SkillTreeNodeElement& node) {
    auto* skill = node.skillItem();
    // Wants the exact level: 10 finds skills learned at 10, not those learned before.
    return node.jobNo != SkillTreeNodeElement::HIDDEN_JOB && skill && skill->learnPlayerLv == playerLv;
  });
}
