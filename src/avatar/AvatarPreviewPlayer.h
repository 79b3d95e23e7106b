#pragma once
#include "field/FieldPlayerController.h"
#include "types/AvatarDisplay.h"

struct SkillElement;
struct SkillItemElement;

/// The character on a preview's stage.
class AvatarPreviewPlayer : public FieldPlayerController {
 public:
  Ref<Camera> previewCamera;
  bool isLoading = false, isDestroyReq = false, isInitialized = false;

  /// Ends when the look is shown.
  virtual TaskHandle<void> DisplayStart(const AvatarDisplay& look, Camera* camera);
  /// Leaves the stage at once, and goes when nothing is being built any more.
  virtual void DestroyRequest();
  void SetSheathe(bool enable);

  void OnUpdate() override;
};

/// Also shows skills.
class SkillAvatarPreviewPlayer : public AvatarPreviewPlayer {
 public:
  bool enableSheathe = true, showEffect = true;
  bool isAttacking() const;
  void StartSkill(const SkillItemElement* skill);
  /// One after the other, as far as each leads to the next.
  void StartSkill(std::vector<const SkillElement*> skills);
};

class StandbyAvatarPreviewPlayer : public AvatarPreviewPlayer {};
