#include "avatar/AvatarPreviewPlayer.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto AvatarPreviewPlayer::DisplayStart(const AvatarDisplay& look, Camera* camera) -> TaskHandle<void> {
  NotBuilt("AvatarPreviewPlayer::DisplayStart");
  return {};
}
auto AvatarPreviewPlayer::DestroyRequest() -> void { NotBuilt("AvatarPreviewPlayer::DestroyRequest"); }
auto AvatarPreviewPlayer::SetSheathe(bool enable) -> void { NotBuilt("AvatarPreviewPlayer::SetSheathe"); }
auto AvatarPreviewPlayer::OnUpdate() -> void {}
auto SkillAvatarPreviewPlayer::isAttacking() const -> bool {
  NotBuilt("SkillAvatarPreviewPlayer::isAttacking");
  return {};
}
auto SkillAvatarPreviewPlayer::StartSkill(const SkillItemElement* skill) -> void {
  NotBuilt("SkillAvatarPreviewPlayer::StartSkill");
}
auto SkillAvatarPreviewPlayer::StartSkill(std::vector<const SkillElement*> skills) -> void {
  NotBuilt("SkillAvatarPreviewPlayer::StartSkill");
}
