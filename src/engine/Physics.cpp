#include "engine/Physics.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <btBulletCollisionCommon.h>

#include "engine/Template.h"
#include "engine/World.h"

namespace engine {
namespace {

btVector3 To(Vector3 v) { return {v.x, v.y, v.z}; }
Vector3 From(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
btTransform At(const btVector3& place) { return btTransform(btQuaternion::getIdentity(), place); }

Collider& ColliderOf(const btCollisionObject& object) { return *static_cast<Collider*>(object.getUserPointer()); }
Collider& ColliderOf(const btBroadphaseProxy& proxy) {
  return ColliderOf(*static_cast<btCollisionObject*>(proxy.m_clientObject));
}
bool IsOn(const Collider& collider, uint32_t layers) { return layers >> (collider.object().layer & 31) & 1; }

}  // namespace

struct Collider::Body {
  std::shared_ptr<btTriangleIndexVertexArray> surface;  // null for solid shapes
  std::unique_ptr<btCollisionShape> shape;
  Vector3 center, scale{1, 1, 1};
  btCollisionObject object;

  Body(Vector3 center, std::unique_ptr<btCollisionShape> solid) : shape(std::move(solid)), center(center) {
    object.setCollisionShape(shape.get());
  }
  explicit Body(std::shared_ptr<btTriangleIndexVertexArray> triangles)
      : Body(Vector3(), std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true)) {
    surface = std::move(triangles);
    shape->setMargin(0);
  }

  void Place(const SceneObject& owner) {
    const Matrix& world = owner.world();
    std::array<Vector3, 3> axes;
    Vector3 newScale;
    for (auto [column, size] : {std::pair{0, &newScale.x}, {1, &newScale.y}, {2, &newScale.z}}) {
      axes[column] = {world.m[column * 4], world.m[column * 4 + 1], world.m[column * 4 + 2]};
      *size = std::max(axes[column].length(), 1e-6f);
      axes[column] = axes[column] / *size;
    }
    if (Distance(newScale, scale) > 1e-5f) shape->setLocalScaling(To(scale = newScale));
    btMatrix3x3 turn(axes[0].x, axes[1].x, axes[2].x, axes[0].y, axes[1].y, axes[2].y, axes[0].z, axes[1].z, axes[2].z);
    object.setWorldTransform(btTransform(turn, To(world.Point(center))));
  }

  /// Shortens `way`, a part of the ray from 0 to 1, to the first hit.
  bool Meet(const btVector3& from, const btVector3& to, float& way, btVector3& normal) {
    return surface ? MeetSurface(from, to, way, normal) : MeetSolid(from, to, way, normal);
  }

 private:
  bool MeetSurface(const btVector3& from, const btVector3& to, float& way, btVector3& normal) {
    struct Nearest : btTriangleRaycastCallback {
      btVector3 normal;
      using btTriangleRaycastCallback::btTriangleRaycastCallback;
      btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int, int) override {
        normal = hitNormal;
        return fraction;
      }
    };
    const btTransform& place = object.getWorldTransform();
    btVector3 start = place.invXform(from), end = place.invXform(to), low = start, high = start;
    Nearest nearest(start, end);
    nearest.m_hitFraction = way;
    low.setMin(end);
    high.setMax(end);
    // The triangles in a narrow box are found faster than those along a ray.
    btVector3 size = high - low;
    auto& mesh = static_cast<btBvhTriangleMeshShape&>(*shape);
    if (size.x() + size.y() + size.z() - size[size.maxAxis()] < 0.5f) {
      mesh.processAllTriangles(&nearest, low, high);
    } else {
      mesh.performRaycast(&nearest, start, end);
    }
    if (nearest.m_hitFraction >= way) return false;
    way = nearest.m_hitFraction;
    normal = place.getBasis() * nearest.normal;
    return true;
  }

  bool MeetSolid(const btVector3& from, const btVector3& to, float& way, btVector3& normal) {
    btCollisionWorld::ClosestRayResultCallback nearest(from, to);
    nearest.m_closestHitFraction = way;
    nearest.m_flags = btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest;  // exact to a millimetre, not a centimetre
    btCollisionWorld::rayTestSingle(At(from), At(to), &object, shape.get(), object.getWorldTransform(), nearest);
    if (!nearest.hasHit() || nearest.m_closestHitFraction <= 0) return false;
    way = nearest.m_closestHitFraction;
    normal = nearest.m_hitNormalWorld;
    return true;
  }
};

struct PhysicsWorld {
  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btCollisionWorld world{&dispatcher, &broadphase, &configuration};
  Subscription polling = Loop::poll.Listen([this] { FollowObjects(); });

  /// The world as it is now.
  static PhysicsWorld& Now() {
    static PhysicsWorld physics;
    physics.FollowObjects();
    return physics;
  }

  void FollowObjects() {
    if (World::moved.empty()) return;
    for (auto& object : std::exchange(World::moved, {})) {
      if (!object) continue;
      for (Component* component : object->components()) {
        auto* collider = dynamic_cast<Collider*>(component);
        if (collider && collider->body && collider->body->object.getBroadphaseHandle()) Follow(*collider);
      }
    }
  }
  void Follow(Collider& collider) {
    collider.body->Place(collider.object());
    world.updateSingleAabb(&collider.body->object);
  }

