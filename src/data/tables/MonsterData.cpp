/*
 * Loads monsters, their places on fields, their statuses there, drops and races, as well as NPCs.
 * A placement ties these together: a field and a monster lead to a FieldMonsterElement, whose
 * mobstatus_no leads to a status and whose drop table ids lead to drops. The lookups that cross
 * tables reach the others through gr(), so those must be available there. The Columns methods read
 * in stored order, so a read or skip can't be moved or dropped alone.
 */
#include "data/tables/MonsterData.h"

#include "core/CommonUtilBase.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"

void MonsterElement::Columns(TableRow& row) {
  row.int32(monster_no, "monster_no");
  row.skipText();
  row.translated(monster_jname, "monster_jname", 1);
  row.path(msh_name, "msh_name");
  row.uint8(iconType, "iconType");
  row.float32(tall, "tall");
  row.skip(1);
  row.uint8(monsteraction_no, "monsteraction_no");
  row.float32(status_mspd, "status_mspd");
  row.int8(atk_element_no, "atk_element_no");
  // Raises negative numbers to 0, so that users of the field meet no negative element: -1 becomes
  // 0, 3 stays 3.
  atk_element_no = std::max<int8_t>(atk_element_no, 0);
  row.skip(6);
  // The areas are stored one after another, each with its radius, bone and three coordinates, so
  // the loop has to read all six to reach the columns behind them.
  for (DamageArea& area : damage_area) {
    row.float32(area.damage_radius, "damage_radius");
    row.text(area.bone_name, "bone_name");
    for (float* offset : {&area.position_x, &area.position_y, &area.position_z})
      row.float32(*offset, "damage_position");
  }
  row.text(ai_skill_set_id, "ai_skill_set_id");
  row.float32(model_scale, "model_scale");
  row.uint8(hp_bar_type, "hp_bar_type");
  row.boolean(not_slip_through_by_skill, "not_slip_through_by_skill");
  row.skip(7);
  row.int32(aura_id, "aura_id");
  row.skip(1);
  row.color(model_base_color, "model_base_color");
  row.uint8(model_mask_color_count, "model_mask_color_count");
  row.color(model_mask_color_r, "model_mask_color_r");
  row.color(model_mask_color_g, "model_mask_color_g");
  row.color(model_mask_color_b, "model_mask_color_b");
  row.color(model_mask_color_a, "model_mask_color_a");
  row.color(model_effect_tint_color, "model_effect_tint_color");
  row.color(model_effect_element_color, "model_effect_element_color");
  row.skip(3);
  row.boolean(alwaysMinimapDisp, "alwaysMinimapDisp");
  row.text(shadowEffectId, "shadowEffectId");
  row.float32(shadowEffectScale, "shadowEffectScale");
  row.skip(1);
  row.text(spawnEffectId, "spawnEffectId");
  row.text(systemKillEffectId, "systemKillEffectId");
  row.float32(spawnEffectScale, "spawnEffectScale");
  row.float32(systemKillEffectScale, "systemKillEffectScale");
  row.skip(2);
  row.text(ingameEventBuffEffectId, "ingameEventBuffEffectId");
  row.boolean(enableSilhouette, "enableSilhouette");
  row.text(iconPath_Unopened, "iconPath_Unopened");
  row.float32(damageSpriteScale, "damageSpriteScale");
  row.text(iconPath_Opened, "iconPath_Opened");
  row.text(overheadIconPath, "overheadIconPath");
  row.boolean(dispWarpEffect, "dispWarpEffect");
}

MonsterData::MonsterData() : DataParseRecordDicAbstract("Monsters") {}

void FieldMonsterElement::Columns(TableRow& row) {
  row.int32(field_no, "field_no");
  row.int32(monster_no, "monster_no");
  row.int32(mobstatus_no, "mobstatus_no");
  row.skip(2);
  row.vector3(respawn_begin, "respawn_begin");
  row.vector3(respawn_end, "respawn_end");
  row.int32(group_no, "group_no");
  row.float32(weight, "weight");
  row.skip(2);
  row.int32(spawnCount, "spawnCount");
  row.skipText();
  row.skipText();
  row.skip(4);
  row.skipText();
  row.skipText();
  row.skipText();
  row.skipText();
  row.skipText();
  row.skipText();
  row.skip(4);
  row.int32(dropTableId1, "dropTableId1");
  // The two drop tables aren't neighbours in the row, so this skip keeps the second one in its
  // place.
  row.skip(4);
  row.int32(dropTableId2, "dropTableId2");
  row.skip(14);
  row.int32(popGroupNo, "popGroupNo");
  row.int32(arcanaChooseCount, "arcanaChooseCount");
}

FieldMonsterData::FieldMonsterData() : DataParseRecordListAbstract("FieldMonsters") {}

// Takes the first placement of the monster on the field. If it stands there more than once, the
// status and the drops found through this method come from that one alone.
const FieldMonsterElement* FieldMonsterData::Find(int32_t field_no, int32_t mobNo) {
  return First(Find(field_no), [=](auto& placement) { return placement.monster_no == mobNo; });
}

std::vector<int32_t> FieldMonsterData::GetMobNoListInField(int32_t field_no) {
  std::vector<int32_t> monsters;
  for (auto* placement : Find(field_no)) {
    // Keeps the order of first appearance: placements of 5, 3, 5 give 5, 3.
    if (!std::ranges::count(monsters, placement->monster_no)) monsters.push_back(placement->monster_no);
  }
  return monsters;
}

