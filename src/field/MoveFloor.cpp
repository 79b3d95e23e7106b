#include "field/MoveFloor.h"

#include "core/KestroLayerMask.h"
#include "engine/Physics.h"
#include "field/PlayerController.h"

namespace {

constexpr float groundNear = 0.2f;

float Yaw(const SceneObject& object) { return object.rotation().angles().y; }

}  // namespace

MoveFloor::~MoveFloor() {
  if (floorLocator) Destroy(floorLocator.get());
}

void MoveFloor::Update() {
  auto hit = Physics::Ray(character.position() + Vector3{0, groundNear}, {0, -1, 0}, 2 * groundNear,
                          1u << KestroLayerMask::MOVE_FLOOR);
  floor = hit ? &hit->collider->object() : nullptr;
  if (!floor) return;
  if (!rides || !floorLocator || floorLocator->parent() != floor.get()) {
    if (!floorLocator) floorLocator = SceneObject::Create("FloorLocator");
    floorLocator->parent(floor.get());
    return ResetPosition();
  }
  character.position(floorLocator->position());
  Vector3 turn = character.rotation().angles();
  turn.y += Yaw(*floorLocator) - moveFloorAngleY;
  character.rotation(Quaternion::Euler(turn));
}

void MoveFloor::LateUpdate() {
  rides = floor.alive();
  if (rides) ResetPosition();
}

void MoveFloor::ResetPosition() {
  if (!floorLocator) return;
  floorLocator->position(character.position());
  floorLocator->rotation(character.rotation());
  moveFloorPos = character.position();
  moveFloorAngleY = Yaw(*floorLocator);
}

Vector3 MoveFloor::moveDelta() const {
  return floor && floorLocator ? floorLocator->position() - moveFloorPos : Vector3();
}
