#pragma once

class FieldPlayerController;
struct MasterBoneData;
struct MotionElement;

/// Moves a character as its motion wants: by the ways that the data add to it, and by the path of its root bone.
class MotionMove {
 public:
  void Start(FieldPlayerController& character, const MotionElement* motion, float speed);
  void Stop() { owner = nullptr, path = nullptr; }
  /// The velocity of this frame; nothing while no motion moves the character.
  std::optional<Vector3> Velocity();

 private:
  Vector3 ElementVelocity(float time);
  Vector3 RootVelocity(float time);
  FieldPlayerController* owner = nullptr;
  const MotionElement* motion = nullptr;
  std::shared_ptr<MasterBoneData> path;
  double startTime = 0;
  float speed = 1, previousTime = 0;
  size_t next = 0;  // of the motion's ways
  Quaternion startRotation;
  Vector3 previousPlace;
};
