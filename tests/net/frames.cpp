/*
 * Checks how TcpSocketWrapper numbers requests, cuts the incoming stream into messages and ends a
 * link that breaks the rules. The test holds the other end as a plain socket: Receive writes bytes
 * and returns the types that the event reported, and Sent returns the raw bytes of one request. An
 * incoming frame has four bytes of length, one byte, four of number, one byte, two of type and
 * then the body. The length counts only what follows the number, so an empty message has length 3.
 */
#include <netinet/in.h>
#include <unistd.h>

#include "net/Bodies.h"
#include "net/TcpSocketWrapper.h"
#include "net/messages/Session.h"

namespace {

/// A client's connection whose other end is written by hand.
struct net_frames : testing::Test {
  TestLoop loop;
  TcpListener listener;
  std::optional<TcpSocketWrapper> client;
  std::unique_ptr<TcpSocket> server;
  std::vector<int32_t> seen;
  Subscription listening;

  net_frames() { Connect(); }
  void Connect() {
    // The subscription belongs to the old client's event, so it goes before emplace destroys that
    // client. The old server end must go too, or the wait below would not accept a new one.
    listening = {};
    server.reset();
    auto* owner = SceneObject::Create("owner")->Add<Component>();
    auto connecting = owner->StartTask(client.emplace().SetupSocket("127.0.0.1", listener.port()));
    loop.RunUntil([&] { return connecting.ended() && (server || (server = listener.Accept())); }, 1e5);
    EXPECT_TRUE(connecting.result());
    listening = client->packetRecieveEvent.Listen([this](int32_t type, const PacketPtr&) { seen.push_back(type); });
  }
  /// The messages' numbers that arrive with these bytes.
  std::vector<int32_t> Receive(std::string_view bytes) {
    seen.clear();
    server->Send(Bytes(bytes));
    loop.Run(0.1);
    client->UpdateRecieveBuf();
    return seen;
  }
  std::string Sent(const AnyRequest& request) {
    // Drops what earlier requests left, so that only the bytes of this one are returned.
    server->Consume(server->received().size());
    client->SendPacket(request);
    loop.Run(0.1);
    return Hex(server->received());
  }
};
using Numbers = std::vector<int32_t>;

// A request's length has two bytes, at most 65,535, so this body can't be framed.
struct Endless {
  static constexpr int32_t packetId = 300;
  void Fields(Wire& w) { w.skip(70'000); }
};

TEST_F(net_frames, Requests) {
  EXPECT_EQ(Sent(PingRequestPacket()), Hex(Bytes("01 0001 02")));
  // 0x12 is 18: one byte of type, one of size, 9 letters, two of size and 5 characters.
  EXPECT_EQ(Sent(CommandRequestPacket{{"clientlog", CommandArguments(10, 20)}}),
            Hex(Bytes("02 0012 25 09'clientlog' 0005'10 20'")));
  EXPECT_EQ(Sent(ServerDebugRequestPacket()), Hex(Bytes("03 0003 01 01F3")));
  LogCapture log;
  EXPECT_EQ(Sent(Endless()), "");
  EXPECT_TRUE(log.Has("request 300 is not sent"));
  // Three numbers are used up by now, so this goes on to 100; the next is 0, not 101.
  for (int i = 4; i <= 100; ++i) Sent(PingRequestPacket());
  EXPECT_EQ(Sent(PingRequestPacket()), Hex(Bytes("00 0001 02"))) << "after 100; the failed one used up no number";
  EXPECT_EQ(Sent(PingRequestPacket()), Hex(Bytes("01 0001 02")));
}

TEST_F(net_frames, WholeMessagesAreCutOut) {
  std::string ping = "00000003 00 00000000 00 0002 ";
  // The third message breaks off within its number; the next Receive brings the rest and completes
  // it.
  EXPECT_EQ(Receive(ping + ping + "00000003 00 0000"), (Numbers{2, 2}));
  EXPECT_EQ(Receive("0000 00 0002"), Numbers{2});
  EXPECT_EQ(Receive("00000005 00 00000000 07 FFF0 0102" + ping), (Numbers{0xFFF0, 2})) << "an unknown one";
  LogCapture log;
  EXPECT_EQ(Receive("00000007 00 00000000 00 01D2 7FFFFFFF" + ping), Numbers{2}) << "one that can't be read";
  int32_t type = 0;
  // Six messages were reported so far, the unknown one included, so the sixth pop gives the last
  // packet and the seventh none, with type 0.
  for (int i = 0; i < 5; ++i) client->PopPacketTry(type);
  EXPECT_EQ(client->PopPacketTry(type)->BodyVersion, 0);
  EXPECT_EQ(client->PopPacketTry(type), nullptr);
  EXPECT_EQ(type, 0);
}

TEST_F(net_frames, NumbersFollowEachOther) {
  struct Case {
    std::vector<uint32_t> numbers;
    bool stays;
  };
  // Numbers have to start at 1 and rise by one; a repeated, skipped or wrong first number ends the
  // link.
  for (auto& [numbers, stays] : std::vector<Case>{
           {{1, 2, 3}, true}, {{1, 1, 2}, false}, {{1, 3}, false}, {{2}, false}, {{2'000'000'001}, false}}) {
    Connect();
    std::string all;
    for (uint32_t number : numbers) all += fmt::format("00000003 01 {:08X} 00 0002", number);
    LogCapture log;
    EXPECT_EQ(Receive(all).size(), numbers.size()) << "what has arrived still counts";
    int32_t type = 0;
    while (client->PopPacketTry(type)) {
    }
    EXPECT_EQ(client->Connected(), stays) << all;
  }
}

TEST_F(net_frames, AnImpossibleLengthEndsTheLink) {
  // 2 is less than the three bytes that must follow the number, and 01000001 is one more than 16
  // MiB.
  for (auto length : {"00000002", "FFFFFFFF", "01000001"}) {
    Connect();
    LogCapture log;
    EXPECT_EQ(Receive(std::string(length) + "00 00000000 00 0002"), Numbers());
    EXPECT_FALSE(client->Connected()) << length;
  }
}

TEST_F(net_frames, AHandlerMayPollAgain) {
  Numbers order;
  auto again = client->packetRecieveEvent.Listen([&](int32_t type, const PacketPtr&) {
    order.push_back(type);
    client->UpdateRecieveBuf();
  });
  EXPECT_EQ(Receive("00000003 00 00000000 00 0002  00000003 00 00000000 00 0100  00000003 00 00000000 00 0002").size(),
            3u);
  EXPECT_EQ(order, (Numbers{2, 256, 2}));
}

TEST_F(net_frames, ANetworkThatSwallowsEverythingIsGivenUp) {
  // With its queue full, a listener lets further connections go unanswered.
  int full = socket(AF_INET, SOCK_STREAM, 0);
  // No port is given, so the system picks a free one, which getsockname then reads back.
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  ASSERT_FALSE(bind(full, reinterpret_cast<sockaddr*>(&address), size) || listen(full, 0) ||
               getsockname(full, reinterpret_cast<sockaddr*>(&address), &size));
  TcpSocket first;
  first.Connect("127.0.0.1", ntohs(address.sin_port));
  ASSERT_TRUE(loop.RunUntil([&] { return first.connected(); }));

  auto connecting = SceneObject::Create("owner")->Add<Component>()->StartTask(
      client->SetupSocket("127.0.0.1", ntohs(address.sin_port)));
  EXPECT_TRUE(loop.RunUntil([&] { return connecting.ended(); }, 1e7));
  EXPECT_TRUE(!connecting.result() && !client->Connected());
  close(full);
}

}  // namespace
