#include <benchmark/benchmark.h>

#include "net/TcpSocketWrapper.h"
#include "net/messages/Party.h"
#include "net/messages/Session.h"

static void PartyOfSixIsRead(benchmark::State& state) {
  PartyInfoResponse party{.party_id = 5};
  for (int i = 1; i <= 6; ++i) {
    party.memberInfoS.push_back({.playerNo = 1000 + i, .name = "Adventurer", .jobNo = 12, .lv = 80, .hpRate = 1});
  }
  party.leaderInfo = party.memberInfoS[2];
  BinaryOutputStream out;
  Wire wire(out);
  party.Fields(wire);
  for (auto _ : state) benchmark::DoNotOptimize(ResponsePacket::CreatePacket(PARTY_INFO, out.getBuffer()));
}
BENCHMARK(PartyOfSixIsRead);

/// Over a real connection: cut, parsed, announced and taken.
static void MillionSmallMessages(benchmark::State& state) {
  constexpr int count = 1'000'000;
  BinaryOutputStream frames;
  for (int i = 0; i < count; ++i) {
    for (int32_t part : {3, 0, 0}) frames.WriteInt(part);
    *frames.at(frames.size() - 1) = PACKET_TYPE_PING;
  }
  TcpListener listener;
  TcpSocketWrapper client;
  int seen = 0;
  auto listening = client.packetRecieveEvent.Listen([&](int32_t, const PacketPtr&) { ++seen; });
  auto* owner = SceneObject::Create("owner")->Add<Component>();
  auto connecting = owner->StartTask(client.SetupSocket("127.0.0.1", listener.port()));
  while (!connecting.ended()) Loop::Frame(0.001);
  auto server = listener.Accept();
  for (auto _ : state) {
    seen = 0;
    server->Send(frames.getBuffer());
    int32_t type = 0;
    while (seen < count) {
      Loop::poll();
      while (client.PopPacketTry(type)) {
      }
    }
  }
}
BENCHMARK(MillionSmallMessages)->Unit(benchmark::kMillisecond);
