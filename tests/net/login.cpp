/*
 * Drives sign-in, character login, map change and reconnection against a server inside the test,
 * whose answers and link the tests alter. The client gets on with its work while the loop runs, so
 * a test starts a step, runs the loop until a result, message or scene appears, and then checks. A
 * message has to be closed before the next one can be read, and the shared net and server state
 * carries over from step to step within a test.
 */
#include "World.h"
#include "api/Maps.h"
#include "app/GlobalResourceLoader.h"
#include "core/Wordings.h"
#include "core/wordings/net.h"
#include "data/tables/FieldData.h"
#include "net/NetManager.h"
#include "net/TcpSocketWrapper.h"
#include "net/messages/Chat.h"
#include "social/BlackListDatas.h"
#include "social/ChatDatas.h"
#include "ui/framework/Dialogs.h"

namespace {

/// The whole way into the world, with its maps.
struct net_login : WorldTest {
  static OkDialog* Message() { return CanvasManager::instance().object().GetBelow<OkDialog>(); }
  /// Waits for a message, closes it and gives its text.
  std::string CloseMessage() {
    // A wait that runs out gives a text instead of failing here, so the caller's comparison shows
    // what was expected.
    if (!loop.RunUntil([] { return Message(); }, 100)) return "no message";
    // The text is copied before the click, because the dialog goes away with it.
    std::string text = Message()->messageText()->text();
    Message()->button()->button()->Click();
    // Waiting until the dialog is gone keeps the next call from taking this same message for a new
    // one.
    loop.RunUntil([] { return !Message(); });
    return text;
  }
  // Makes the link break at the next packet: the ping is sent just to run into the cut, and the
  // loop gets time to notice. The reset at the end matters, as the setting would otherwise still
  // hold when the client connects again.
  void LoseLink() {
    server.link.cutAfter = 0;
    client().Send(PingResponsePacket());
    loop.Run(0.5);
    server.link = {};
  }
};

TEST_F(net_login, ARefusedPlayerTriesAgainUntilTheServerLetsHimIn) {
  server.authResult = AuthResponse::RESULT_BAD_SERVER_GROUP;
  auto auth = net->StartAuth();
  EXPECT_EQ(CloseMessage(), Say(Text::SystemUI3));
  Picture("retry");
  // The refusal leaves this attempt open, so the same `auth` ends with RESULT_OK once the server's
  // answer has changed.
  EXPECT_FALSE(auth.ended());
  server.authResult = AuthResponse::RESULT_OK;
  EXPECT_EQ(Result(auth), AuthResponse::RESULT_OK);
  net->EndAuth();
  EXPECT_FALSE(net->isAuthLogin());

  auto& world = *ServerInfo::currentServerInfo;
  // The temporary listener is destroyed at the end of this statement, which leaves a port number
  // where nobody listens.
  int32_t dead = TcpListener().port();
  world.serverMappingInfoList = {{120, "127.0.0.1", dead, true}};
  EXPECT_EQ(Result(net->StartAuth()), AuthResponse::RESULT_OK) << "a server told a wrong list";
  net->EndAuth();
  // Now the server's own port is dead as well; above, the list alone was wrong and the sign-in
  // still came through.
  world.port = dead;
  world.serverMappingInfoList = {{120, "127.0.0.1", dead, true}};
  auth = net->StartAuth();
  EXPECT_EQ(CloseMessage(), Say(Text::SystemUI1)) << "nobody listens";
  EXPECT_FALSE(auth.ended());
}

TEST_F(net_login, OnTheWayThePlayerHearsHisTeamButNobodyWhomHeHasBlocked) {
  constexpr int32_t harbour = 10101, meadow = 10201, tam = 9006;
  Result(GameSystem::inst->blackListDatas->GetBlackListInfo(true));  // that of another account
  net->LogoutStart();
  ASSERT_TRUE(loop.RunUntil([] { return Scenes::current() == "SceneTitle"; }, 100));
  auto info = CreateCharacter();
  // The block belongs to the account signed in now, so the shout stays unheard only if the list
  // loaded above is replaced.
  server.accounts.SignIn("ann").social.blocked[tam] = {};
  auto speak = [this] {
    // Both flags together mean that the player is still entering while the server already counts
    // him as playing. The check for an empty list comes first, so that client() isn't asked when
    // nobody is connected.
    auto isOnTheWay = [this] { return net->isLoginProgress && !server.clients.empty() && client().isPlaying; };
    ASSERT_TRUE(loop.RunUntil(isOnTheWay, 100));
    client().Send(ChatResponsePacket{.inMessage = "I am blocked", .inChatType = ChatType::SHOUT, .inCharacterNo = tam});
    client().Send(ChatResponsePacket{.inMessage = "Over here!", .inChatType = ChatType::TEAM, .inCharacterNo = 9001});
  };
  auto heard = [](std::string_view text) {
    return std::ranges::count(GameSystem::inst->chatDatas->allLogDatas(), text, &ChatElement::message);
  };
  net->StartLogin(info, true, true, 0, harbour, false, false);
  speak();
  ASSERT_TRUE(Arrives(harbour));
  CommonApi::MapChange(meadow);
  speak();
  ASSERT_TRUE(Arrives(meadow));
  // The team's words are sent on both journeys, yet the log holds them once at the end.
  EXPECT_EQ(heard("Over here!"), 1);
  EXPECT_EQ(heard("I am blocked"), 0);
}

TEST_F(net_login, ACharacterTravelsLosesItsLinkAndLeaves) {
  constexpr int32_t harbour = 10101, meadow = 10201;
  net->StartLogin(CreateCharacter(), true, true, 0, harbour, false, false);
  ASSERT_TRUE(Arrives(harbour));
  EXPECT_EQ(PlayerController::inst->playerName, "Wren");
  EXPECT_EQ(SceneManager::currentField()->field_no, harbour);
  EXPECT_TRUE(net->currentMapObj());
  EXPECT_FALSE(SceneManager::invalidInput);
  Picture("harbour");

  CommonApi::MapChange(meadow);
  ASSERT_TRUE(Arrives(meadow));
  Picture("meadow");

  LoseLink();
  EXPECT_EQ(CloseMessage(), Say(Text::SystemUI8));
  ASSERT_TRUE(Arrives(meadow)) << "after a lost link";

  localworld::DataSet().Pack(Configuration::DataFolder() / "dat.zip");
  localworld::ServeArchives(web, Configuration::DataFolder());
  // A date that can't match the served archives makes the reconnect find its data outdated.
  GlobalResourceLoader::XlsDatDateInfo = "of yesterday";
  LoseLink();
  CloseMessage();
  // The message closed just before belongs to the lost link; this second one leads to the title
  // instead of back to the meadow.
  EXPECT_EQ(CloseMessage(), Say(Text::ApplicationMasterUpdateText));
  ASSERT_TRUE(loop.RunUntil([] { return Scenes::current() == "SceneTitle"; }, 100));
  EXPECT_NE(GlobalResourceLoader::XlsDatDateInfo, "of yesterday");
  EXPECT_FALSE(net->isLogin());
  EXPECT_FALSE(SceneManager::currentField());
}

}  // namespace
