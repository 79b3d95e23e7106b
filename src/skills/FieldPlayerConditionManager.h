#pragma once

class EffectController;
class FieldPlayerController;
struct ConditionInfo;

enum class ConditionType : int32_t { None, Paralyze, Poison, Burn, Freeze, Stun, Silence };

/// What a condition may forbid, as a sum of these.
enum class ConditionRestrictType : int32_t {
  None = 0,
  Skill = 1,
  Item = 2,
  Emotion = 4,
  Attack = 8,
  Jump = 16,
  Step = 32,
  SkillBoost = 64,
  Dash = 128,
  Move = 256,
  Mount = 512,
  All = 511,
};

/// The conditions of one character: states that the game server puts on it for some time.
class FieldPlayerConditionManager {
 public:
  explicit FieldPlayerConditionManager(FieldPlayerController& owner) : owner(owner) {}

  void UpdateCondition(float delta_time);
  /// Ends them all.
  void StartNormal();
  /// From now on they last as long as the server says; those without a time end.
  void SetCondition(const ConditionInfo& info);
  void SetCondition(ConditionType type, float restTime);

  bool IsAnyCondition() const { return !conditions.empty(); }
  bool IsRestrictAction(ConditionRestrictType type) const;
  bool IsRestrictSkill(int32_t) const { return false; }
  /// A frozen character doesn't move at all.
  bool IsAnimationEnable() const;
  /// What is left of the player's steering.
  Vector2 AdjustInput(Vector2 input) const;
  // No condition changes a speed.
  float AttackSpeedRate() const { return 1; }
  float MoveSpeedRate() const { return 1; }

 private:
  struct Kind;
  struct Condition {
    const Kind* kind;
    float restTime;
    Ref<EffectController> effect;
  };
  static const Kind kinds[];
  Condition Begin(const Kind& kind, float restTime);
  void End(Condition& condition);
  static int32_t IconOf(const Kind& kind);

  FieldPlayerController& owner;
  std::vector<Condition> conditions;
};
