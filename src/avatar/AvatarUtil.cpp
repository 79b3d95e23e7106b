#include "avatar/AvatarUtil.h"
#include "net/messages/Equipment.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto AvatarUtilBase::maleDefaultAvatar() -> const AvatarsElement* {
  NotBuilt("AvatarUtilBase::maleDefaultAvatar");
  return {};
}
auto AvatarUtilBase::femaleDefaultAvatar() -> const AvatarsElement* {
  NotBuilt("AvatarUtilBase::femaleDefaultAvatar");
  return {};
}
auto AvatarUtilBase::defaultWeaponCategory() -> uint8_t {
  NotBuilt("AvatarUtilBase::defaultWeaponCategory");
  return {};
}
auto AvatarUtilBase::GetDefaultAvatar(int32_t sex) -> const AvatarDisplay* {
  NotBuilt("AvatarUtilBase::GetDefaultAvatar");
  return {};
}
auto AvatarUtil::DisplayOf(const IAvatarPacket& packet) -> AvatarDisplay {
  NotBuilt("AvatarUtil::DisplayOf");
  return {};
}
auto AvatarUtil::IsAvailableAvatar(const ItemElement* item, int32_t sexNo) -> bool {
  NotBuilt("AvatarUtil::IsAvailableAvatar");
  return {};
}
auto AvatarUtil::IsAvailableAvatar(int32_t itemNo, int32_t sexNo) -> bool {
  NotBuilt("AvatarUtil::IsAvailableAvatar");
  return {};
}
auto AvatarUtil::GetEquipId(int32_t avatarId, int32_t equipId, int32_t sexNo) -> int32_t {
  NotBuilt("AvatarUtil::GetEquipId");
  return {};
}
auto AvatarUtil::GetResourceList(const AvatarDisplay& look, bool useLowQuality) -> std::vector<std::string> {
  NotBuilt("AvatarUtil::GetResourceList");
  return {};
}
auto AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, EquipListResponsePacket equipment, Bags bag) -> Task {
  NotBuilt("AvatarUtil::SetAvatarTask");
  return {};
}
auto AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, EquipListResponsePacket equipment,
                               Bags bag, Quality quality) -> Task {
  NotBuilt("AvatarUtil::SetAvatarTask");
  return {};
}
auto AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, int32_t equipWeaponItemNo,
                               Attributes attributes, Quality quality, FixedAvatarType fixedType) -> Task {
  NotBuilt("AvatarUtil::SetAvatarTask");
  return {};
}
auto AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, Quality quality, FixedAvatarType fixedType)
    -> Task {
  NotBuilt("AvatarUtil::SetAvatarTask");
  return {};
}
auto AvatarUtil::SetFixedPvpAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element) -> Task {
  NotBuilt("AvatarUtil::SetFixedPvpAvatarTask");
  return {};
}
auto AvatarUtil::SetFixedTransformAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element) -> Task {
  NotBuilt("AvatarUtil::SetFixedTransformAvatarTask");
  return {};
}
auto AvatarUtil::SetFixedPvpMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster) -> Task {
  NotBuilt("AvatarUtil::SetFixedPvpMonsterTask");
  return {};
}
auto AvatarUtil::SetFixedTransformMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster)
    -> Task {
  NotBuilt("AvatarUtil::SetFixedTransformMonsterTask");
  return {};
}
auto AvatarUtil::UnloadAvatar(SceneObject* target) -> void { NotBuilt("AvatarUtil::UnloadAvatar"); }
auto AvatarUtil::DestroyInstancedMaterials(Renderer* render) -> void {
  NotBuilt("AvatarUtil::DestroyInstancedMaterials");
}
auto AvatarUtil::UpdateAttributeEffect(const avatargen::Info& info,
                                       const std::vector<const PvPvEBattleRoyalArcanaEffectElement*>& elementAttributes)
    -> void {
  NotBuilt("AvatarUtil::UpdateAttributeEffect");
}
auto AvatarUtil::SetWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view parentBoneName,
                           bool isReversal) -> void {
  NotBuilt("AvatarUtil::SetWeapon");
}
auto AvatarUtil::SetLeftWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view weaponBoneName,
                               std::string_view shieldBoneName, int32_t leftWeaponNo) -> void {
  NotBuilt("AvatarUtil::SetLeftWeapon");
}
auto AvatarUtil::SetAcce(AvatarObjectInfo& info, SceneObject* accessory, std::string_view defaultBoneName) -> void {
  NotBuilt("AvatarUtil::SetAcce");
}
auto AvatarUtil::SetShape(SceneObject* accessory, Renderer* body) -> void { NotBuilt("AvatarUtil::SetShape"); }
auto AvatarUtil::SetShape(SceneObject* accessory, SceneObject* body) -> void { NotBuilt("AvatarUtil::SetShape"); }
auto AvatarUtil::SetAcceEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject) -> void {
  NotBuilt("AvatarUtil::SetAcceEffectToBone");
}
auto AvatarUtil::SetModelEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject)
    -> void {
  NotBuilt("AvatarUtil::SetModelEffectToBone");
}
auto AvatarUtil::FindMaterials(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* object) -> void {
  NotBuilt("AvatarUtil::FindMaterials");
}
auto AvatarUtil::GetDefaultModelColor(AvatarObjectInfo& info) -> void { NotBuilt("AvatarUtil::GetDefaultModelColor"); }
auto AvatarUtil::SetAvatarColor(AvatarObjectInfo* info, AvatarObjectParts part, size_t siteIndex, Color color) -> void {
  NotBuilt("AvatarUtil::SetAvatarColor");
}
auto AvatarUtil::SetAvatarColor(AvatarObjectInfo* info, EquipSite site, size_t siteIndex, Color color) -> void {
  NotBuilt("AvatarUtil::SetAvatarColor");
}
auto AvatarUtil::SetAvatarColors(AvatarObjectInfo* info, EquipSite site, const std::vector<Color32>& colors) -> void {
  NotBuilt("AvatarUtil::SetAvatarColors");
}
auto AvatarUtil::GetAvatarColors(const ItemElement* element, const std::optional<AvatarColors>& userColors)
    -> std::optional<AvatarColors> {
  NotBuilt("AvatarUtil::GetAvatarColors");
  return {};
}
auto AvatarUtil::AvatarColorCheck(std::vector<AvatarObjectColorInfo>& colors, AvatarObjectParts part, bool isLoaded,
                                  const ItemElement* element) -> void {
  NotBuilt("AvatarUtil::AvatarColorCheck");
}
auto AvatarUtil::AvatarColorDataToColor32s(const ColorData& data) -> std::optional<AvatarColors> {
  NotBuilt("AvatarUtil::AvatarColorDataToColor32s");
  return {};
}
auto AvatarUtil::Color32sToAvatarColorData(const AvatarColors& colors) -> ColorData {
  NotBuilt("AvatarUtil::Color32sToAvatarColorData");
  return {};
}
auto AvatarUtil::GetAvatarColorPropertyID(size_t siteIndex) -> int32_t {
  NotBuilt("AvatarUtil::GetAvatarColorPropertyID");
  return {};
}
auto AvatarUtil::SetPreviewShader(SceneObject* object) -> void { NotBuilt("AvatarUtil::SetPreviewShader"); }
auto AvatarUtil::SetBillBoardCamera(Camera* previewCamera, SceneObject* target) -> void {
  NotBuilt("AvatarUtil::SetBillBoardCamera");
}
auto AvatarUtil::NameOfPart(AvatarParts part) -> std::string {
  NotBuilt("AvatarUtil::NameOfPart");
  return {};
}
auto AvatarUtil::NameOfPart(OtherParts part) -> std::string {
  NotBuilt("AvatarUtil::NameOfPart");
  return {};
}
