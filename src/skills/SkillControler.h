#pragma once
#include "data/tables/SkillData.h"
#include "skills/MotionMove.h"

class EffectController;

/// Runs the skill that a character uses, from the first step towards the target to the rest after the blow. The local
/// player's tells the game server; those of others replay what it tells.
class SkillControler {
 public:
  enum class SkillState : int32_t {
    SkillForbid,
    SkillReady,
    Targetting,
    AutoApproach,
    Casting,
    Appears,
    DelayAfterCast
  };
  enum class ChainType : int32_t { None, Chain, ComboOrContinuous };

  explicit SkillControler(FieldPlayerController& owner);

  /// A world direction is where the player dragged the button.
  bool StartSkill(const SkillElement* tSkill, ChainType chainType, std::optional<Vector3> skillDirection = {},
                  int64_t itemUID = 0);
  /// Shows one phase, as the server tells of others. False without a skill.
  bool StartSkillState(const SkillElement* tSkill, SkillState state, Vector3 pos, bool tgtPosSelected,
                       std::optional<Vector3> skillDirection = {});
  void StopSkill(bool deleteEffect);
  /// Each frame, while the character lives.
  void Update();
  /// The character is being destroyed.
  void OnDestroy() { DeleteEffects(); }

  bool CheckSkillState(SkillState state) const { return skillState == state; }
  bool isAttacking() const { return skillState != SkillState::SkillReady; }
  bool isInvoking() const { return skillState >= SkillState::Targetting && skillState <= SkillState::Appears; }
  bool isMovableSkill() const { return UsingSkillElement && UsingSkillElement->moveSpeed > 0; }
  float moveSpeed() const { return UsingSkillElement ? UsingSkillElement->moveSpeed * rangeRate : 0; }

  const SkillElement* UsingSkillElement = nullptr;  ///< null while idle
  Vector3 moveDirection;                            ///< the velocity wanted in this frame; the character resets it
  double autoApprochStartTime = 0, castStartTime = 0, invokeStartTime = 0, stiffenStartTime = 0;
  float currentSpeed = 1;
  std::string effectFooter;  ///< an arcana's variant of the effects

  /// Which character an automatic aim would take, or null.
  static FieldPlayerController* GetNearestAdjustMoveTarget(Vector3 position,
                                                           const std::vector<FieldPlayerController*>& tgtList);
  struct DamageArea {
    Vector3 center;
    float radius = 0;
  };
  /// The nearest part of a character that can be hit from there, if any.
  static std::optional<DamageArea> GetNearestDamageArea(FieldPlayerController* fldCtrl, Vector3 position);

 private:
  /// An effect of one phase: which, when it shows, and for how long.
  struct PhaseEffect {
    const std::string& id;
    float start, stay;
  };
  void FindMotion();
  /// The phases run one after the other within a frame. These give false when the frame's work is done.
  bool Approach(bool entering);
  bool Cast(bool entering);
  bool Appear(bool entering);
  bool Rest(bool entering);
  void BeginCast();
  void BeginAppear();
  void Invoke();
  void Aim();
  bool MayAim(const FieldPlayerController& target) const;
  bool StepTowardsTarget();
  void FaceTarget();
  void LookAtTarget();
  void PlayMotion(const MotionElement* motion);
  Ref<EffectController> MakeEffect(const PhaseEffect& effect, float speed);
  void Attach(const Ref<EffectController>& effect);
  void PlaySound(const std::string& name, float delay);
  void DeleteEffects();
  bool isLocal() const;
  SceneObject& body() const;

  FieldPlayerController& playerController;
  SkillState skillState = SkillState::SkillReady;
  std::optional<SkillState> initializedState;  // whose entry has run
  std::optional<SkillState> limitSkillState;   // the only one that runs
  const SkillMotionElement* usedSkillMotion = nullptr;
  struct Target {
    Vector3 position;
    float range = 0;
  };
  std::optional<Target> target;  // where it walks to and looks at
  Ref<FieldPlayerController> targetPlayer;
  std::optional<Vector3> selectedPosition;  // where it hits
  std::optional<Vector3> skillDirection;
  int64_t consumeItemUid = 0;
  float rangeRate = 1;
  MotionMove motionMove;
  Ref<EffectController> usedAdjustEffect, usedCastEffect, usedInvokeEffect;
};
