#include "avatar/AvatarObjectInfo.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto AvatarObjectInfo::FindBone(std::string_view name) const -> SceneObject* {
  NotBuilt("AvatarObjectInfo::FindBone");
  return {};
}
