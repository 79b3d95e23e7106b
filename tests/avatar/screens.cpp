#include "avatar/AvatarColorSelectController.h"
#include "avatar/AvatarObjectInfo.h"
#include "avatar/AvatarSetController.h"
#include "avatar/AvatarUtil.h"
#include "avatar/SalonWindowManager.h"
#include "avatar/StandbyPoseMenu.h"
#include "data/tables/ConstData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "localworld/Items.h"
#include "net/messages/Avatar.h"
#include "tests/avatar/Stage.h"
#include "tests/data/FillTable.h"
#include "tests/net/Session.h"
#include "ui/framework/MainMenuExec.h"

namespace {

using SalonType = SalonUtil::SalonType;

TEST(avatar_salon, RemembersWhatHasChanged) {
  auto part = [](int32_t id, int32_t sex) { return FilledRecord{{"id", id}, {"sex", sex}, {"name", id}}; };
  auto choice = [](const char* key, int32_t id, int32_t price) { return FilledRecord{{key, id}, {"price", price}}; };
  FillTable(gr().charaHairTypeList, {part(1, 0), part(2, 0), part(3, 1)});
  FillTable(gr().charaFaceTypeList, {part(11, 0), part(12, 1)});
  FillTable(gr().hairSalonTypeData, {choice("hair_type_id", 1, 10), choice("hair_type_id", 2, 20),
                                     choice("hair_type_id", 3, 30), choice("hair_type_id", 9, 0)});
  FillTable(gr().hairSalonFaceTypeData, {choice("face_type_id", 11, 0), choice("face_type_id", 12, 0)});
  FillTable(gr().constData, {{{"const_name", "DefaultHairType_Female"}, {"value", 3, "", ""}},
                             {{"const_name", "DefaultFaceType_Female"}, {"value", 12, "", ""}}});

  AvatarDisplay look{.face_id_org = 11, .hair_id_org = 2, .head_id_org = 7};
  SalonDataObject salon(look);
  salon.Initialize(false);
  EXPECT_EQ(salon.EditAvatar().head_id_org, 0);
  EXPECT_EQ(salon.ConfirmAvatar().head_id_org, 7);
  ASSERT_EQ(salon.GetSalonItemList(SalonType::HairType).size(), 2u);  // for this sex, and known
  EXPECT_EQ(salon.GetEditData(SalonType::HairType).SendChangeID(), 0);
  EXPECT_EQ(salon.GetEditData(SalonType::FaceType).SendChangeID(), -1);

  salon.Change(SalonType::HairType, size_t{0});
  EXPECT_EQ(salon.GetEditData(SalonType::HairType).SendChangeID(), 1);
  EXPECT_EQ(salon.NeedMoney(), 10);
  salon.Change(SalonType::HairType, size_t{1});
  EXPECT_FALSE(salon.IsChangeAny());
  salon.Change(SalonType::SkinColor, Color32{1, 2, 3, 255}, 0);
  EXPECT_TRUE(salon.IsChangeAny());
  EXPECT_EQ(salon.GetColors().bodycolors[0], (Color32{1, 2, 3, 255}));

  salon.SwitchGenderEdit(1);
  salon.Initialize(true);
  EXPECT_EQ(salon.EditAvatar().hair_id_org, 3);
  salon.ReflectForOriginal();
  EXPECT_FALSE(salon.IsChangeAny());
  salon.Restore();
  EXPECT_EQ(salon.Gender(), 1);
}

TEST(avatar_layouts, HaveWhatTheScreensAskFor) {
  TestLoop loop;
  auto problems = [](const char* path, const ComponentType& type) {
    return fmt::format("{}", fmt::join(LayoutProblems(path, type), "; "));
  };
  EXPECT_EQ(problems(SalonMenuEditContentView::templatePath, componentType<SalonMenuEditContentView>), "");
  EXPECT_EQ(problems("UGUI/StandbyPoseMenu/StandbyPoseMenuContentView", componentType<StandbyPoseMenuContentView>), "");
  EXPECT_EQ(problems("UGUI/StandbyPoseMenu/StandbyPoseBar", componentType<StandbyPoseBar>), "");
  EXPECT_EQ(
      problems("UGUI/AvatarColorSelect/AvatarColorSelectContentView", componentType<AvatarColorSelectContentView>), "");
  EXPECT_EQ(problems("UGUI/AvatarSet/AvatarSetContentView", componentType<AvatarSetContentView>), "");
}

struct avatar_screens : testing::Test, Stage {
  localworld::Account* account = nullptr;
  Ref<PlayerController> player;
  avatar_screens() {
    ServerInfo::currentServerInfo = GameConstants::PublicServerInfo();
    ServerInfo::currentServerInfo->serverMappingInfoList = {{120, "127.0.0.1", game.port(), true}};
    AccountInfo::inst().unique_id = "ann";
    SceneObject::Create("GameSystem")->Add<GameSystem>();
    Wait(NetManager::inst->StartAuth({}, true));
    account = game.clients.at(0)->account;
    player = SceneObject::Create("player")->Add<PlayerController>();
    auto look = std::make_shared<AvatarDisplay>(*AvatarUtil::GetDefaultAvatar(0));
    player->avatarObject = std::make_shared<AvatarObjectInfo>(&player->object(), look);
  }
  void Show(FrameWindowControllerAbstract* window, const std::string& name) {
    MainMenuExec::Open(window);
    RunUntil([&] { return window->currentCategoryInfo() && !window->taskBlockGroup.isBlocking(); });
    for (Stopwatch watch; watch.seconds() < 1.5;) loop.Frame(0.02);
    screens.Picture(name);
  }
};

TEST_F(avatar_screens, Pictures) {
  if (!std::getenv("PICTURES")) GTEST_SKIP();
  Show(SalonWindowManager::Create(), "salon");
  Show(StandbyPoseMenuController::Create(), "poses");
  Show(AvatarColorSelectController::Create(), "colours");
  MainMenuExec::CreateUIManagerForce(UIManagerKind::AVATAR);
  Show(MainMenuExec::CreateUIManagerForce(UIManagerKind::AVATAR), "avatar-set");
}

}  // namespace
