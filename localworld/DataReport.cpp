/*
 * Turns records of the loaded tables into short texts for people to read. Each of the three
 * functions starts from one number or id, finds its record through gr() and follows the references
 * from there to motions, hit areas, effects, portals, monsters and drops. The tables must have
 * been filled before, since nothing is loaded here. A missing starting record gives an empty text,
 * while a missing record further on shows as "?" or is left out.
 */
#include "localworld/DataReport.h"

#include "core/Format.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillData.h"

namespace localworld {
namespace {

// An open side stays blank, so an end without a start gives " to 2030-01-01 00:00". Only when both
// are missing is it "always".
std::string Period(const std::optional<DateTime>& start, const std::optional<DateTime>& end) {
  auto text = [](auto& date) { return date ? FormatDate(*date, "yyyy-MM-dd HH:mm") : std::string(); };
  return start || end ? text(start) + " to " + text(end) : "always";
}

std::string MotionText(const MotionElement* motion) { return motion ? motion->filePath + " " + motion->animName : "-"; }

// Starts with its own " drops " so that it can be put straight behind a monster's name; a table
// without drops adds nothing to the line. Two drops give " drops Potion x1, Ring x2".
std::string Drops(int32_t table) {
  std::string text;
  for (auto* drop : gr().monsterDropData.Find(table)) {
    auto* item = gr().itemData.Find(drop->itemNo);
    text += fmt::format("{}{} x{}", text.empty() ? " drops " : ", ", item ? item->jpName : "?", drop->itemCount);
  }
  return text;
}

}  // namespace

std::string DescribeItem(int32_t itemNo) {
  auto* item = gr().itemData.Find(itemNo);
  if (!item) return "";
  return fmt::format("{} {}\n{}, {}\nbuy {}, sell {}\navailable {}, works {}\n{}\n", item->itemNo, item->fullName(),
                     gr().itemTierData.GetName(item->tier), gr().itemRarityData.GetName(item->rarity), item->buyPrice,
                     item->sellPriceGold, Period(item->startTime, item->endTime),
                     Period(item->affectStartTime, item->affectEndTime), item->jpDescription());
}

std::string DescribeSkill(const std::string& skillId) {
  std::string text;
  // The list can hold further skills that derive from the one asked for, and each gets its own
  // block. With an empty list the text stays empty.
  for (auto* skill : SkillElement::GetSkillElementsAddDeriveSkills({skillId})) {
    text += fmt::format("{} {}\n", skill->skill_no, skill->skill_id);
    for (auto* motion : skill->skill_motion_by_weapon()) {
      // The list by weapon can have null entries, which must be passed over before the motion is
      // read.
      if (!motion) continue;
      text += fmt::format("  weapon {}: {}, {}\n", motion->weapon_category, MotionText(motion->spellcasting_motion()),
                          MotionText(motion->invoke_motion()));
    }
    for (int64_t group : skill->hit_group_no) {
      // A skill names groups, a group has places with a start time each, and a place names the
      // area that holds the shape and strength. A place whose area isn't found is left out.
      for (auto* place : gr().attackCollisionGroupData.Find(group)) {
        auto* area = gr().attackCollisionData.Find(place->hit_area_no);
        if (!area) continue;
        text += fmt::format("  hits from {} s for {} s, shape {}, {} m by {} m, strength {}\n", place->hit_start_time,
                            area->judgement_exist_time, area->shape_type, area->shape_radius, area->shape_length,
                            area->damage_monster_coefficient);
      }
    }
    for (auto* effect : SkillElement::GetEffectsBySkills({skill}, "", true)) {
      text += fmt::format("  effect {} {}\n", effect->effect_id, effect->effect_path);
    }
  }
  return text;
}

std::string DescribeField(int32_t fieldNo) {
  auto* field = gr().fieldData.Find(fieldNo);
  if (!field) return "";
  std::string text = fmt::format("{} {}, {}\n", fieldNo, field->field_jname, field->landscape);
  for (auto* portal : gr().fieldPortalData.FindFieldIDList(fieldNo)) {
    // The portal is listed even when the field it leads to isn't in the data, with "?" for the
    // name.
    auto* target = gr().fieldData.Find(portal->to_field_no);
    text += fmt::format("  portal {} leads to {}\n", portal->disp_name, target ? target->field_jname : "?");
  }
  for (auto* place : gr().fieldMonsterData.GetMobsInField(fieldNo)) {
    auto* monster = gr().monsterData.Find(place->monster_no);
    // A monster has two drop tables, and each that has drops adds its own " drops " part to the
    // line.
    text += fmt::format("  {} {}{}{}\n", place->spawnCount, monster ? monster->monster_jname : "?",
                        Drops(place->dropTableId1), Drops(place->dropTableId2));
  }
  return text;
}

}  // namespace localworld
