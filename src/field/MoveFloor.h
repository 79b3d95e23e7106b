#pragma once

/// Carries a character along with the floor it stands on, where a field has floors that move and turn.
class MoveFloor {
 public:
  explicit MoveFloor(SceneObject& character) : character(character) {}
  ~MoveFloor();
  MoveFloor(const MoveFloor&) = delete;

  /// Before the character moves: follows what the floor did since the last frame.
  void Update();
  /// After it has moved: from here on the floor carries it again.
  void LateUpdate();
  void ResetPosition();
  bool onMoveFloor() const { return floor.alive(); }
  /// How far the floor has carried it since then.
  Vector3 moveDelta() const;

 private:
  SceneObject& character;
  Ref<SceneObject> floor, floorLocator;  // the locator rides on the floor
  Vector3 moveFloorPos;
  float moveFloorAngleY = 0;
  bool rides = false;  // since the frame before
};
