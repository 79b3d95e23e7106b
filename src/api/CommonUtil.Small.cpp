/*
 * Small independent helpers that cut text, store 64-bit numbers in a store of 32-bit ones, find a
 * field's nearest entrance, and set animations, sounds and cameras to a wanted state. SetLong,
 * GetLong and DeleteLongKey belong together through the two keys they derive from one name. The
 * seek functions do nothing on null, and GetEventTime then gives its default.
 */
#include "api/CommonUtil.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/Font.h"
#include "engine/KeyValueStore.h"
#include "engine/Sound.h"
#include "resources/EffectBehaviours.h"
#include "ui/framework/CanvasManager.h"

std::string CommonUtil::StringLengthCheck(const std::string& in_text, int32_t textMax) {
  size_t end = 0;
  // `end` is a byte offset that moves by whole characters, so none is cut in half. A textMax of 0
  // or less gives an empty text.
  for (int32_t i = 0; i < textMax && end < in_text.size(); ++i) end = NextCharacter(in_text, end);
  return in_text.substr(0, end);
}

// --- large numbers as two small ones

namespace {

// The suffixes are part of what is stored on devices; with others, numbers saved earlier would no
// longer be found.
std::string LowKey(const std::string& key) { return key + "_lowBits"; }
std::string HighKey(const std::string& key) { return key + "_highBits"; }

}  // namespace

void CommonUtil::SetLong(const std::string& key, int64_t value) {
  // 5,000,000,000 is stored as low 705,032,704 and high 1, since 1 * 4,294,967,296 + 705,032,704
  // gives it back.
  KeyValueStore::Local().SetInt(LowKey(key), static_cast<int32_t>(value));
  KeyValueStore::Local().SetInt(HighKey(key), static_cast<int32_t>(value >> 32));
}

int64_t CommonUtil::GetLong(const std::string& key) {
  // The low half must be widened without its sign. 4,294,967,295 is stored as low -1 and high 0;
  // widened as a signed number, the -1 would set all the high bits and the result would be -1.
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
  // A field without entrances uses the special position found by its hightMap, not by fldId. If
  // that is missing too, the result is the default Vector3.
  const FieldElement* field = gr().fieldData.Find(fldId);
  const FieldSpecialElement* special = field ? gr().fieldSpecialData.Find(field->hightMap) : nullptr;
  return special ? special->pos : Vector3();
}

// --- moments of effects

void CommonUtil::SeekToAnimation(Animation* animation, std::optional<float> time) {
  if (!animation) return;
  for (auto& state : animation->states()) {
    // Without a time each enabled state goes to its own end, so states of different lengths get
    // different times.
    if (state->enabled) state->time = time.value_or(state->length());
  }
}

void CommonUtil::SeekToAnimations(const std::vector<Ref<Animation>>& animations, std::optional<float> time) {
  for (auto& animation : animations) SeekToAnimation(animation, time);
}

void CommonUtil::SeekToAudioSource(AudioSource* source, std::optional<float> time) {
  if (source && source->clip) source->time(time ? *time : source->clip->length());
}

float CommonUtil::GetEventTime(SceneObject* effect, float defaultTime, std::string_view key) {
  auto* times = effect ? effect->GetBelow<EventTime>() : nullptr;
  if (!times) return defaultTime;
  for (auto& element : times->eventElements) {
    // An empty key matches the first element, whatever its name.
    if (key.empty() || element.name == key) return element.time;
  }
  return defaultTime;
}

void CommonUtil::ConvertPipelineCamera() {
  Camera* main = Camera::main();
  // Without a main camera the UI camera has to clear the screen to black, and the other cameras
  // stay as they are.
  Camera* first = main ? main : &CanvasManager::instance().uiCamera();
  first->clear = Camera::Clear::Color;
  first->background = Color(0, 0, 0, 1);
  if (!main) return;
  for (Camera* camera : Camera::all()) {
    // Clearing only depth keeps the picture drawn before. Cameras with a target draw elsewhere and
    // keep their setting.
    if (camera != main && !camera->target) camera->clear = Camera::Clear::Depth;
  }
}
