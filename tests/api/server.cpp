#include "api/Containers.h"
#include "api/ServerAPI.h"
#include "data/tables/GlobalResources.h"
#include "net/Bodies.h"
#include "net/NetManager.h"
#include "net/Session.h"

namespace {

using api_server = SessionTest;

TEST_F(api_server, APartOfAContainerIsNoList) {
  ASSERT_EQ(SignIn(), 16);
  server.On<InventoryListByPage2Request>([](localworld::Client& client, const InventoryListByPage2Request& request) {
    if (request.page) return;  // the second page never comes
    client.Send(InventoryListByPage2ResponsePacket{.packet_index = request.packet_index, .capacity = 9, .maxSplit = 2});
  });
  auto partial = CommonApi::GetItemListStart(InventoryType::BAG);
  loop.Run(0.1);
  net->CloseSocket();
  EXPECT_EQ(Result(partial), nullptr);
}

TEST_F(api_server, OneQuestionOverAConnectionOfItsOwn) {
  struct Asker : Component {
    std::shared_ptr<GetProcessMappingResponse> answer;
    Task Ask(HostAndPort server) {
      answer = co_await ServerAPI::EasyPacketChange<GetProcessMappingResponse>(GetProcessMappingRequest{7}, server);
    }
  };
  auto* asker = SceneObject::Create("asker")->Add<Asker>();
  Result(asker->StartTask(asker->Ask({"127.0.0.1", server.port()})));
  ASSERT_TRUE(asker->answer);
  EXPECT_EQ(asker->answer->infoS, (ServerMappingInfoList{{7, "127.0.0.1", server.port(), true}}));
  ASSERT_TRUE(loop.RunUntil([&] { return server.clients.empty(); }));

  Result(asker->StartTask(asker->Ask({"127.0.0.1", TcpListener().port()})));
  EXPECT_FALSE(asker->answer) << "nobody listens";
  server.On<GetProcessMappingRequest>([](auto&, auto&) {});
  double start = frameClock.realTime;
  Result(asker->StartTask(asker->Ask({"127.0.0.1", server.port()})));
  EXPECT_FALSE(asker->answer) << "nobody answers";
  EXPECT_GT(frameClock.realTime - start, 10);
}

TEST_F(api_server, TheWorldsServersComeFromTheMasterData) {
  ServerInfo& current = *ServerInfo::currentServerInfo;
  CommonApi::UpdateServerMappingTask();
  EXPECT_EQ(current.serverMappingInfoList, (ServerMappingInfoList{{120, current.host, current.port, false}}));
  EXPECT_EQ(current.serverMappingInfoList.GetTitleServerHostArray(true).size(), 1u) << "without a title server, all";

  ServerMappingInfoList known = {{120, "a", 1, false}, {7, "b", 2, true}, {120, "c", 3, true}};
  gr().serverMappingInfoList = known;
  CommonApi::UpdateServerMappingTask();
  gr().serverMappingInfoList.clear();
  EXPECT_EQ(current.serverMappingInfoList, (ServerMappingInfoList{known[0], known[2]}));
  EXPECT_EQ(current.serverMappingInfoList.GetTitleServerHostRandom(), (HostAndPort{"c", 3}));
}

}  // namespace
