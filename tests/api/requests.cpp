#include "api/Achievements.h"
#include "api/Containers.h"
#include "api/Items.h"
#include "api/Market.h"
#include "api/Players.h"
#include "api/Rooms.h"
#include "api/Tournament.h"
#include "field/PlayerController.h"
#include "net/NetManager.h"
#include "net/Session.h"

namespace {

using localworld::Client;

struct api_requests : SessionTest {
  api_requests() { SignIn(); }

  template <class T>
  std::shared_ptr<T> Answer(ExchangeHandle<T> exchange) {
    return MessageIn<T>(Result<PacketPtr>(exchange));
  }
  template <class T>
  T Answer(TaskOf<T> task) {
    return Result(std::move(task));
  }
};

TEST_F(api_requests, AContainerComesInPages) {
  CommonApi::inventoryRequestIndex = INT32_MAX - 1;
  auto first = CommonApi::ListupBagStart(), second = CommonApi::GetInventoryItemListStart();
  auto& bag = client().account->Items(InventoryType::BAG);
  for (int i = 0; i < 230; ++i) client().account->Give(1, 1, InventoryType::BAG);  // three pages
  EXPECT_EQ(Result(first)->inBag.size(), bag.items.size());
  EXPECT_EQ(Result(first)->inBagFrameCount, bag.capacity);
  EXPECT_EQ(Result(second)->inBag.back().itemUniqueNo, bag.items.back().itemUniqueNo);
  EXPECT_EQ(CommonApi::inventoryRequestIndex, 1) << "0 is no number";

  auto cut = CommonApi::ListupBagStart();
  net->CloseSocket();
  EXPECT_EQ(Result(cut), nullptr) << "no answer at all";
  EXPECT_TRUE(CommonApi::isGetInventories.empty());
}

TEST_F(api_requests, ItemsFindTheirOwnQuestion) {
  std::optional<InventoryListByUniqueIdRequest> waiting;
  server.On<InventoryListByUniqueIdRequest>([&](Client& client, const InventoryListByUniqueIdRequest& asked) {
    if (!waiting) return void(waiting = asked);
    for (auto& request : {asked, *waiting}) {
      InventoryListByUniqueIdResponse answer{GAMEAPIRESULT_OK, request.packet_index};
      for (int64_t uid : request.item_unique_no_array) answer.dataS.push_back({.itemUniqueNo = uid});
      client.Send(answer);
    }
  });
  auto first = CommonApi::GetItemsBagStart({41}), second = CommonApi::GetItemsEquipBagStart({42, 43});
  EXPECT_EQ(Answer(first)->dataS.at(0).itemUniqueNo, 41);
  EXPECT_EQ(Answer(second)->dataS.size(), 2u);

  server.On<InventoryListByUniqueIdRequest>([&](Client& client, const InventoryListByUniqueIdRequest& asked) {
    client.Send(InventoryListByUniqueIdResponse{GAMEAPIRESULT_OK, asked.packet_index});
  });
  EXPECT_EQ(Answer(CommonApi::GetItemSellHistoryStart(44)).itemUniqueNo, 0) << "not found";
}

TEST_F(api_requests, AnswersToOtherQuestionsPassBy) {
  server.On<InventoryUseRequestPacket>([](Client& client, auto&) {
    for (int64_t item : {42, 41}) client.Send(InventoryUseResponsePacket{.itemUniqueNo = item});
  });
  EXPECT_EQ(Answer(CommonApi::UseItemStart(41, false, 0))->itemUniqueNo, 41);

  server.On<AchieveStatusListRequest>([](Client& client, auto&) {
    client.Send(AchieveStatusListResponsePacket{{{7}}, true});
    client.Send(AchieveStatusListResponsePacket{{{8}}, false});
  });
  EXPECT_EQ(Answer(CommonApi::AchieveGetStatusListStart())->dataS.at(0).achive_no, 8);
  EXPECT_EQ(Answer(CommonApi::AchieveGetStatusListStart({7}))->dataS.at(0).achive_no, 7);

  server.On<OPvPGetTeamInfoRequest>([](Client& client, auto&) {
    for (int32_t team : {3, 4}) client.Send(OffisialPvPGetTeaminfoResponse{{.team_no = team}});
  });
  EXPECT_EQ(Answer(ServerAPI::OfficialTournamentTeamInfo(1, 4))->infoS.team_no, 4);
  EXPECT_EQ(Answer(ServerAPI::OfficialTournamentTeamInfo(1, 0))->infoS.team_no, 3);
}

TEST_F(api_requests, ChannelsAndRooms) {
  server.On<MobfieldInfoRequest>([](Client& client, auto& asked) {
    client.Send(MobfieldInfoRespons{{{asked.field_no, 3}, {asked.field_no, 1}, {asked.field_no, 2}}});
  });
  auto channels = Answer(CommonApi::GetMobfieldInfoStart(5))->infoS;
  EXPECT_TRUE(std::ranges::is_sorted(channels, {}, &MobfieldInfo::channel));

  std::string map;
  server.OnNotice("mapchange", [&](auto&, const TextCommand& command) { map = command.all_args; });
  CommonApi::PvpEnterMap(15);
  ASSERT_TRUE(loop.RunUntil([&] { return !map.empty(); }));
  EXPECT_EQ(map, "2100000015");
}

TEST_F(api_requests, PlayersAndGuilds) {
  server.On<FrinedAskRequest>([](Client& client, auto&) {
    for (int32_t player : {7, 5}) client.Send(FriendAskRespons{GAMEAPIRESULT_OK, player == 5, player});
  });
  EXPECT_TRUE(Answer(CommonApi::AskApplicationFriend(5, "Hi"))->userResult);

  GuildInfoSetRequest settings;
  server.On<GuildInfoSetRequest>([&](Client& client, auto& request) {
    settings = request;
    client.Send(GuildInfoSetRespons{GAMEAPIRESULT_OK});
  });
  EXPECT_TRUE(Answer(CommonApi::SetGuildMessageStart("Hello")));
  EXPECT_EQ(settings.message, "Hello");
  EXPECT_FALSE(settings.set_recruit_message) << "it stays as it is";

  server.On<GuildRecruitListRequestOrder>([](Client& client, auto& request) {
    client.Send(GuildRecruitListRespons{.infoS{static_cast<size_t>(request.required_level_min)}});
  });
  EXPECT_EQ(Answer(CommonApi::ListupRecommendedGuildStart(25)).size(), 10u);
  EXPECT_EQ(Answer(CommonApi::ListupRecommendedGuildStart(7)).size(), 7u);

  server.OnCommand("ChangeHome", [](auto&, const TextCommand& asked) { return "16 " + asked.all_args; });
  EXPECT_EQ(Answer(ServerAPI::ChangeHomeField(1200, 3)), GAMEAPIRESULT_OK);
}

TEST_F(api_requests, Chat) {
  std::vector<std::string> lines;
  server.On<ChatRequestPacket>([&](auto&, auto& line) { lines.push_back(line.outName + line.outMessage); });
  CommonApi::ChatSay(ChatType::SAY, "too early");
  ComeOnline();
  CommonApi::ChatSay(ChatType::SAY, "");
  CommonApi::ChatSay(ChatType::SAY, "hello");
  ASSERT_TRUE(loop.RunUntil([&] { return !lines.empty(); }));
  EXPECT_EQ(lines, std::vector<std::string>{" hello"});
}

TEST_F(api_requests, OwnSales) {
  SceneObject::Create("Player")->Add<PlayerController>()->playerNo = 9;
  UserMarketTransactionRequest asked;
  server.On<UserMarketTransactionRequest>([&](Client& client, auto& request) {
    asked = request;
    client.Send(UserMarketTransactionRespons());
  });
  EXPECT_TRUE(Answer(ServerAPI::UserMarketOwnSellTransactionList()));
  EXPECT_EQ(asked.sellerPlayerNo, 9);
  EXPECT_EQ(asked.buyerPlayerNo, 0);
}

}  // namespace
