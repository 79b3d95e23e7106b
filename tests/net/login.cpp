#include "Screens.h"
#include "api/Account.h"
#include "api/Maps.h"
#include "app/SceneStart.h"
#include "data/tables/FieldData.h"
#include "field/PlayerController.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "net/Session.h"
#include "net/TcpSocketWrapper.h"
#include "resources/ResourceBundleManager.h"
#include "ui/framework/Dialogs.h"

namespace {

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// The whole way into the world, with its maps.
struct net_login : WithData, SessionTest {
  Screens screens;
  localworld::WebServer web{server};

  net_login() {
    RegisterStartScenes();
    SceneObject* player = SceneObject::Create("Player");
    player->SurviveScenes();
    player->Add<PlayerController>();
    localworld::ServeBundles(web, "/bundles/");
    Result(ResourceBundleManager::instance()->Initialize(web.Url("/bundles/")));
  }

  static OkDialog* Message() { return CanvasManager::instance().object().GetBelow<OkDialog>(); }
  /// Waits for a message, closes it and gives its text.
  std::string CloseMessage() {
    if (!loop.RunUntil([] { return Message(); }, 1e4)) return "no message";
    std::string text = Message()->messageText()->text();
    Message()->button()->button()->Click();
    loop.RunUntil([] { return !Message(); });
    return text;
  }
  bool Arrives(int32_t field) {
    return loop.RunUntil([&] { return net->isLogin() && !net->isLoginWorking && net->fieldNo == field; }, 1e4);
  }
  std::shared_ptr<PlayerInfo> CreateCharacter() {
    ChrAddRequestPacket wishes{.outName = "Mira", .outJobNo = 1, .faceNo = 1, .setNo = 5, .weaponNo = 1};
    auto answer = Result(net->StartTask(CommonApi::MakePlayerStart(wishes)));
    EXPECT_TRUE(answer && answer->inResult == ChrAddResponsePacket::SUCCESS);
    auto& character = server.accounts.SignIn("ann").characters.at(0);
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character.info);
    info->SetInfo(character.look);
    return info;
  }
};

TEST_F(net_login, ARefusedPlayerTriesAgainUntilTheServerLetsHimIn) {
  server.authResult = AuthResponse::RESULT_BAD_SERVER_GROUP;
  auto auth = net->StartAuth();
  EXPECT_EQ(CloseMessage(), StringTable::GetSystemString("SystemUI3"));
  screens.Picture("retry", 0.3);
  EXPECT_FALSE(auth.ended());
  server.authResult = AuthResponse::RESULT_OK;
  EXPECT_EQ(Result(auth), AuthResponse::RESULT_OK);
  net->EndAuth();
  EXPECT_FALSE(net->isAuthLogin());

  auto& mapping = ServerInfo::currentServerInfo->serverMappingInfoList;
  mapping = {{120, "127.0.0.1", TcpListener().port(), true}};
  auth = net->StartAuth();
  EXPECT_EQ(CloseMessage(), StringTable::GetSystemString("SystemUI3")) << "nobody listens";
}

TEST_F(net_login, ACharacterTravelsLosesItsLinkAndLeaves) {
  constexpr int32_t harbour = 10101, meadow = 10201;
  net->StartLogin(CreateCharacter(), true, true, 0, harbour, false, false);
  ASSERT_TRUE(Arrives(harbour));
  EXPECT_EQ(PlayerController::inst->playerName, "Mira");
  EXPECT_EQ(SceneManager::currentField()->field_no, harbour);
  EXPECT_TRUE(net->currentMapObj());
  EXPECT_FALSE(SceneManager::invalidInput);
  screens.Picture("harbour");

  CommonApi::MapChange(meadow);
  ASSERT_TRUE(Arrives(meadow));
  screens.Picture("meadow");

  server.link.cutAfter = 0;
  client().Send(PingResponsePacket());
  loop.Run(0.5);
  server.link = {};
  EXPECT_EQ(CloseMessage(), StringTable::GetSystemString("SystemUI8"));
  ASSERT_TRUE(Arrives(meadow)) << "after a lost link";

  net->LogoutStart();
  ASSERT_TRUE(loop.RunUntil([] { return Scenes::current() == "SceneTitle"; }, 100));
  EXPECT_FALSE(net->isLogin());
  EXPECT_FALSE(SceneManager::currentField());
}

}  // namespace
