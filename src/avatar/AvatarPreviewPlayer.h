#pragma once
#include "field/FieldPlayerController.h"
#include "skills/SkillControler.h"
#include "types/AvatarDisplay.h"

struct SkillItemElement;

/// The character on a preview's stage.
class AvatarPreviewPlayer : public FieldPlayerController {
 public:
  Ref<Camera> previewCamera;
  bool isLoading = false, isDestroyReq = false, isInitialized = false;

  /// Ends when the look is shown.
  virtual TaskHandle<void> DisplayStart(const AvatarDisplay& look, Camera* camera);
  /// Leaves the stage at once, and goes when nothing is being built any more.
  void DestroyRequest();
  void SetSheathe(bool enable);

  void OnCreated() override;
  Task OnStarted() override { return {}; }
  void OnUpdate() override;
  void OnLateUpdate() override {}

 protected:
  void PlaySysmotionSound(const SysmotionElement* ele, float delay) override;

 private:
  Task Display(std::shared_ptr<AvatarDisplay> look);
  Ref<EffectController> turnedEffect;  // faces the camera already
};

/// Also shows skills.
class SkillAvatarPreviewPlayer : public AvatarPreviewPlayer {
 public:
  bool enableSheathe = true, showEffect = true;
  bool isAttacking() const;
  void StartSkill(const SkillItemElement* skill);
  /// One after the other, as far as each leads to the next.
  void StartSkill(std::vector<const SkillElement*> skills);
  void OccurEffect(EffectController* effObj, bool syncPos) override;

  TaskHandle<void> DisplayStart(const AvatarDisplay& look, Camera* camera) override;
  void OnCreated() override;
  void OnUpdate() override;

 private:
  void Interrupt();
  void Begin(const SkillElement* skill, SkillControler::ChainType chainType);
  void Continue();
  Task Sheathe();
  static constexpr double PreviewDelayAfterCast = 1;
  TaskHandle<void> sheatheTask;
  std::vector<const SkillElement*> skillElements;
  size_t skillChainLogCnt = 0;  // how many of them have begun
  double lastSkillEnd = -PreviewDelayAfterCast;
};

/// Nothing uses it yet.
class StandbyAvatarPreviewPlayer : public AvatarPreviewPlayer {
 public:
  void OnCreated() override;
};
