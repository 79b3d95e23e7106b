/*
 * Collects tagged objects from a map and finds the nearest one with a given tag. The list can hold
 * empty references, which the search skips and Cleanup erases.
 */
#include "field/ObjectManager.h"

namespace {

constexpr std::string_view objectTagNames[] = {"Chair"};

}  // namespace

std::string ObjectManager::ObjectTypeToTag(ObjectType type) {
  auto index = static_cast<size_t>(type);
  return std::string(index < std::size(objectTagNames) ? objectTagNames[index] : "");
}

ObjectManager::ObjectType ObjectManager::TagToObjectType(std::string_view tag) {
  // An unknown tag ends the search one past the table, at index 1, which is Non. New types
  // therefore need the same order in both places, with Non last.
  return static_cast<ObjectType>(std::ranges::find(objectTagNames, tag) - objectTagNames);
}

void ObjectManager::AddObject(SceneObject* map) {
  if (map) AddObject(*map, objectTagNames);
}

void ObjectManager::AddObject(SceneObject& root, std::span<const std::string_view> tags) {
  root.Walk([&](SceneObject& object) {
    // Adding the same map twice leaves no duplicates.
    bool isKnown = std::ranges::find(layoutObjectList, &object, &Ref<SceneObject>::get) != layoutObjectList.end();
    if (!isKnown && std::ranges::count(tags, object.tag)) layoutObjectList.push_back(&object);
    return true;
  });
}

void ObjectManager::Remove(SceneObject& root) {
  for (SceneObject* child : root.children()) std::erase(layoutObjectList, child);
}

void ObjectManager::Cleanup() {
  std::erase_if(layoutObjectList, [](auto& object) { return !object; });
}

SceneObject* ObjectManager::GetNearPosObject(Vector3 position, float distance, std::string_view tag) const {
  SceneObject* nearest = nullptr;
  float best = distance * distance;
  for (auto& object : layoutObjectList) {
    if (!object || object->tag != tag) continue;
    float away = (object->position() - position).squaredLength();
    // The limit itself still counts for the first hit: with a distance of 2, 4 <= 4 passes. Of two
    // equally near objects the earlier one stays.
    if (nearest ? away < best : away <= best) nearest = object, best = away;
  }
  return nearest;
}

Vector3 ObjectManager::GetSitdownChairPosition(const SceneObject& chair) {
  // Half the chair's depth forward and half a unit down; a z scale of 1.2 moves it 0.6 forward.
  return chair.position() + chair.forward() * (chair.localScale().z * 0.5f) - Vector3{0, 0.5f};
}
