#include "Screens.h"
#include "api/Account.h"
#include "api/Maps.h"
#include "app/GlobalResourceLoader.h"
#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "data/tables/FieldData.h"
#include "field/PlayerController.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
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
  std::optional<Screens> screens;  // drawing the fields takes long

  net_login() {
    if (std::getenv("PICTURES")) screens.emplace();
    StringTable::SystemWordingDataLoad();
    RegisterStartScenes();
    PlayerController::Create();
    server.On<LoginBonusInfoGetRequestPacket>(
        [](localworld::Client& client, auto&) { client.Send(LoginBonusInfoGetResponsePacket()); });
    localworld::ServeBundles(web);
    Result(ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl()));
    web.On("/resources/game_resources_pub/XlsDatRevisionInfo.txt",
           [](auto&) { return localworld::WebAnswer{"today's"}; });
    GlobalResourceLoader::XlsDatDateInfo = "today's";
  }

  static OkDialog* Message() { return CanvasManager::instance().object().GetBelow<OkDialog>(); }
  /// Waits for a message, closes it and gives its text.
  std::string CloseMessage() {
    if (!loop.RunUntil([] { return Message(); }, 100)) return "no message";
    std::string text = Message()->messageText()->text();
    Message()->button()->button()->Click();
    loop.RunUntil([] { return !Message(); });
    return text;
  }
  void LoseLink() {
    server.link.cutAfter = 0;
    client().Send(PingResponsePacket());
    loop.Run(0.5);
    server.link = {};
  }
  void Picture(const std::string& name) {
    if (screens) screens->Picture(name);
  }
  /// On the way the player reads and closes whatever comes up.
  bool Arrives(int32_t field) {
    auto arrived = [&] { return net->isLogin() && !net->isLoginWorking && net->fieldNo == field; };
    for (int seconds = 0; !arrived() && seconds < 100; ++seconds) {
      loop.RunUntil(arrived, 1);
      if (UIPanel* panel = CanvasManager::instance().focusedUIPanel()) UnattendedPlayer::Act(*panel);
    }
    return arrived();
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
  Picture("retry");
  EXPECT_FALSE(auth.ended());
  server.authResult = AuthResponse::RESULT_OK;
  EXPECT_EQ(Result(auth), AuthResponse::RESULT_OK);
  net->EndAuth();
  EXPECT_FALSE(net->isAuthLogin());

  auto& mapping = ServerInfo::currentServerInfo->serverMappingInfoList;
  auto servers = std::exchange(mapping, {{120, "127.0.0.1", TcpListener().port(), true}});
  auth = net->StartAuth();
  EXPECT_EQ(CloseMessage(), StringTable::GetSystemString("SystemUI1")) << "nobody listens";
  EXPECT_FALSE(auth.ended());
}

TEST_F(net_login, ACharacterTravelsLosesItsLinkAndLeaves) {
  constexpr int32_t harbour = 10101, meadow = 10201;
  net->StartLogin(CreateCharacter(), true, true, 0, harbour, false, false);
  ASSERT_TRUE(Arrives(harbour));
  EXPECT_EQ(PlayerController::inst->playerName, "Mira");
  EXPECT_EQ(SceneManager::currentField()->field_no, harbour);
  EXPECT_TRUE(net->currentMapObj());
  EXPECT_FALSE(SceneManager::invalidInput);
  Picture("harbour");

  CommonApi::MapChange(meadow);
  ASSERT_TRUE(Arrives(meadow));
  Picture("meadow");

  LoseLink();
  EXPECT_EQ(CloseMessage(), StringTable::GetSystemString("SystemUI8"));
  ASSERT_TRUE(Arrives(meadow)) << "after a lost link";

  localworld::DataSet().Pack(Configuration::DataFolder() / "dat.zip");
  localworld::ServeArchives(web, Configuration::DataFolder());
  GlobalResourceLoader::XlsDatDateInfo = "of yesterday";
  LoseLink();
  CloseMessage();
  EXPECT_EQ(CloseMessage(), StringTable::GetStringTable(StringTable::ApplicationMasterUpdateText));
  ASSERT_TRUE(loop.RunUntil([] { return Scenes::current() == "SceneTitle"; }, 100));
  EXPECT_NE(GlobalResourceLoader::XlsDatDateInfo, "of yesterday");
  EXPECT_FALSE(net->isLogin());
  EXPECT_FALSE(SceneManager::currentField());
}

}  // namespace
