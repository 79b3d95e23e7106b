#include "engine/TcpSocket.h"

namespace {

std::span<const uint8_t> Bytes(std::string_view text) {
  return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
std::string Text(const TcpSocket& socket) { return {socket.received().begin(), socket.received().end()}; }

struct engine_tcp : testing::Test {
  TestLoop loop;
  TcpListener listener;
  TcpSocket client;
  std::unique_ptr<TcpSocket> server;

  bool Connect(const std::string& host = "localhost") {
    client.Connect(host, listener.port());
    return loop.RunUntil([&] { return (server || (server = listener.Accept())) && !client.connecting(); }, 1e6);
  }
};

TEST_F(engine_tcp, BytesArriveWholeInBothDirections) {
  ASSERT_TRUE(Connect());
  EXPECT_TRUE(client.connected());
  EXPECT_EQ(client.remoteAddress(), "127.0.0.1");
  EXPECT_EQ(client.remotePort(), listener.port());
  std::string large(5'000'000, 'x');  // more than the system buffers
  for (size_t i = 0; i < large.size(); i += 7) large[i] = static_cast<char>(i);
  client.Send(Bytes(large));
  server->Send(Bytes("first, "));
  server->Send(Bytes("second"));
  ASSERT_TRUE(loop.RunUntil([&] { return server->received().size() == large.size(); }, 1e6));
  EXPECT_TRUE(Text(*server) == large);
  ASSERT_TRUE(loop.RunUntil([&] { return Text(client) == "first, second"; }, 1e6));
  client.Consume(7);
  EXPECT_EQ(Text(client), "second");
}

TEST_F(engine_tcp, WhatCameBeforeThePeerClosedStaysReadable) {
  ASSERT_TRUE(Connect("127.0.0.1"));
  server->Send(Bytes("goodbye"));
  server->Close();
  ASSERT_TRUE(loop.RunUntil([&] { return !client.connected(); }, 1e6));
  EXPECT_EQ(Text(client), "goodbye");
  client.Send(Bytes("too late"));
  EXPECT_EQ(client.remotePort(), 0);
  server.reset();
  ASSERT_TRUE(Connect()) << "the same socket connects again";
  EXPECT_EQ(Text(client), "");
}

TEST_F(engine_tcp, AFailedConnectEndsUnconnected) {
  int closedPort = TcpListener().port();
  for (auto host : {"127.0.0.1", "no such host", ""}) {
    client.Connect(host, closedPort);
    EXPECT_TRUE(client.connecting());
    ASSERT_TRUE(loop.RunUntil([&] { return !client.connecting(); }, 1e6)) << host;
    EXPECT_FALSE(client.connected()) << host;
  }
  EXPECT_THROW(TcpListener(listener.port()), std::runtime_error);
}

}  // namespace
