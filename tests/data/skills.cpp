#include "data/tables/AttackCollisionData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"
#include "tests/data/FillTable.h"

namespace {

std::string Numbers(const SkillItemData::List& skills) {
  std::string numbers;
  for (auto* skill : skills) numbers += fmt::format("{} ", skill->skill_item_no);
  return numbers;
}

std::string Ids(const std::vector<const EffectElement*>& effects) {
  std::string ids;
  for (auto* effect : effects) ids += effect->effect_id + ' ';
  return ids;
}

void ExpectNear(Vector3 is, Vector3 should) {
  EXPECT_LT(Distance(is, should), 1e-4f) << is.x << ' ' << is.y << ' ' << is.z;
}

}  // namespace

TEST(data_skills, LevelsFormChains) {
  auto level = [](int32_t no, int32_t level, int32_t before) {
    return FilledRecord{{"skill_item_no", no}, {"skill_level", level}, {"precondition_skill_item_no", before}};
  };
  SkillItemData skills;
  FillTable(skills, {level(100, 1, 0), level(101, 2, 100), level(102, 2, 100), level(103, 3, 101), level(104, 1, 0),
                     level(200, 2, 200), level(300, 2, 301), level(301, 2, 300)});
  EXPECT_EQ(Numbers(skills.GetSkillTreeNodeSkill(101)), "100 101 102 ");
  EXPECT_EQ(Numbers(skills.FindNextLevelSkill(100)), "101 102 ");
  EXPECT_EQ(Numbers(skills.FindNextLevelSkill(102)), "");
  EXPECT_EQ(Numbers(skills.GetSeriesSkillTreeNodeSkill(103)), "100 101 103 ");
  EXPECT_TRUE(skills.CompareSkill_NodeLevel(101, 102));
  EXPECT_FALSE(skills.CompareSkill_NodeLevel(101, 103));
  for (int32_t broken : {200, 300, 999}) EXPECT_EQ(skills.GetLevelOneSkill(broken), nullptr) << broken;
  EXPECT_EQ(Numbers(skills.GetSeriesSkillTreeNodeSkill(300)), "301 300 ") << "ends where it would start again";
}

TEST(data_skills, SkillItemsTellWeaponsAndSlots) {
  SkillItemData skills;
  FillTable(
      skills,
      {{{"skill_item_no", 1}, {"usedWeapons", 1}, {"equipableSlot", "true", "false", "false"}, {"damageType", 7}}});
  auto* skill = skills.Find(1);
  EXPECT_TRUE(skill->IsUsedSkill(1)) << "every skill fits category 1";
  EXPECT_TRUE(skill->IsUsedSkill(2));
  for (uint8_t category : {0, 3, 20}) EXPECT_FALSE(skill->IsUsedSkill(category)) << int(category);
  EXPECT_TRUE(skill->IsEquipable(0));
  EXPECT_FALSE(skill->IsEquipable(2));
  EXPECT_FALSE(skill->IsEquipable(5));
  EXPECT_TRUE(SkillItemElement().IsEquipable(5));
  EXPECT_EQ(skill->damageTypeName(), "-");
}

TEST(data_skills, EffectsAreKnownBeforeASkillIsUsed) {
  FillTable(gr().skillData,
            {{{"skill_no", 1},
              {"skill_id", "slash"},
              {"derivation_skill_id", "stab"},
              {"hit_group_no", 7},
              {"skill_motion_nos", 0, 5}},
             {{"skill_no", 2}, {"skill_id", "stab"}, {"derivation_skill_id", "slash"}, {"hit_group_no", 7, -1}},
             {{"skill_no", 3}, {"skill_id", "arcana"}, {"arcanaExpansionType", 1}, {"skill_motion_nos", 5}}});
  FillTable(gr().skillMotionData, {{{"skill_motion_no", 5}, {"weapon_category", 255}, {"invoke_effect_id", "flash"}},
                                   {{"skill_motion_no", 6}, {"weapon_category", 152}}});
  FillTable(gr().attackCollisionGroupData, {{{"hit_group_no", 7}, {"hit_area_no", 70}},
                                            {{"hit_group_no", 7}, {"hit_area_no", 71}},
                                            {{"hit_group_no", 7}, {"hit_area_no", 72}}});
  FillTable(gr().attackCollisionData,
            {{{"hit_area_no", 70}, {"display_effect_id_enemy", "red"}, {"damage_effect_id", "hurt"}},
             {{"hit_area_no", 72}, {"display_effect_id_ally", "blue"}, {"damage_effect_id", "hurt"}}});
  FillTable(gr().effectData, {{{"effect_id", "flash"}},
                              {{"effect_id", "flash_fire"}},
                              {{"effect_id", "red"}},
                              {{"effect_id", "blue"}},
                              {{"effect_id", "hurt"}}});
  auto skills = SkillElement::GetSkillElementsAddDeriveSkills({"slash", "stab", "arcana"});
  ASSERT_EQ(skills.size(), 3u);
  EXPECT_EQ(Ids(SkillElement::GetEffectsBySkills(skills, "", false)), "flash red hurt ") << "area 71 is missing";
  EXPECT_EQ(Ids(SkillElement::GetEffectsBySkills(skills, "", true)), "flash hurt blue ");
  EXPECT_EQ(Ids(SkillElement::GetEffectsBySkills(skills, "_fire", true)), "flash_fire ");
  auto arcana = SkillElement::GetSkillElementsAddDeriveSkills({"arcana"});
  EXPECT_EQ(Ids(SkillElement::GetEffectsBySkills(arcana, "", true)), "flash ") << "it is used without arcana, too";
  FillTable(gr().aiSkillSetData, {{{"ai_skill_set_id", "wolf"}, {"skill_id", "stab"}}});
  EXPECT_EQ(Ids(gr().aiSkillSetData.GetEffectsByAISkillSetIds({"wolf", "bear"})), "flash red hurt ");
}

