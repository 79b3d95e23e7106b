#include "core/CommonUtilBase.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"

namespace {

using Util = CommonUtilBase;

struct core_ground : testing::Test {
  TestLoop loop;
  /// A flat slab whose top lies at `top`.
  static void Add(int32_t layer, float top, float fromX = -500) {
    auto* object = SceneObject::Create("slab");
    object->layer = layer;
    object->Add<Collider>()->Mesh({{fromX, top, -500}, {fromX, top, 500}, {500, top, 500}, {500, top, -500}},
                                  {0, 1, 2, 0, 2, 3});
  }
};

TEST_F(core_ground, IsFoundAtTheHeightZeroOnly) {
  Vector3 high{3, 70, 4};
  EXPECT_FALSE(Util::GetGroundHeight(high, 1000));
  Add(KestroLayerMask::GROUND, 3);
  EXPECT_FALSE(Util::GetGroundHeight(high, 1000));
  EXPECT_FALSE(Util::AdjustHeightTop(high, 5, 2000));
  EXPECT_EQ(high.y, 70);
  EXPECT_TRUE(Util::IsGrounded({0, 3.5f, 0}, 0.6f));
  EXPECT_FALSE(Util::IsGrounded({0, 3.5f, 0}, 0.4f));
  EXPECT_FALSE(Util::IsGrounded({0, 3, 0}, 0));
  EXPECT_TRUE(Util::testFooting({0, 3.4f, 0}));
  EXPECT_FALSE(Util::testFooting({0, 3.5f, 0}));

  Add(KestroLayerMask::WATER, 0.02f);
  EXPECT_FALSE(Util::GetGroundHeight(high, 1000));
  EXPECT_FLOAT_EQ(*Util::GetWaterHeight(high, 0), 0.12f);
  Add(KestroLayerMask::MOVE_FLOOR, 0);
  EXPECT_TRUE(Util::AdjustHeight(high, 0));
  EXPECT_FLOAT_EQ(high.y, 0.1f);
}

TEST_F(core_ground, IsSearchedInRings) {
  Add(KestroLayerMask::GROUND, 0, 2);
  Vector3 pos{0, 5, 1};
  EXPECT_TRUE(Util::GetNearGroundPosition(pos));
  EXPECT_NEAR(pos.x, 2.5f, 1e-4f);
  EXPECT_NEAR(pos.y, 0.1f, 1e-4f);
  EXPECT_NEAR(pos.z, 1, 1e-4f);
  for (auto [height, found] : {std::pair{2006.f, true}, {4001, false}}) {
    pos = {0, height, 0};
    EXPECT_EQ(Util::GetNearGroundPosition(pos), found);
    EXPECT_EQ(pos.y == height, !found);
  }
  pos = {-200, 0, 0};
  EXPECT_FALSE(Util::GetNearGroundPosition(pos)) << "further than a hundred units away";
}

TEST_F(core_ground, WallsStandInTheWay) {
  auto* wall = SceneObject::Create("wall");
  wall->layer = KestroLayerMask::WALL;
  wall->Add<Collider>()->Box({5, 0, 0}, {2, 10, 10});
  auto hit = Util::CheckWall({0, 1, 0}, {10, 1, 0});
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->x, 4, 2e-3f);
  EXPECT_NEAR(hit->y, 1, 1e-4f);
  EXPECT_FALSE(Util::CheckWall({0, 1, 0}, {3.9f, 1, 0}));
  EXPECT_FALSE(Util::CheckWall({0, 1, 0}, {0, 1, 0}));
  wall->parent(SceneObject::Create("room"));
  Util::ColliderChange(wall->parent(), false);
  EXPECT_FALSE(Util::CheckWall({0, 1, 0}, {10, 1, 0}));
}

}  // namespace