std::vector<int32_t> FieldMonsterData::GetFieldListInMobNo(int32_t mobNo) {
  std::vector<int32_t> fields;
  // Goes through fields and not placements, so a field is listed once even if the monster has
  // several places on it.
  for (auto& [field, placements] : elements()) {
    if (Find(field, mobNo)) fields.push_back(field);
  }
  return fields;
}

void FieldMonsterStatusElement::Columns(TableRow& row) {
  row.int32(mobstatus_no, "mobstatus_no");
  row.uint8(monsteraction_no, "monsteraction_no");
  row.skip(8);
  row.int16(lv, "lv");
  row.skip(20);
  row.uint8(attackType, "attackType");
}

FieldMonsterStatusData::FieldMonsterStatusData() : DataParseRecordDicAbstract("FieldMonsterStatus") {}

// Takes two steps: from the field and the monster to the placement, then from its mobstatus_no to
// the status. Field 0 means none, and a missing monster or placement gives null.
const FieldMonsterStatusElement* FieldMonsterStatusData::Find(const MonsterElement* mobElement, int32_t fieldNoForMob) {
  if (!mobElement || fieldNoForMob == 0) return nullptr;
  auto* placement = gr().fieldMonsterData.Find(fieldNoForMob, mobElement->monster_no);
  return placement ? Find(placement->mobstatus_no) : nullptr;
}

// The order of the fields matters, as the first that yields a status decides, even when that
// status says None. Only if no field has one does the monster's own action count. Without a
// monster the answer is None.
FieldMonsterStatusData::ActionType FieldMonsterStatusData::GetActionType(const MonsterElement* mobElement,
                                                                         std::span<const int32_t> fieldsNoForMob) {
  if (!mobElement) return ActionType::None;
  for (int32_t field : fieldsNoForMob) {
    if (auto* status = Find(mobElement, field)) return status->monsteraction_no;
  }
  return mobElement->monsteraction_no;
}

void MonsterDropTableElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.skip(4);
  row.int32(itemNo, "itemNo");
  row.skip(9);
  row.int32(itemCount, "itemCount");
}

MonsterDropTableData::MonsterDropTableData() : DataParseRecordListAbstract("MonsterDropTable") {}

int32_t MonsterDropTableData::GetDropKeyItem(int32_t fieldNo, int32_t monsterNo) {
  auto* placement = gr().fieldMonsterData.Find(fieldNo, monsterNo);
  // A placement isn't enough: the monster must also be in its own table.
  if (!placement || !gr().monsterData.Find(monsterNo)) return 0;
  auto& objects = gr().pvPvEBattleRoyalObjectData;
  // The second table goes first, so its key wins if both tables hold one. Within a table the first
  // drop wins that is either a consumed or an infinite key.
  for (int32_t table : {placement->dropTableId2, placement->dropTableId1}) {
    auto* key = First(Find(table), [&](auto& drop) {
      return std::ranges::count(objects.consumeKeyItemNos(), drop.itemNo) ||
             std::ranges::count(objects.infiniteKeyItemNos(), drop.itemNo);
    });
    if (key) return key->itemNo;
  }
  return 0;
}

void MonsterRaceElement::Columns(TableRow& row) {
  row.uint8(id, "id");
  row.translated(name, "name", 1);
  row.boolean(display_mobbook, "display_mobbook");
}

MonsterRaceData::MonsterRaceData() : DataParseAllDicAbstract("MonsterRaces") {}

MonsterRaceData::List MonsterRaceData::GetDisplayMobBookElements() {
  return FindAll([](const MonsterRaceElement& race) { return race.display_mobbook; });
}

void NPCElement::Columns(TableRow& row) {
  row.int32(npcNo, "npcNo");
  row.uint8(menuType, "menuType");
  row.translated(name, "name", 1);
  row.int32(fieldNo, "fieldNo");
  row.vector3(position, "position");
  row.float32(directionY, "directionY");
  row.float32(tall, "tall");
  row.translatedLong(message1, "message1", 2);
  row.path(modelPath, "modelPath");
  row.uint8(objType, "objType");
  row.text(tap_start_motion_name, "tap_start_motion_name");
  row.text(event_end_motion_name, "event_end_motion_name");
  row.text(resident_effect_id, "resident_effect_id");
  row.text(iconName, "iconName");
  row.float32(iconAdjust.x, "iconAdjust");
  row.float32(iconAdjust.y, "iconAdjust");
  row.text(permitLangCSV, "permitLangCSV");
  row.int32(avatarId, "avatarId");
  row.date(dispStartDate, "dispStartDate");
  row.date(dispEndDate, "dispEndDate");
  row.text(menuParam, "menuParam");
}

bool NPCElement::isPermitLocale() const { return CommonUtilBase::CheckPermitLocale(permitLangCSV); }

const AvatarsElement* NPCElement::custom_element() const { return gr().avatarsData.Find(avatarId); }

// Both bounds are included. An end equal to UnlimitStartDate, the field's default, means that the
// display has no end, so the comparison is left out for it.
bool NPCElement::CheckDispTime(DateTime time) const {
  bool ends = dispEndDate != DataAbstract<>::UnlimitStartDate;
  return time >= dispStartDate && (!ends || time <= dispEndDate);
}

NPCData::NPCData() : DataAbstract("NPCs") {}

const NPCElement* NPCData::Find(int32_t npcNo) {
  // This table has no key, so an NPC is found by a condition on its number.
  return Find([=](const NPCElement& npc) { return npc.npcNo == npcNo; });
}

NPCData::List NPCData::FindAll(int32_t fieldNo) {
  return FindAll([=](const NPCElement& npc) { return npc.fieldNo == fieldNo; });
}
