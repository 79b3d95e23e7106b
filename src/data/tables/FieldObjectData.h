/*
 * Declares what stands on a field, namely objects and portals, along with preview cameras and
 * collision shapes. Objects and portals use their field as key, so one lookup yields all those of
 * a map; previews and collision shapes use their own id. Time limits come in two forms: objects
 * have optional dates, where empty means no limit, while portals always hold dates and mark the
 * open ends with the Unlimit constants.
 */
#pragma once
#include "data/DataAbstract.h"

/// Something that stands on a field, perhaps only for a time.
struct FieldObjectElement {
  int32_t id = 0;
  int32_t map_no = 0;
  Vector3 position;
  Quaternion rotation;
  std::string resource_path;
  std::string icon_name;
  std::optional<DateTime> start_date_time, end_date_time;
  int32_t quest_id = 0;
  uint8_t quest_state = 0;
  std::string permitLanguage;
  // The map and not the id, which is what lets FindAll fetch a map's objects with one Find.
  int32_t KeyGet() const { return map_no; }
  void Columns(TableRow& row);

  // Both ends belong to the span. With a start of 10:00 and an end of 12:00, an object is on at
  // exactly 10:00 and still on at exactly 12:00. A missing start has always passed, a missing end
  // never does.
  bool IsPastStartTime(DateTime now_time) const { return !start_date_time || *start_date_time <= now_time; }
  bool IsPastEndTime(DateTime now_time) const { return end_date_time && *end_date_time < now_time; }
  bool IsCelarTimeCondition(DateTime now_time) const { return IsPastStartTime(now_time) && !IsPastEndTime(now_time); }
};

class FieldObjectData : public DataParseAllListAbstract<int32_t, FieldObjectElement> {
 public:
  // An enabled object is in exactly one of the two lists, while quest_ids covers both.
  struct PlacementData {
    List placement_elements;
    List might_elements;  ///< their time comes yet
    std::vector<int32_t> quest_ids;
  };

  FieldObjectData();
  PlacementData FindAll(int32_t map_no, DateTime now_time);
  /// What to load with the map.
  std::vector<std::string> GetResourcePaths(int32_t map_no, DateTime now_time, std::string_view low_suffix);
  static bool CheckEnable(const FieldObjectElement& element, DateTime nowTime);
};

struct FieldPortalElement {
  int32_t portal_id = 0;
  int32_t field_no = 0;
  Vector3 position;
  float collided_dist = 0;
  std::string disp_name;
  float disp_name_tall = 0;  ///< how high the name floats
  std::string effect_file_name, no_release_effect_file_name;
  int32_t to_field_no = 0, to_spwan_no = 0;
  Vector3 to_position;
  float to_angle = 0;
  uint8_t return_home = 0;
  bool is_minimap_enable = false;
  std::array<int32_t, 2> unlock_quest_ids{};
  std::vector<int32_t> triggerAchieve;  ///< the achievements that open it
  // The defaults stand for no limit, so no test for an empty value is needed before comparing.
  DateTime dispStartDate = DataAbstract<>::UnlimitStartDate, dispEndDate = DataAbstract<>::UnlimitEndDate;
  std::string permitLangCSV;
  int32_t KeyGet() const { return field_no; }
  void Columns(TableRow& row);

  // The comparison is strict, so a portal left at its defaults, whose start equals
  // UnlimitStartDate, gives false. Setting only an end date doesn't change that.
  bool isDispTimeLimit() const {
    return dispStartDate > DataAbstract<>::UnlimitStartDate && dispEndDate > DataAbstract<>::UnlimitStartDate;
  }
  bool isPermitLocale() const;
};

class FieldPortalData : public DataParseAllListAbstract<int32_t, FieldPortalElement> {
 public:
  FieldPortalData();
  const List& FindFieldIDList(int32_t fieldNo) { return Find(fieldNo); }
  const FieldPortalElement* FindFromPortalId(int32_t portal_id);
};

/// The camera of a preview.
struct PreviewSettingElement {
  int32_t id = 0;
  bool is_orthographic = false;
  float view_size = 0;
  Vector3 camera_position, camera_rotation;
  float DollyInLimit = 0, DollyOutLimit = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PreviewSettingData : public DataParseAllDicAbstract<int32_t, PreviewSettingElement> {
 public:
  PreviewSettingData();
};

struct ObjectCollisionElement {
  // The values run from Sphere at 0 to Pipe at 4 and are read from the table as numbers, so a new
  // shape belongs at the end.
  enum class Type : int32_t { Sphere, Cylinder, HollowBox, HollowCylinder, Pipe };
  int32_t id = 0;
  Type type = Type::Sphere;
  Vector3 shape;
  bool friend_collision = false;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ObjectCollisionData : public DataParseAllDicAbstract<int32_t, ObjectCollisionElement> {
 public:
  ObjectCollisionData();
};
