/*
 * Reads skills, their motions and the skill sets of monsters, and works out which effects those
 * skills can show. Rows name each other by number or text id, and these are looked up through gr()
 * at the time of the call, so the tables concerned must be filled by then. For monsters the path
 * runs from set ids to skill ids, on to the skills that follow them, then to effect ids taken from
 * motions and hit areas, and last to the effect rows. The lists returned hold pointers to table
 * rows.
 */
#include "data/tables/SkillData.h"

#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"

namespace {

// Keeps the order in which values first came. It searches the whole list on each call, so the cost
// grows with the list.
template <class T>
void AddOnce(std::vector<T>& list, const T& value) {
  if (!std::ranges::count(list, value)) list.push_back(value);
}

}  // namespace

// The calls must stay in the order of the stored columns, skips included, since moving one would
// shift what the later ones read.
void SkillElement::Columns(TableRow& row) {
  row.int32(skill_no, "skill_no");
  row.text(skill_id, "skill_id");
  row.skip(1);
  row.uint8(derivation_type, "derivation_type");
  row.text(derivation_skill_id, "derivation_skill_id");
  row.skip(2);
  row.uint8(adjustment_target, "adjustment_target");
  row.uint8(adjustment_type, "adjustment_type");
  row.float32(adjustment_length, "adjustment_length");
  row.float32(spellcasting_time, "spellcasting_time");
  row.float32(invoke_time, "invoke_time");
  row.float32(stiffen_time, "stiffen_time");
  row.float32(cool_time, "cool_time");
  // Hit groups are stored in two runs: slots 0 to 9 here and 10 to 19 after moveSpeed.
  for (int32_t i = 0; i < 10; ++i) row.int32(hit_group_no[i], "hit_group_no");
  for (int32_t& motion : skill_motion_nos) row.int32(motion, "skill_motion_nos");
  row.boolean(ignore_user_collision, "ignore_user_collision");
  row.uint8(auto_skill_type, "auto_skill_type");
  row.uint8(auto_skill_range, "auto_skill_range");
  row.uint8(auto_skill_target, "auto_skill_target");
  row.skipText();
  row.skipText();
  row.skipText();
  row.float32(min_range, "min_range");
  row.float32(max_range, "max_range");
  row.longText(script, "script");
  row.skipLongText();
  row.uint8(arcanaExpansionType, "arcanaExpansionType");
  row.uint8(hitGroupNumBase, "hitGroupNumBase");
  row.uint8(hitGroupNumPerBullet, "hitGroupNumPerBullet");
  row.skip(1);
  row.boolean(lookChangeable, "lookChangeable");
  row.uint8(powerType, "powerType");
  row.boolean(isAvoidSkill, "isAvoidSkill");
  row.float32(moveSpeed, "moveSpeed");
  for (int32_t i = 10; i < 20; ++i) row.int32(hit_group_no[i], "hit_group_no");
  row.int32(defaultAttackCountNo, "defaultAttackCountNo");
  row.int32(consume_skill_point, "consume_skill_point");
}

// Slot i answers to skill_motion_nos[i]. It is null where no motion is found, so callers test each
// entry.
SkillElement::Motions SkillElement::skill_motion_by_weapon() const {
  Motions motions{};
  for (size_t i = 0; i < motions.size(); ++i) motions[i] = gr().skillMotionData.Find(skill_motion_nos[i]);
  return motions;
}

// The order of the slots decides: a motion for all weapons in an early slot wins over an exact
// match in a later one.
const SkillMotionElement* SkillElement::skill_motion_by_weapon(uint8_t equip_weapon_category, uint8_t dual_type) const {
  for (auto* motion : skill_motion_by_weapon()) {
    if (!motion) continue;
    uint8_t category = motion->weapon_category;
    // A dual_type of 3 fits category 153. Zero is kept out, or it would fit category 150. The sum
    // is an int and does not wrap, so a dual_type above 105 matches no category by this test.
    if ((dual_type != 0 && category == dual_type + SkillMotionElement::DUAL_TYPE_OFFSET) ||
        category == equip_weapon_category || category == SkillMotionElement::WEAPON_CATEGORY_ALL) {
      return motion;
    }
  }
  return nullptr;
}

std::vector<const SkillElement*> SkillElement::GetSkillElementsAddDeriveSkills(
    const std::vector<std::string>& skillIds) {
  std::vector<const SkillElement*> found;
  for (const std::string& first : skillIds) {
    auto* skill = gr().skillData.Find(first);
    // Ends a chain that loops, and also one that meets a skill added earlier, whose followers are
    // then in the list already. With A followed by B and B by C, asking for A and B gives A, B, C.
    while (skill && !std::ranges::count(found, skill)) {
      found.push_back(skill);
      // An empty derivation_skill_id makes Find return null, which is how a chain normally ends.
      skill = gr().skillData.Find(skill->derivation_skill_id);
    }
  }
  return found;
}

