/*
 * Builds a map from bytes written out by hand, asks it for heights inside and outside its cells,
 * and checks that Create refuses data it can't read completely.
 */
#include "data/HeightMap.h"

TEST(data_heightmap, TellsTheGroundOfEachCell) {
  const std::vector<uint8_t> file{
      'L',  'H',  'M',  1, 2, 0,    0, 2, 0,    1,                         // two cells in a row
      0x41, 0x20, 0,    0, 0, 0,    0, 0,                                  // between 10 and 0
      0,    0,    0,    0, 0, 0,    0, 0, 0x40, 0, 0, 0,                   // from 0 on, 2 wide
      1,    0x3f, 0x80, 0, 0, 0x3f, 0, 0, 0,    3, 0, 1, 1, 2, 3, 4, 5, 6  // from 1 in steps of a half; colours
  };
  auto map = HeightMapUtils::Create(file);
  ASSERT_TRUE(map);
  // The cells run from 0 towards negative x, 2 wide each: -1 and -3 lie in them, -5 and 3 beyond.
  EXPECT_EQ(map->GetHeight({-1, 0, 1}, 0), 2);
  EXPECT_EQ(map->GetHeight({-3, 0, 1}, 0), std::nullopt) << "no ground";
  for (Vector3 outside : {Vector3{-5, 0, 1}, {3, 0, 1}, {-1, 0, 3}}) {
    EXPECT_EQ(map->GetHeight(outside, 0), std::nullopt) << outside.x;
  }
  EXPECT_EQ(map->layers[0].colors.back(), 6);
  EXPECT_FALSE(HeightMapUtils::Create(std::span(file).first(file.size() - 1))) << "cut off";
  // A copy that differs in a single byte, so only that byte can be the reason for the refusal.
  auto newer = file;
  newer[5] = 1;
  EXPECT_FALSE(HeightMapUtils::Create(newer));
}
