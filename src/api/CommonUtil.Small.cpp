#include "api/CommonUtil.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Font.h"
#include "engine/KeyValueStore.h"

std::string CommonUtil::StringLengthCheck(const std::string& in_text, int32_t textMax) {
  size_t end = 0;
  for (int32_t i = 0; i < textMax && end < in_text.size(); ++i) end = NextCharacter(in_text, end);
  return in_text.substr(0, end);
}

// --- large numbers as two small ones

namespace {

std::string LowKey(const std::string& key) { return key + "_lowBits"; }
std::string HighKey(const std::string& key) { return key + "_highBits"; }

}  // namespace

void CommonUtil::SetLong(const std::string& key, int64_t value) {
  KeyValueStore::Local().SetInt(LowKey(key), static_cast<int32_t>(value));
  KeyValueStore::Local().SetInt(HighKey(key), static_cast<int32_t>(value >> 32));
}

int64_t CommonUtil::GetLong(const std::string& key) {
  auto low = static_cast<uint32_t>(KeyValueStore::Local().GetInt(LowKey(key)));
  return static_cast<int64_t>(KeyValueStore::Local().GetInt(HighKey(key))) << 32 | low;
}

void CommonUtil::DeleteLongKey(const std::string& key) {
  KeyValueStore::Local().Delete(LowKey(key));
  KeyValueStore::Local().Delete(HighKey(key));
}

Vector3 CommonUtil::GetNearFieldEntrancePosition(int32_t fldId, Vector3 pos) {
  auto place = [](const FieldEntranceElement* entrance) {
    return Vector3{entrance->position_x, entrance->position_y, entrance->position_z};
  };
  auto& entrances = gr().fieldEntranceData.FindMapNoList(fldId);
  if (!entrances.empty()) {
    return place(*std::ranges::min_element(entrances, {}, [&](auto* at) { return Distance(place(at), pos); }));
  }
  const FieldElement* field = gr().fieldData.Find(fldId);
  const FieldSpecialElement* special = field ? gr().fieldSpecialData.Find(field->hightMap) : nullptr;
  return special ? special->pos : Vector3();
}
