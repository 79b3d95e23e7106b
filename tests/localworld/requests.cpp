/*
 * Sends a malformed request over one of two links and checks that the server ends that link alone.
 */
#include "localworld/GameServer.h"

TEST(localworld_requests, OneThatIsTooShortForItsNumberEndsOnlyItsOwnLink) {
  TestLoop loop;
  localworld::GameServer server;
  TcpSocket stranger, player;
  for (TcpSocket* socket : {&stranger, &player}) {
    socket->Connect("127.0.0.1", server.port());
    ASSERT_TRUE(loop.RunUntil([&] { return socket->connected(); }));
  }
  LogCapture log;
  // The second and third bytes give the length: 0 here, 1 in the ping below.
  stranger.Send(std::array<uint8_t, 4>{1, 0, 0, 2});
  EXPECT_TRUE(loop.RunUntil([&] { return !stranger.connected(); }));
  EXPECT_TRUE(log.Has("a request can't be 0 bytes long"));
  player.Send(std::array<uint8_t, 4>{1, 0, 1, PACKET_TYPE_PING});
  EXPECT_TRUE(loop.RunUntil([&] { return !player.received().empty(); }));
}
