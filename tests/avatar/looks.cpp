#include "avatar/AvatarUtil.h"
#include "avatar/ResourcePathConverter.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "tests/avatar/Stage.h"

namespace {

struct avatar_looks : testing::Test, Stage {};

TEST(avatar_paths, APartsNameLeadsToItsBundle) {
  struct {
    const char* name;
    int64_t id;
    const char* path;
  } cases[] = {
      {"m_001_face", 100100001, "avatar/m/m_001_face/m_001_face"},
      {"c_cp_0012_cap_b", 20800300012, "avatar/c/c_cp_0012_cap_b/c_cp_0012_cap_b"},
      {"sw_r_0005", 502000005, "avatar/weapon/sw_r_0005/sw_r_0005"},
      {"f_tp_wr_0003_tops", 301200003, "avatar/f/f_wr_0003/f_tp_wr_0003_tops"},
      {"f_bt_mg_0021_bottoms_a", 10402200021, "avatar/f/f_mg_0021_a/f_bt_mg_0021_bottoms_a"},
      {"m_m1_cm_0006_ctb", 1000100006, "avatar/m/m_cm_0006/m_m1_cm_0006_ctb"},
      {"", 0, ""},
      {"readme", 0, ""},
      {"m_x_face", 0, ""},
      {"a_b", 0, ""},
  };
  for (auto& [name, id, path] : cases) {
    EXPECT_EQ(ResourcePathConverter::PartIdFromName(name), id) << name;
    EXPECT_EQ(ResourcePathConverter::ConvertResourcePath(std::string("folder/") + name + "/"), path) << name;
  }
  EXPECT_EQ(ResourcePathConverter::PartIdToPath(1400000001), "");
}

TEST_F(avatar_looks, ColoursOfItemsAreThePlayersWhereTheyMayBe) {
  ItemElement item;
  item.defaultColors = {Color32{1, 1, 1, 255}, Color32{2, 2, 2, 255}, Color32{3, 3, 3, 255}, std::nullopt};
  item.isColorChangeables = {true, true, true, false};
  AvatarColors own;
  own[0] = own[3] = Color32{9, 9, 9, 255};
  auto colors = *AvatarUtil::GetAvatarColors(&item, own);
  EXPECT_EQ(colors[0]->r, 9);
  EXPECT_EQ(colors[1]->r, 2);
  EXPECT_FALSE(colors[3]);
  EXPECT_FALSE(AvatarUtil::AvatarColorDataToColor32s({}));
  auto data = AvatarUtil::Color32sToAvatarColorData(own);
  EXPECT_TRUE(data[0].isExist);
  EXPECT_FALSE(data[1].isExist);
  EXPECT_EQ(data[1].color.a, 255);
  EXPECT_EQ(AvatarUtil::AvatarColorDataToColor32s(data)->at(3)->r, 9);
}

}  // namespace
