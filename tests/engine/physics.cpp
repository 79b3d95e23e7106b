#include "engine/Physics.h"

namespace {

struct engine_physics : testing::Test {
  TestLoop loop;

  static Collider* Add(Vector3 position, int layer = 0) {
    auto* object = SceneObject::Create("collider");
    object->layer = layer;
    object->position(position);
    return object->Add<Collider>();
  }
  static void Ground(Collider* collider, float rise = 0) {
    collider->Mesh({{-50, -50 * rise, -50}, {-50, -50 * rise, 50}, {50, 50 * rise, 50}, {50, 50 * rise, -50}},
                   {0, 1, 2, 0, 2, 3});
  }
};

TEST_F(engine_physics, RaysFindEveryShape) {
  Add({0, 0, 0})->Box({0, 1, 0}, {2, 2, 2});
  Add({10, 0, 0})->Sphere({0, 1, 0}, 1);
  Add({20, 0, 0})->Capsule({0, 1.5f, 0}, 0.5f, 3);
  Add({30, 0, 0})->Cylinder({0, 1, 0}, 1, 2);
  Ground(Add({0, -1, 0}));
  for (auto [x, top] : {std::pair{0.f, 2.f}, {10, 2}, {20, 3}, {30, 2}, {40, -1}}) {
    auto hit = Physics::Ray({x, 10, 0}, {0, -2, 0}, 20);
    ASSERT_TRUE(hit) << x;
    EXPECT_NEAR(hit->point.y, top, 2e-3f) << x;
    EXPECT_NEAR(hit->distance, 10 - top, 2e-3f);
    EXPECT_NEAR(hit->normal.y, 1, 1e-3f);
    EXPECT_FALSE(Physics::Ray({x, 10, 0}, {0, -1, 0}, 10 - top - 0.01f)) << x;
    auto inside = Physics::Ray({x, 1.2f, 0.1f}, {0, -1, 0}, 20);
    ASSERT_TRUE(inside) << x;
    EXPECT_NEAR(inside->point.y, -1, 1e-3f) << "a ray that begins inside doesn't meet the shape";
  }
  EXPECT_FALSE(Physics::Ray({0, 10, 0}, {}, 20));
}

TEST_F(engine_physics, CollidersFollowTheirObjectsAndLayers) {
  Collider* box = Add({}, 8);
  box->Box({}, {1, 1, 1});
  auto top = [](uint32_t layers = Physics::allLayers) {
    auto hit = Physics::Ray({0, 100, 0}, {0, -1, 0}, 200, layers);
    return hit ? hit->point.y : -1;
  };
  EXPECT_NEAR(top(), 0.5f, 2e-3f);
  auto* carrier = SceneObject::Create("carrier");
  box->object().parent(carrier);
  carrier->position({0, 5, 0});
  EXPECT_NEAR(top(), 5.5f, 2e-3f);
  carrier->localScale({2, 4, 2});
  EXPECT_NEAR(top(), 7, 2e-3f);
  carrier->rotation(Quaternion::Euler(0, 0, 90));
  EXPECT_NEAR(top(), 6, 2e-3f);
  EXPECT_EQ(top(~(1u << 8)), -1);
  box->object().layer = 9;
  EXPECT_NEAR(top(~(1u << 8)), 6, 2e-3f);
  box->enabled(false);
  EXPECT_EQ(top(), -1);
  box->enabled(true);
  EXPECT_NEAR(top(), 6, 2e-3f);
  SceneObject* copy = carrier->Copy();
  copy->position({0, 50, 0});
  EXPECT_NEAR(top(), 51, 2e-3f) << "a copy has the same shape";
  Destroy(copy);
  Destroy(carrier);
  EXPECT_EQ(top(), -1);
}

TEST_F(engine_physics, SpheresTouchAndMove) {
  Ground(Add({}, 1));
  Add({5, 1, 0}, 2)->Box({}, {1, 2, 1});
  EXPECT_TRUE(Physics::Overlaps({0, 0.46f, 0}, 0.45f).empty());
  EXPECT_EQ(Physics::Overlaps({0, 0.44f, 0}, 0.45f).size(), 1u);
  EXPECT_EQ(Physics::Overlaps({4.2f, 0.3f, 0}, 0.45f).size(), 2u);
  EXPECT_EQ(Physics::Overlaps({4.2f, 0.3f, 0}, 0.45f, 1u << 2).size(), 1u);
  auto hit = Physics::MoveSphere({0, 1, 0}, 0.5f, {1, 0, 0}, 10);
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->distance, 4, 1e-2f);
  EXPECT_NEAR(hit->normal.x, -1, 1e-3f);
  EXPECT_FALSE(Physics::MoveSphere({0, 1, 0}, 0.5f, {1, 0, 0}, 10, 1u << 1));
}

TEST_F(engine_physics, CharactersClimbWhatTheyCanAndSlideAlongWalls) {
  Ground(Add({}));
  Add({3, 0, 0})->Box({}, {2, 0.5f, 10});  // a step of 0.25
  Add({10, 0, 0})->Box({}, {2, 10, 100});  // a wall
  auto* object = SceneObject::Create("character");
  auto* character = object->Add<CharacterController>();
  auto walk = [&](Vector3 start, Vector3 step, int steps) {
    object->position(start);
    int touched = 0;
    for (int i = 0; i < steps; ++i) touched |= character->Move(step);
    return touched;
  };
  EXPECT_EQ(walk({0, 0.02f, 0}, {0.1f, -0.05f, 0}, 30), CharacterController::Below);
  EXPECT_NEAR(object->position().x, 3, 0.05f);
  EXPECT_NEAR(object->position().y, 0.25f, 0.02f) << "it stands on the step";

  EXPECT_EQ(walk({6, 0.02f, 0}, {0.1f, 0, 0.1f}, 50), CharacterController::Sides);
  EXPECT_NEAR(object->position().x, 8.5f, 0.02f);
  EXPECT_NEAR(object->position().z, 5, 0.1f) << "it goes on along the wall";
  walk({8.49f, 0.02f, 0}, {-0.1f, 0, 0}, 10);
  EXPECT_NEAR(object->position().x, 7.49f, 0.01f) << "and away from it";

  for (auto [slope, climbs] : {std::pair{30.f, true}, {60, false}}) {
    Collider* hill = Add({-20, 0, 0});
    Ground(hill, std::tan(slope * degrees));
    walk({-21, 0.02f, 0}, {0.1f, -0.1f, 0}, 50);
    EXPECT_EQ(object->position().y > 1, climbs) << slope << " " << object->position().x << " " << object->position().y;
    Destroy(&hill->object());
  }
}

}  // namespace