// Collects ids first and looks up rows last, so an effect shared by several skills is listed once.
// Ids without a row are dropped.
std::vector<const EffectElement*> SkillElement::GetEffectsBySkills(const std::vector<const SkillElement*>& skills,
                                                                   const std::string& elementFooter, bool isAlly) {
  std::vector<std::string> ids;
  std::vector<int64_t> areas;
  auto add = [&](const std::string& id) {
    // Empty ids are dropped before the footer is added, or the footer alone would pass for an id.
    // With footer "_b", "fire" becomes "fire_b".
    if (!id.empty()) AddOnce(ids, id + elementFooter);
  };
  for (auto* skill : skills) {
    bool isArcana = skill && skill->arcanaExpansionType != ArcanaExpansionType::None;
    // A footer limits the search to skills with an arcana expansion; with an empty one, every
    // skill that is not null takes part.
    if (!skill || (!isArcana && !elementFooter.empty())) continue;  // without arcana, all look plain
    for (auto* motion : skill->skill_motion_by_weapon()) {
      if (!motion) continue;
      add(motion->adjustment_effect_id);
      add(motion->spellcasting_effect_id);
      add(motion->invoke_effect_id);
    }
    for (int64_t group : skill->hit_group_no) {
      // Slots of zero or less hold no group.
      if (group <= 0) continue;
      // Groups may share an area, so the numbers are gathered once and the areas read after all
      // skills are done.
      for (auto* area : gr().attackCollisionGroupData.Find(group)) AddOnce(areas, area->hit_area_no);
    }
  }
  for (int64_t no : areas) {
    auto* area = gr().attackCollisionData.Find(no);
    if (!area) continue;
    // The display effect depends on the side, while the damage effect below is the same for both.
    add(isAlly ? area->display_effect_id_ally : area->display_effect_id_enemy);
    add(area->damage_effect_id);
  }
  std::vector<const EffectElement*> effects;
  for (const std::string& id : ids) {
    if (auto* effect = gr().effectData.Find(id)) effects.push_back(effect);
  }
  return effects;
}

SkillData::SkillData() : DataParseRecordDicAbstract("Skills") {}

const SkillElement* SkillData::Find(const std::string& skill_id) {
  if (skill_id.empty()) return nullptr;
  auto& all = ids.Get(*this, [this] {
    std::unordered_map<std::string, const SkillElement*> made;
    // If two rows share a skill_id, the first one met stays and the later one is not put in its
    // place.
    for (auto* skill : values()) made.try_emplace(skill->skill_id, skill);
    return made;
  });
  auto skill = all.find(skill_id);
  return skill == all.end() ? nullptr : skill->second;
}

// The three phases come one after the other, each with its motion, its effect and that effect's
// times, then its sound and start time.
void SkillMotionElement::Columns(TableRow& row) {
  row.int32(skill_motion_no, "skill_motion_no");
  row.uint8(weapon_category, "weapon_category");
  row.text(adjustment_motion_id, "adjustment_motion_id");
  row.text(adjustment_effect_id, "adjustment_effect_id");
  row.float32(adjustment_effect_start_time, "adjustment_effect_start_time");
  row.float32(adjustment_effect_display_time, "adjustment_effect_display_time");
  row.text(adjustment_sound_id, "adjustment_sound_id");
  row.float32(adjustment_sound_start_time, "adjustment_sound_start_time");
  row.text(spellcasting_motion_id, "spellcasting_motion_id");
  row.text(spellcasting_effect_id, "spellcasting_effect_id");
  row.float32(spellcasting_effect_start_time, "spellcasting_effect_start_time");
  row.float32(spellcasting_effect_display_time, "spellcasting_effect_display_time");
  row.text(spellcasting_sound_id, "spellcasting_sound_id");
  row.float32(spellcasting_sound_start_time, "spellcasting_sound_start_time");
  row.text(invoke_motion_id, "invoke_motion_id");
  row.text(invoke_effect_id, "invoke_effect_id");
  row.float32(invoke_effect_start_time, "invoke_effect_start_time");
  row.float32(invoke_effect_display_time, "invoke_effect_display_time");
  row.text(invoke_sound_id, "invoke_sound_id");
  row.float32(invoke_sound_start_time, "invoke_sound_start_time");
}

const MotionElement* SkillMotionElement::adjustment_motion() const {
  return gr().motionData.Find(adjustment_motion_id);
}
const MotionElement* SkillMotionElement::spellcasting_motion() const {
  return gr().motionData.Find(spellcasting_motion_id);
}
const MotionElement* SkillMotionElement::invoke_motion() const { return gr().motionData.Find(invoke_motion_id); }

SkillMotionData::SkillMotionData() : DataParseRecordDicAbstract("SkillMotions") {}

void AISkillSetElement::Columns(TableRow& row) {
  row.text(ai_skill_set_id, "ai_skill_set_id");
  row.text(skill_id, "skill_id");
}

AISkillSetData::AISkillSetData() : DataParseRecordListAbstract("AISkillSet") {}

std::vector<const EffectElement*> AISkillSetData::GetEffectsByAISkillSetIds(
    const std::vector<std::string>& aiSkillSetIds) {
  std::vector<std::string> skills;
  for (const std::string& set : aiSkillSetIds) {
    // Sets may share skills, so an id that is already listed is passed over.
    for (auto* entry : Find(set)) AddOnce(skills, entry->skill_id);
  }
  // The empty footer keeps the effect ids plain, and false picks the display effects meant for
  // enemies.
  return SkillElement::GetEffectsBySkills(SkillElement::GetSkillElementsAddDeriveSkills(skills), "", false);
}