  struct RayQuery : btBroadphaseRayCallback {
    btVector3 from, to;
    uint32_t layers;
    float length;
    std::optional<RayHit> nearest;
    float way = 1;

    RayQuery(Vector3 start, Vector3 direction, float length, uint32_t layers)
        : from(To(start)), to(To(start + direction * length)), layers(layers), length(length) {
      for (int axis = 0; axis < 3; ++axis) {
        float part = To(direction)[axis];
        m_rayDirectionInverse[axis] = part == 0 ? BT_LARGE_FLOAT : 1 / part;
        m_signs[axis] = m_rayDirectionInverse[axis] < 0;
      }
      m_lambda_max = length;
    }
    bool process(const btBroadphaseProxy* proxy) override {
      Collider& collider = ColliderOf(*proxy);
      if (IsOn(collider, layers)) Test(collider);
      return true;
    }
    void Test(Collider& collider) {
      btVector3 normal;
      if (!collider.body->Meet(from, to, way, normal)) return;
      nearest = RayHit{&collider, From(from.lerp(to, way)), From(normal), way * length};
    }
  };

  struct MoveQuery : btCollisionWorld::ConvexResultCallback {
    btVector3 motion;
    uint32_t layers;
    const SceneObject* mover;
    std::optional<RayHit> nearest;
    MoveQuery(Vector3 motion, uint32_t layers, const SceneObject* mover)
        : motion(To(motion)), layers(layers), mover(mover) {}
    bool needsCollision(btBroadphaseProxy* proxy) const override {
      Collider& collider = ColliderOf(*proxy);
      return IsOn(collider, layers) && &collider.object() != mover && !(mover && collider.object().IsBelow(mover));
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& hit, bool inWorldSpace) override {
      btVector3 normal = hit.m_hitNormalLocal;
      if (!inWorldSpace) normal = hit.m_hitCollisionObject->getWorldTransform().getBasis() * normal;
      // What it touches already doesn't hold it back from leaving.
      if (normal.dot(motion) >= 0) return m_closestHitFraction;
      m_closestHitFraction = hit.m_hitFraction;
      nearest = RayHit{&ColliderOf(*hit.m_hitCollisionObject), From(hit.m_hitPointLocal), From(normal),
                       hit.m_hitFraction * motion.length()};
      return m_closestHitFraction;
    }
  };
  static std::optional<RayHit> Move(const btConvexShape& shape, Vector3 from, Vector3 motion, uint32_t layers,
                                    const SceneObject* mover = nullptr) {
    if (motion.squaredLength() == 0) return std::nullopt;
    MoveQuery query(motion, layers, mover);
    Now().world.convexSweepTest(&shape, At(To(from)), At(To(from + motion)), query);
    return query.nearest;
  }
};

// --- questions

std::optional<RayHit> Physics::Ray(Vector3 from, Vector3 direction, float length, uint32_t layers) {
  PhysicsWorld::RayQuery query(from, direction.normalized(), length, layers);
  PhysicsWorld::Now().broadphase.rayTest(query.from, query.to, query);
  return query.nearest;
}

std::vector<Collider*> Physics::Overlaps(Vector3 center, float radius, uint32_t layers) {
  struct Touching : btCollisionWorld::ContactResultCallback {
    uint32_t layers;
    std::vector<Collider*> found;
    bool needsCollision(btBroadphaseProxy* proxy) const override { return IsOn(ColliderOf(*proxy), layers); }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                             const btCollisionObjectWrapper* b, int, int) override {
      // One of the two is the sphere, which belongs to no collider.
      void* owner = a->getCollisionObject()->getUserPointer();
      if (!owner) owner = b->getCollisionObject()->getUserPointer();
      auto* collider = static_cast<Collider*>(owner);
      if (point.getDistance() <= 0 && std::ranges::find(found, collider) == found.end()) found.push_back(collider);
      return 0;
    }
  } touching;
  touching.layers = layers;
  btSphereShape shape(radius);
  btCollisionObject sphere;
  sphere.setCollisionShape(&shape);
  sphere.setWorldTransform(At(To(center)));
  PhysicsWorld::Now().world.contactTest(&sphere, touching);
  return std::move(touching.found);
}

std::optional<RayHit> Physics::MoveSphere(Vector3 from, float radius, Vector3 direction, float length,
                                          uint32_t layers) {
  return PhysicsWorld::Move(btSphereShape(radius), from, direction.normalized() * length, layers);
}

// --- colliders

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Become(MakeBody newShape) {
  bool active = activeAndEnabled();
  if (active) OnDisabled();
  shape = std::move(newShape);
  body.reset();
  if (active) OnEnabled();
}

