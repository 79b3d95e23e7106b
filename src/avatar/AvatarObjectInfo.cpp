#include "avatar/AvatarObjectInfo.h"

#include "core/Collections.h"

SceneObject* AvatarObjectInfo::FindBone(std::string_view name) const {
  return FindWhere(bones, [name](auto& bone) { return bone && bone->name() == name; });
}
