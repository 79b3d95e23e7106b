/*
 * Walks from corner to corner as Terrain directs and checks that walls are rounded and that
 * monsters' homes and the places behind passages can be reached. Walk asks Towards for the next
 * corner and IsClear about the piece that leads there, so the two must agree on what a wall is.
 */
#include "localworld/Terrain.h"

#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "localworld/DataSet.h"

using localworld::Terrain;

/// The way there in straight pieces that lead through no wall; empty when there is none.
static std::vector<Vector3> Walk(const Terrain& terrain, Vector3 from, Vector3 to) {
  std::vector<Vector3> way;
  // Sixty corners are the limit, so a route that goes in circles counts as no way. A start within
  // 0.01 of the goal gives an empty way too.
  for (int corners = 0; corners < 60 && Distance(from, to) > 0.01f; ++corners) {
    Vector3 next = terrain.Towards(from, to);
    if (!terrain.IsClear(from, next)) return {};
    way.push_back(from = next);
  }
  return Distance(from, to) > 0.01f ? std::vector<Vector3>() : way;
}

TEST(localworld_terrain, WhoeverMeetsAWallGoesAroundIt) {
  Terrain terrain(10, {{{0, 1, 0}, {8, 2, 0.5f}, 30}}, {});
  Vector3 from{0, 0, -3}, to{0, 0, 3};
  EXPECT_FALSE(terrain.IsClear(from, to));
  auto way = Walk(terrain, from, to);
  ASSERT_GT(way.size(), 1u);
  EXPECT_GT(std::abs(way[0].x), 2);
  EXPECT_EQ(terrain.Towards(from, {2, 0, -6}), (Vector3{2, 0, -6}));
}

TEST(localworld_terrain, PeopleAndMonstersGetEverywhereAndStrongRoomsAreClosedByTheirDoors) {
  localworld::LoadData();
  constexpr Vector3 arrival{0, 0, -10};
  std::set<std::string> seen;
  for (auto* field : gr().fieldData.values()) {
    const Terrain& terrain = Terrain::Of(field->landscape);
    for (auto* kind : gr().fieldMonsterData.GetMobsInField(field->field_no)) {
      Vector3 home = terrain.InTheOpen((kind->respawn_begin + kind->respawn_end) / 2);
      EXPECT_FALSE(Walk(terrain, arrival, home).empty())
          << field->landscape << " has no way to " << home.x << ' ' << home.z;
    }
    // Fields may share a landscape but have different monsters, so homes are checked for each
    // field and passages once for each landscape.
    if (!seen.insert(field->landscape).second) continue;
    for (auto& gap : terrain.passages) {
      EXPECT_FALSE(Walk(terrain, arrival, gap.behind).empty()) << field->landscape << ' ' << gap.place.x;
      EXPECT_GT(Distance(terrain.InTheOpen(gap.behind), gap.behind), 2) << field->landscape << ' ' << gap.place.x;
    }
  }
}