void Collider::Box(Vector3 center, Vector3 size) {
  Become([=] { return std::make_unique<Body>(center, std::make_unique<btBoxShape>(To(size * 0.5f))); });
}
void Collider::Sphere(Vector3 center, float radius) {
  Become([=] { return std::make_unique<Body>(center, std::make_unique<btSphereShape>(radius)); });
}
void Collider::Capsule(Vector3 center, float radius, float height) {
  float between = std::max(height - radius * 2, 0.f);
  Become([=] { return std::make_unique<Body>(center, std::make_unique<btCapsuleShape>(radius, between)); });
}
void Collider::Cylinder(Vector3 center, float radius, float height) {
  btVector3 half(radius, height / 2, radius);
  Become([=] { return std::make_unique<Body>(center, std::make_unique<btCylinderShape>(half)); });
}

void Collider::Mesh(std::vector<Vector3> corners, std::vector<uint32_t> triangles) {
  bool sound = triangles.size() >= 3 && std::ranges::max(triangles) < corners.size();
  if (!sound) return LogError("the surface of \"{}\" has no sound triangles", object().name());
  struct Surface : btTriangleIndexVertexArray {
    std::vector<Vector3> corners;
    std::vector<uint32_t> triangles;
    Surface(std::vector<Vector3> points, std::vector<uint32_t> indexes)
        : btTriangleIndexVertexArray(static_cast<int>(indexes.size() / 3), reinterpret_cast<int*>(indexes.data()),
                                     3 * sizeof(uint32_t), static_cast<int>(points.size()), &points[0].x,
                                     sizeof(Vector3)),
          corners(std::move(points)),
          triangles(std::move(indexes)) {}
  };
  Become([surface = std::make_shared<Surface>(std::move(corners), std::move(triangles))] {
    return std::make_unique<Body>(surface);
  });
}

std::optional<RayHit> Collider::Ray(Vector3 from, Vector3 direction, float length) {
  PhysicsWorld::Now();
  PhysicsWorld::RayQuery query(from, direction.normalized(), length, Physics::allLayers);
  if (body && activeAndEnabled()) query.Test(*this);
  return query.nearest;
}

void Collider::Widgets(Template& t) { t.value(shape, "shape"); }

void Collider::OnEnabled() {
  if (!shape) return;
  if (!body) body = shape();
  body->object.setUserPointer(this);
  object().ReportMoves();
  PhysicsWorld& physics = PhysicsWorld::Now();
  body->Place(object());
  physics.world.addCollisionObject(&body->object);
}

void Collider::OnDisabled() {
  if (body && body->object.getBroadphaseHandle()) PhysicsWorld::Now().world.removeCollisionObject(&body->object);
}

// --- characters

namespace {

struct Mover {
  const CharacterController& character;
  // Flat at the bottom, it comes to stand on the very edge of a step.
  btCylinderShape shape{btVector3(character.radius, character.height / 2, character.radius)};
  Vector3 at = character.object().position() + character.center;
  float steepest = std::max(std::cos(character.slopeLimit * degrees), 0.05f);
  static constexpr float gap = 0.01f;  // kept to everything, or the next move would begin inside it

  std::optional<RayHit> Go(Vector3 motion) {
    auto hit = PhysicsWorld::Move(shape, at, motion, character.layers, &character.object());
    float length = motion.length();
    at += hit ? motion * (std::max(hit->distance - gap, 0.f) / length) : motion;
    return hit;
  }
  /// Along what is in the way. True when something steep was.
  bool Slide(Vector3 motion) {
    bool blocked = false;
    for (int turns = 0; turns < 4 && motion.squaredLength() > 1e-10f; ++turns) {
      Vector3 start = at;
      auto hit = Go(motion);
      if (!hit) break;
      motion -= at - start;
      Vector3 normal = hit->normal;
      if (normal.y < steepest) {
        blocked = true;
        normal = Vector3{normal.x, 0, normal.z}.normalized();
      }
      motion -= normal * Dot(motion, normal);
    }
    return blocked;
  }
};

float Across(Vector3 from, Vector3 to) { return Distance(Vector2{from.x, from.z}, Vector2{to.x, to.z}); }

}  // namespace

void CharacterController::Widgets(Template& t) {
  t.value(height, "height");
  t.value(radius, "radius");
  t.value(center, "center");
  t.value(slopeLimit, "slopeLimit");
  t.value(stepHeight, "stepHeight");
  t.value(layers, "layers");
}

uint8_t CharacterController::Move(Vector3 motion) {
  Mover mover{*this};
  Vector3 start = mover.at, across{motion.x, 0, motion.z};
  uint8_t touched = None;
  if (mover.Slide(across)) {
    // Perhaps it is only a step: over it and down again must lead further, onto ground to stand on.
    Mover over{*this};
    over.Go({0, stepHeight, 0});
    bool blocked = over.Slide(across);
    auto ground = over.Go({0, -stepHeight - Mover::gap, 0});
    bool steps =
        ground && ground->normal.y >= mover.steepest && Across(start, over.at) > Across(start, mover.at) + 1e-4f;
    if (steps) mover.at = over.at;
    if (!steps || blocked) touched |= Sides;
  }
  if (mover.Go({0, motion.y, 0})) touched |= motion.y > 0 ? Above : Below;
  object().position(mover.at - center);
  return touched;
}

}  // namespace engine
