#include "avatar/avatargen.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto avatargen::Init() -> void { NotBuilt("avatargen::Init"); }
auto avatargen::GetNullAvatarModel() -> SceneObject* {
  NotBuilt("avatargen::GetNullAvatarModel");
  return {};
}
auto avatargen::PrepareLODObjectTask() -> Task {
  NotBuilt("avatargen::PrepareLODObjectTask");
  return {};
}
auto avatargen::GetTempAvatarModel(int32_t sexNo) -> SceneObject* {
  NotBuilt("avatargen::GetTempAvatarModel");
  return {};
}
auto avatargen::GetTempAvatarObjectInfo(int32_t sexNo) -> Info {
  NotBuilt("avatargen::GetTempAvatarObjectInfo");
  return {};
}
auto avatargen::GetTempAvatarObjectInfo(std::shared_ptr<AvatarDisplay> look) -> Info {
  NotBuilt("avatargen::GetTempAvatarObjectInfo");
  return {};
}
auto avatargen::AvatarGenerateStart(const AvatarDisplay& look, SceneObject* ownerPlayer, bool useLowQuality,
                                    bool isForceLoad, bool isLevelMaxBonus) -> TaskHandle<Info> {
  NotBuilt("avatargen::AvatarGenerateStart");
  return {};
}
auto avatargen::AvatarGenerateTask(AvatarDisplay look, Ref<SceneObject> ownerPlayer, bool useLowQuality,
                                   bool isForceLoad, bool isLevelMaxBonus) -> TaskOf<Info> {
  NotBuilt("avatargen::AvatarGenerateTask");
  return {};
}
auto avatargen::AvatarMerge(std::shared_ptr<AvatarDisplay> look, Parts parts, std::vector<AvatarObjectColorInfo> colors,
                            bool isHairWigDisp) -> TaskOf<Info> {
  NotBuilt("avatargen::AvatarMerge");
  return {};
}
auto avatargen::ApplyCharacterColor(const AvatarDisplay& look, AvatarObjectInfo& info, AvatarObjectParts part,
                                    const AvatarColors& colors) -> void {
  NotBuilt("avatargen::ApplyCharacterColor");
}
auto avatargen::workingSpace() -> SceneObject& {
  NotBuilt("avatargen::workingSpace");
  return *SceneObject::Create("");
}
auto avatargen::InstantiateInWorkspace(const Asset& part) -> SceneObject* {
  NotBuilt("avatargen::InstantiateInWorkspace");
  return {};
}
