/*
 * Reads the tables of field objects, portals, preview cameras and collision shapes, and picks out
 * the objects that matter on a map at a given time. FindAll and GetResourcePaths both walk the
 * objects of one map and put each through CheckEnable, which drops those that are over or not
 * meant for the player's locale. Objects whose time is still to come stay in, so their resources
 * can be loaded with the map. The caller passes the time in, and should use the same one for both
 * calls if the results are to agree.
 */
#include "data/tables/FieldObjectData.h"

#include "core/CommonUtilBase.h"
#include "data/DataText.h"

void FieldObjectElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(map_no, "map_no");
  row.vector3(position, "position");
  // The table holds a single angle, turned here into a rotation about the y axis, so an object can
  // face any way but can't be tilted.
  float angle = 0;
  row.float32(angle, "rotation");
  rotation = Quaternion::AngleAxis(angle, {0, 1, 0});
  row.path(resource_path, "resource_path");
  row.text(icon_name, "icon_name");
  row.date(start_date_time, "start_date_time", DataAbstract<>::UnlimitStartDate);
  row.date(end_date_time, "end_date_time", DataAbstract<>::UnlimitEndDate);
  row.int32(quest_id, "quest_id");
  row.uint8(quest_state, "quest_state");
  row.text(permitLanguage, "permitLanguage");
}

FieldObjectData::FieldObjectData() : DataParseAllListAbstract("FieldObject") {}

// Leaves the start time out on purpose of its callers: an object that begins tomorrow passes, one
// that ended yesterday doesn't. Use IsCelarTimeCondition to ask whether an object's time is now.
bool FieldObjectData::CheckEnable(const FieldObjectElement& element, DateTime nowTime) {
  return !element.IsPastEndTime(nowTime) && CommonUtilBase::CheckPermitLocale(element.permitLanguage);
}

FieldObjectData::PlacementData FieldObjectData::FindAll(int32_t map_no, DateTime now_time) {
  PlacementData placement;
  for (auto* object : Find(map_no)) {
    if (!CheckEnable(*object, now_time)) continue;
    (object->IsPastStartTime(now_time) ? placement.placement_elements : placement.might_elements).push_back(object);
    // Takes the quests of waiting objects too, skips 0 as no quest, and keeps each id once in
    // order of first appearance: 5, 0, 5, 7 gives 5, 7.
    if (object->quest_id != 0 && !std::ranges::count(placement.quest_ids, object->quest_id)) {
      placement.quest_ids.push_back(object->quest_id);
    }
  }
  return placement;
}

std::vector<std::string> FieldObjectData::GetResourcePaths(int32_t map_no, DateTime now_time,
                                                           std::string_view low_suffix) {
  std::vector<std::string> paths;
  for (auto* object : Find(map_no)) {
    // The suffix is added before the comparison, so paths are compared in their final form and
    // objects sharing a model yield one entry.
    std::string path = object->resource_path + std::string(low_suffix);
    if (CheckEnable(*object, now_time) && !std::ranges::count(paths, path)) paths.push_back(path);
  }
  return paths;
}

void FieldPortalElement::Columns(TableRow& row) {
  row.int32(field_no, "field_no");
  row.text(effect_file_name, "effect_file_name");
  row.vector3(position, "position");
  row.int32(to_field_no, "to_field_no");
  row.uint8(to_spwan_no, "to_spwan_no");
  row.float32(collided_dist, "collided_dist");
  // Both reads use the same column name and fill the two slots in the order the columns come.
  for (int32_t& quest : unlock_quest_ids) row.int32(quest, "unlock_quest_ids");
  row.text(no_release_effect_file_name, "no_release_effect_file_name");
  row.int32(portal_id, "portal_id");
  // The text id is the portal's own, not the key: several portals can share a field_no, which
  // couldn't tell their names apart.
  row.textId(portal_id);
  row.vector3(to_position, "to_position");
  row.float32(to_angle, "to_angle");
  row.translated(disp_name, "disp_name", 1);
  row.float32(disp_name_tall, "disp_name_tall");
  row.uint8(return_home, "return_home");
  row.boolean(is_minimap_enable, "is_minimap_enable");
  row.dateAndTime(dispStartDate, "dispStartDate");
  row.dateAndTime(dispEndDate, "dispEndDate");
  row.text(permitLangCSV, "permitLangCSV");
  // A piece that isn't a number is kept as 0 rather than dropped, so the pieces 12, x and 30 give
  // 12, 0 and 30.
  for (const std::string& id : SplitText(row.longText("triggerAchieve"))) {
    triggerAchieve.push_back(ParseNumber<int32_t>(id).value_or(0));
  }
}

bool FieldPortalElement::isPermitLocale() const { return CommonUtilBase::CheckPermitLocale(permitLangCSV); }

FieldPortalData::FieldPortalData() : DataParseAllListAbstract("FieldPortals") {}

// The table is keyed by field_no, so a portal's own id has to be searched for with a predicate
// instead of looked up.
const FieldPortalElement* FieldPortalData::FindFromPortalId(int32_t portal_id) {
  return Find([=](const FieldPortalElement& portal) { return portal.portal_id == portal_id; });
}

void PreviewSettingElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.boolean(is_orthographic, "is_orthographic");
  row.float32(view_size, "view_size");
  row.vector3(camera_position, "camera_position");
  row.vector3(camera_rotation, "camera_rotation");
  row.float32(DollyInLimit, "DollyInLimit");
  row.float32(DollyOutLimit, "DollyOutLimit");
}

PreviewSettingData::PreviewSettingData() : DataParseAllDicAbstract("PreviewSettings") {}

void ObjectCollisionElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(type, "type");
  row.vector3(shape, "shape");
  row.boolean(friend_collision, "friend_collision");
}

ObjectCollisionData::ObjectCollisionData() : DataParseAllDicAbstract("ObjectCollision") {}
