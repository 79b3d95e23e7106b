/*
 * Keeps a set of icons by id, some with an end time, and tells listeners when one comes or goes.
 */
#include "skills/StatusEffectData.h"

std::vector<int32_t> StatusEffectData::ids() const {
  std::vector<int32_t> ids;
  for (auto& [id, element] : dictionary) ids.push_back(id);
  return ids;
}

void StatusEffectData::Add(int32_t id, const std::string& texName, float dispTime) {
  if (id == 0 || texName.empty() || dictionary.contains(id)) return;
  // A time of 0 or less gives an end of 0, which Update never counts as run out.
  Element element{id, texName, dispTime > 0 ? frameClock.realTime + dispTime : 0};
  dictionary.try_emplace(id, element);
  onAddStatusEffect(element);
}

void StatusEffectData::Delete(int32_t id) {
  if (dictionary.erase(id)) onRemoveStatusEffect(id);
}

void StatusEffectData::Update() {
  // Walks a copy of the ids, since Delete changes the dictionary and a listener may do so too;
  // hence the fresh lookup.
  for (int32_t id : ids()) {
    auto found = dictionary.find(id);
    if (found != dictionary.end() && found->second.endTime > 0 && found->second.remainTime() <= 0) Delete(id);
  }
}

void StatusEffectData::OnRevive() {
  for (int32_t id : ids()) Delete(id);
}

void StatusEffectData::Clear() {
  auto removed = ids();
  dictionary.clear();
  for (int32_t id : removed) onRemoveStatusEffect(id);
}
