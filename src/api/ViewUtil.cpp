#include "api/ViewUtil.h"

namespace {

/// Whether the object and its parents are named as the path says, from its end to its start.
bool Bears(const SceneObject* object, std::string_view path) {
  while (object) {
    size_t slash = path.rfind('/');
    std::string_view last = slash == path.npos ? path : path.substr(slash + 1);
    if (object->name() != last) return false;
    if (slash == path.npos) return true;
    path = path.substr(0, slash);
    object = object->parent();
  }
  return false;
}

}  // namespace

bool ViewUtil::Search(SceneObject* start, std::string_view name, bool isSelf,
                      const Function<bool(SceneObject&)>& take) {
  if (!start || name.empty()) return false;
  if (isSelf && start->name() == name && take(*start)) return true;
  return std::ranges::any_of(start->children(), [&](SceneObject* child) {
    return (Bears(child, name) && take(*child)) || Search(child, name, false, take);
  });
}

SceneObject* ViewUtil::GetChild(Start start, std::string_view name) {
  if (name.starts_with('/')) name.remove_prefix(1);
  return start.object && !name.empty() ? start.object->Find(name) : start.object;
}

SceneObject* ViewUtil::FindChild(Start start, std::string_view name, bool isSelf) {
  SceneObject* found = nullptr;
  Search(start.object, name, isSelf, [&](SceneObject& object) { return found = &object, true; });
  return found;
}

SceneObject* ViewUtil::FindReference(Start start, std::string_view name) {
  return Direct(name) ? GetChild(start, name) : FindChild(start, name);
}

void ViewUtil::RemoveAllChildren(Start start, std::string_view name) {
  SceneObject* target = GetChild(start, name);
  while (target && !target->children().empty()) target->children().front()->parent(nullptr);
}

void ViewUtil::DestroyAllChildren(Start start, std::string_view name) {
  SceneObject* target = GetChild(start, name);
  while (target && !target->children().empty()) Destroy(target->children().front());
}

std::string ViewUtil::CreateExceptionMessage(const SceneObject* obj, std::string_view name,
                                             std::optional<std::string_view> optional) {
  std::string text = fmt::format("Object:{}\nName:{}", obj ? obj->name() : "null", name);
  if (optional) text += fmt::format("\nDesc:{}", *optional);
  return text;
}
