#pragma once

class FieldPlayerController;

/// Bends a limb so that its end reaches a point. Nothing uses it yet.
class TwoBoneIK : public Component {
 public:
  enum class PosType : int32_t { Left, Right };
  Ref<SceneObject> root, mid, tip;
  Vector3 targetPos;
  Vector3 directionPos;  ///< the joint bends towards it
  float weight = 0;      ///< how much of it is applied
  /// Takes the bones below; without one below its own object.
  void Init(SceneObject* upperBone = nullptr);
  void SetWeight(float value, float time);
  void OnLateUpdate() override { Solve(); }
  static constexpr int order = 20;  // after the animation and what follows from it

 protected:
  void Solve();

 private:
  Vector3 Joint(float upper, float lower) const;
  float targetWeight = 0, weightSpeed = 0;
};

/// Lets a hand reach for something. Nothing uses it yet.
class HandIK : public TwoBoneIK {
 public:
  Ref<SceneObject> targetTrans;
  PosType posType{};
  static HandIK* SetUpHandIK(const FieldPlayerController& player, PosType side);
  void SetTarget(Vector3 position) { targetPos = position; }
  void OnLateUpdate() override;
};

/// One leg; `BothLegsIK` drives it. Nothing uses it yet.
class LegIK : public TwoBoneIK {
 public:
  struct Ground {
    Vector3 point, normal;
  };
  std::optional<Ground> groundInfo;
  static LegIK* SetUpLegIK(const FieldPlayerController& player, PosType side);
  void FindGround();
  void CustomLateUpdate();
  void OnLateUpdate() override {}
};

/// Puts both feet onto uneven ground. Nothing uses it yet.
class BothLegsIK : public Component {
 public:
  static BothLegsIK* Setup(FieldPlayerController& player);
  void OnLateUpdate() override;
  void OnDisabled() override { object().localPosition({}); }
  static constexpr int order = 20;

 private:
  Ref<FieldPlayerController> player;
  Ref<LegIK> left, right;
};

/// Turns a head towards something, as far as a neck can.
class HeadIKBase : public Component {
 public:
  float verticalRotLimit = 20, horizontalRotLimit = 45, speed = 5;
  void Init();
  void SetTarget(Vector3 position);
  void SetTarget(SceneObject* value);
  /// The head turns back to what the motion says.
  void ResetTarget();
  void OnCreated() override { enabled(false); }
  void OnLateUpdate() override;
  static constexpr int order = 20;

 private:
  Quaternion LookRotation();
  Ref<SceneObject> headTrans, targetTrans;
  Vector3 targetPos;
  Quaternion currentRot;
  bool lookAtTarget = false;
};
