#pragma once
#include "types/IPinTarget.h"

class FieldPlayerController;

/// What the player taps on the field: an enemy is locked on, a place or an object is pinned for the team by a second
/// tap on it.
class ObjectTapManager {
 public:
  void TapPanel(Vector2 screenPos);
  /// Confirmed there already.
  void TapMiniMap(Vector3 pos);
  void TapDeadBody();
  void RemovePin();
  void Update();
  void Reset();

 private:
  /// A place on the ground. Once pinned, a further tap warns of an enemy there.
  struct GroundPin : IPinTarget {
    GroundPin(Vector3 place, int32_t tapCount) : tapCount(tapCount), place(place) {}
    int32_t tapCount;
    Vector3 place;
    bool isPinable() const override { return true; }
    PinType pinType() const override { return tapCount < 3 ? PinType::Destination : PinType::NearEnemy; }
    int32_t pinTypeId() const override { return 0; }
    Vector3 position() const override { return place; }
    float candidatePinSize() const override { return 1; }
  };
  /// Something that can go while it is a target.
  struct Target {
    std::shared_ptr<GroundPin> ground;
    IPinTarget* object = nullptr;
    Life life;  // the object's

    Target() = default;
    Target(std::shared_ptr<GroundPin> ground) : ground(std::move(ground)) {}
    explicit Target(IPinTarget& object);
    IPinTarget* get() const { return ground ? ground.get() : life.alive() ? object : nullptr; }
    explicit operator bool() const { return get(); }
    IPinTarget* operator->() const { return get(); }
    bool operator==(const Target& other) const { return get() == other.get(); }
    bool IsNear(const GroundPin& other) const;
  };
  static Target RayCastObject(const Ray& ray, float dist);
  static std::optional<Vector3> RaycastMap(Ray ray, float dist);
  static bool FPCTapCondition(const FieldPlayerController& character);

  void candidateTarget(Target target);
  void Pin(Target target);
  void PinDirectly(const Target& target);
  void TapGround(Vector3 place);
  void OnKeys();
  void MovePointer(Vector2 stick);
  void OnPinSelect();
  void WarnOfEnemy(std::shared_ptr<GroundPin> place);
  static void OnLockOn();

  Target candidate, pinnedTarget;
  double candidateTime = 0;
  Ref<SceneObject> marker;
};
