#include "avatar/AvatarObjectInfo.h"

SceneObject* AvatarObjectInfo::FindBone(std::string_view name) const {
  auto found = std::ranges::find_if(bones, [name](auto& bone) { return bone && bone->name() == name; });
  return found == bones.end() ? nullptr : found->get();
}