TEST(data_skills, MotionsSuitTheWeapon) {
  FillTable(gr().skillMotionData,
            {{{"skill_motion_no", 5}, {"weapon_category", 3}}, {{"skill_motion_no", 6}, {"weapon_category", 152}}});
  SkillElement skill;
  skill.skill_motion_nos = {0, 5, 6};
  EXPECT_EQ(skill.skill_motion_by_weapon(3, 2)->skill_motion_no, 5) << "the first that fits";
  EXPECT_EQ(skill.skill_motion_by_weapon(4, 2)->skill_motion_no, 6);
  EXPECT_EQ(skill.skill_motion_by_weapon(4, 0), nullptr);

  SysmotionData motions;
  FillTable(
      motions,
      {{{"sex_no", 1}, {"weapon_category", 255}, {"motion_type", "walk"}, {"file_path", "motion/avatar/m@f_walk"}},
       {{"sex_no", 1}, {"weapon_category", 3}, {"motion_type", "run"}, {"file_path", "run3"}},
       {{"sex_no", 1}, {"weapon_category", 152}, {"motion_type", "run"}, {"file_path", "run2"}}});
  EXPECT_EQ(motions.FindMotionID(1, 3, 2, "run"), "run2");
  EXPECT_EQ(motions.FindMotionID(1, 3, 0, "run"), "run3");
  EXPECT_EQ(motions.Find(1, 3, 2, "walk")->file_path, "motion/cm_prefab");
  EXPECT_EQ(motions.Find(0, 3, 2, "walk"), nullptr);

  SheatheSettingsData sheathes;
  FillTable(sheathes, {{{"weaponCategoryNo", 3, 0}, {"set_position", 1, 2, 3, 4, 5, 6}}, {{"weaponCategoryNo", 3, 5}}});
  EXPECT_EQ(sheathes.Find(3, 52, 1), sheathes.Find(3, 5, 0)) << "a shield counts as no weapon";
  EXPECT_EQ(sheathes.Find(3, 5, 1), sheathes.elements()[1]);
  EXPECT_EQ(sheathes.elements()[0]->sheath_datas[1].set_position, (Vector3{4, 5, 6}));
}

TEST(data_skills, MotionsAndHitsHaveDirections) {
  FillTable(gr().motionMoveData, {{{"motion_move_no", 7}, {"move_direction", 0, 90, 2}},
                                  {{"motion_move_no", 8}, {"move_direction", 90, 0, 1}}});
  ExpectNear(gr().motionMoveData.Find(7)->move_direction, {2, 0, 0});
  ExpectNear(gr().motionMoveData.Find(8)->move_direction, {0, -1, 0});
  FillTable(gr().motionData, {{{"motionID", "leap"}, {"motionMoveElements", 0, 7, 0, 99, 7}}});
  EXPECT_EQ(gr().motionData.Find("leap")->motionMoveElements.size(), 2u);

  AttackCollisionGroupElement hit;
  hit.position_type = AttackCollisionGroupElement::POSITION_TYPE_VECTOR_LENGTH;
  hit.position_y = 90;
  hit.position_z = 2;
  ExpectNear(hit.getPosition(), {0, 0, 2});
  std::swap(hit.position_x, hit.position_y);
  ExpectNear(hit.getPosition(), {0, 2, 0});
}

TEST(data_skills, EmotionsAreDrawnByWeight) {
  EmotionEffectData effects;
  FillTable(effects, {{{"id", 1}, {"effect_id", "a"}, {"probability", 30}},
                      {{"id", 1}, {"effect_id", "b"}, {"probability", 50}}});
  auto drawn = [&](int32_t random) {
    return FieldOf(effects.GetRandomEffect(1, random), &EmotionEffectElement::effect_id);
  };
  EXPECT_EQ(drawn(299999), "a");
  EXPECT_EQ(drawn(300000), "b");
  EXPECT_EQ(drawn(1800000), "");

  StandbyEmotionData standing;
  FillTable(standing, {{{"emotionNo", 1}, {"probability", 0}},
                       {{"emotionNo", 2}, {"probability", 1}},
                       {{"emotionNo", 3}, {"probability", 3}},
                       {{"emotionNo", 4}, {"poseId", 1}}});
  for (auto [seed, emotion] : {std::pair(0, 2), {-(1 << 29), 3}, {INT32_MIN + 1000, 3}}) {
    EXPECT_EQ(FieldOf(standing.GetElement(0, 0, seed), &StandbyEmotionElement::emotionNo), emotion) << seed;
  }
  EXPECT_EQ(standing.GetElement(1, 0, 0), nullptr);
  EXPECT_EQ(DefaultShortcutData::ExtractionPageSlotIndex(7), (PageSlotIndex{1, 1}));
  EXPECT_EQ(DefaultShortcutData::ExtractionPageSlotIndex(36), (PageSlotIndex{1, 7}));
}
