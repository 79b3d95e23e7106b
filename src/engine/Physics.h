#pragma once
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/Component.h"
#include "engine/Function.h"
#include "engine/Math.h"

namespace engine {

class Collider;

struct RayHit {
  Collider* collider;
  Vector3 point, normal;
  float distance;  ///< from the start, for a moved sphere that of its centre
};

/// Questions to the colliders of all active objects. `layers` has one bit for each layer.
class Physics {
 public:
  static constexpr uint32_t allLayers = ~0u;
  /// The first hit. A ray that begins inside a solid shape doesn't meet that shape.
  static std::optional<RayHit> Ray(Vector3 from, Vector3 direction, float length, uint32_t layers = allLayers);
  static std::vector<Collider*> Overlaps(Vector3 center, float radius, uint32_t layers = allLayers);
  /// The first hit of a sphere that moves.
  static std::optional<RayHit> MoveSphere(Vector3 from, float radius, Vector3 direction, float length,
                                          uint32_t layers = allLayers);
};

/// A shape that rays, spheres and characters meet. It follows its object; its layer is that of the object.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  // One of these gives the shape, in the object's space. Heights go from end to end, along y.
  void Box(Vector3 center, Vector3 size);
  void Sphere(Vector3 center, float radius);
  void Capsule(Vector3 center, float radius, float height);
  void Cylinder(Vector3 center, float radius, float height);
  /// A surface, met from both sides; three indexes make a triangle.
  void Mesh(std::vector<Vector3> corners, std::vector<uint32_t> triangles);

  /// The first hit on this collider alone, while it is active.
  std::optional<RayHit> Ray(Vector3 from, Vector3 direction, float length);

  void Widgets(Template& t) override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend struct PhysicsWorld;
  struct Body;
  using MakeBody = Function<std::unique_ptr<Body>()>;
  void Become(MakeBody newShape);
  MakeBody shape;
  std::unique_ptr<Body> body;  // made when the collider is first active
};

/// Moves an upright cylinder through the world: along walls, up steps and slopes.
class CharacterController : public Component {
 public:
  float height = 1.8f, radius = 0.5f;
  Vector3 center{0, 0.9f, 0};
  float slopeLimit = 45;  ///< degrees; steeper ground is a wall
  float stepHeight = 0.3f;
  uint32_t layers = Physics::allLayers;  ///< what stands in its way
  void Widgets(Template& t) override;

  enum Touched : uint8_t { None = 0, Sides = 1, Above = 2, Below = 4 };
  /// What it touched on its way, as a sum of `Touched`.
  uint8_t Move(Vector3 motion);
};

}  // namespace engine
