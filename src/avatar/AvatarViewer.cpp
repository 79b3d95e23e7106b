#include "avatar/AvatarViewer.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto AvatarViewer::isEmotioning() const -> bool {
  NotBuilt("AvatarViewer::isEmotioning");
  return {};
}
auto AvatarViewer::isSheathe() const -> bool {
  NotBuilt("AvatarViewer::isSheathe");
  return {};
}
auto AvatarViewer::isSheathe(bool value) -> void { NotBuilt("AvatarViewer::isSheathe"); }
auto AvatarViewer::PreviewStart() -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(std::shared_ptr<PreviewSpace::PreviewSetting> setting) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(const AvatarDisplay& avatar) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(const AvatarDisplay& avatar,
                                const InventoryListResponsePacket::ItemAttributeData& attributes) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(int32_t equipItemId, EquipSite site, const UserColors& userColors) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(int32_t rightHand, int32_t tops, const std::vector<int32_t>& accessories) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(int32_t right, int32_t left, int32_t head, int32_t tops, int32_t bottoms,
                                const std::array<int32_t, 8>& accessories) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewStart(const ItemElement* item, const UserColors& userColors) -> Shown {
  NotBuilt("AvatarViewer::PreviewStart");
  return {};
}
auto AvatarViewer::PreviewUpdate(const AvatarDisplay& avatar) -> Shown {
  NotBuilt("AvatarViewer::PreviewUpdate");
  return {};
}
auto AvatarViewer::PreviewEnd() -> void { NotBuilt("AvatarViewer::PreviewEnd"); }
auto AvatarViewer::StartEmotion(int32_t emotionNo) -> void { NotBuilt("AvatarViewer::StartEmotion"); }
auto AvatarViewer::ResetEmotion() -> void { NotBuilt("AvatarViewer::ResetEmotion"); }
auto AvatarViewer::GetPreviewImage(int width, int height) -> std::shared_ptr<Texture> {
  NotBuilt("AvatarViewer::GetPreviewImage");
  return {};
}
auto AvatarViewer::SetBackgroundImage(std::shared_ptr<const Sprite> sprite, std::optional<Color> color,
                                      const Asset& effect, float aspectRatio) -> void {
  NotBuilt("AvatarViewer::SetBackgroundImage");
}
auto AvatarViewer::SetBackground(UIManagerKind kind) -> void { NotBuilt("AvatarViewer::SetBackground"); }
auto AvatarViewer::isEnableItemKind(const ItemElement* item) -> bool {
  NotBuilt("AvatarViewer::isEnableItemKind");
  return {};
}
auto AvatarViewer::GetEquipSite(const ItemElement* item) -> EquipSite {
  NotBuilt("AvatarViewer::GetEquipSite");
  return {};
}
auto AvatarViewer::OnCreated() -> void {}
auto AvatarViewer::OnUpdate() -> void {}
auto AvatarViewer::OnDisabled() -> void {}
auto AvatarViewer::OnDestroyed() -> void {}
auto AvatarViewer::CheckPreviewObj() -> void { NotBuilt("AvatarViewer::CheckPreviewObj"); }
auto AvatarViewer::defaultSetting() const -> PreviewSpace::PreviewSetting {
  NotBuilt("AvatarViewer::defaultSetting");
  return {};
}
auto AvatarViewer::Place(AvatarPreviewPlayer* character) -> AvatarPreviewPlayer* {
  NotBuilt("AvatarViewer::Place");
  return {};
}
auto AvatarViewer::PreviewStartSetup(std::shared_ptr<PreviewSpace::PreviewSetting> setting) -> void {
  NotBuilt("AvatarViewer::PreviewStartSetup");
}
auto AvatarViewer::Display(const AvatarDisplay& avatar) -> Shown {
  NotBuilt("AvatarViewer::Display");
  return {};
}
auto StandbyAvatarViewer::OnCreated() -> void {}
auto CharaSelectAvatarViewer::defaultSetting() const -> PreviewSpace::PreviewSetting {
  NotBuilt("CharaSelectAvatarViewer::defaultSetting");
  return {};
}
auto SkillAvatarViewer::PreviewPlayer(AvatarPreviewPlayer* value) -> void {
  NotBuilt("SkillAvatarViewer::PreviewPlayer");
}
auto SkillAvatarViewer::StartSkill(const SkillItemElement* skill) -> void { NotBuilt("SkillAvatarViewer::StartSkill"); }
auto SkillAvatarViewer::StartSkill(std::vector<const SkillElement*> skills) -> void {
  NotBuilt("SkillAvatarViewer::StartSkill");
}
auto SkillAvatarViewer::CheckPreviewObj() -> void { NotBuilt("SkillAvatarViewer::CheckPreviewObj"); }
