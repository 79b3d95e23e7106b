/*
 * Times the way from received bytes to messages. `Read` parses one message again and again from
 * memory, while the last benchmark sends a million through a socket, where the loop polls, the
 * client takes packets out and its event counts them.
 */
#include <benchmark/benchmark.h>

#include "net/TcpSocketWrapper.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Inventory.h"
#include "net/messages/Party.h"
#include "net/messages/Session.h"

namespace {

/// From the bytes of a frame to the message that handlers get.
void Read(benchmark::State& state, auto message) {
  // The message is written once through its own `Fields`, so the bytes match its format, and just
  // the parsing is timed.
  BinaryOutputStream out;
  Wire wire(out);
  message.Fields(wire);
  for (auto _ : state) benchmark::DoNotOptimize(ResponsePacket::CreatePacket(message.packetId, out.getBuffer()));
}

void PartyOfSixIsRead(benchmark::State& state) {
  PartyInfoResponse party{.party_id = 5};
  for (int i = 1; i <= 6; ++i) {
    party.memberInfoS.push_back({.playerNo = 1000 + i, .name = "Adventurer", .jobNo = 12, .lv = 80, .hpRate = 1});
  }
  // The leader is one of the members, here the third, with number 1003.
  party.leaderInfo = party.memberInfoS[2];
  Read(state, party);
}
BENCHMARK(PartyOfSixIsRead);

void FiftyNearPlayersAreRead(benchmark::State& state) {
  NearCharacterInfoResponse near;
  for (int i = 1; i <= 50; ++i) {
    near.infoS.push_back({.name = "Adventurer" + std::to_string(i),
                          .player_no = 100'000 + i,
                          .seat_no = 300 + i,
                          .level = 40 + i,
                          .message = "Looking for a party, all levels",
                          .cdn_dir = "a/b"});
  }
  Read(state, near);
}
BENCHMARK(FiftyNearPlayersAreRead)->Unit(benchmark::kMicrosecond);

void BagOfFiveHundredIsRead(benchmark::State& state) {
  InventoryListByPage2ResponsePacket page{.packet_index = 3, .capacity = 500, .maxSplit = 1, .splitIdx = 1};
  for (int i = 1; i <= 500; ++i) {
    InventoryListResponsePacket::Bag item;
    // Unique numbers beyond 32 bits, so the long form is what gets read.
    item.itemUniqueNo = 7'000'000'000 + i, item.itemNo = 2010011 + i, item.itemCount = 1;
    item.additional_status_array.resize(3);
    item.itemAttributeData.item_attribute_id_list = std::vector<int32_t>{301, 302};
    page.dataS.push_back(item);
  }
  Read(state, page);
}
BENCHMARK(BagOfFiveHundredIsRead)->Unit(benchmark::kMicrosecond);

}  // namespace

/// Over a real connection: cut, parsed, announced and taken.
static void MillionSmallMessages(benchmark::State& state) {
  constexpr int count = 1'000'000;
  BinaryOutputStream frames;
  for (int i = 0; i < count; ++i) {
    // A message is the three numbers 3, 0 and 0; the line below then turns the last byte into the
    // type of a ping.
    for (int32_t part : {3, 0, 0}) frames.WriteInt(part);
    *frames.at(frames.size() - 1) = PACKET_TYPE_PING;
  }
  TcpListener listener;
  TcpSocketWrapper client;
  int seen = 0;
  // Kept in a variable, because the subscription lasts as long as this object does.
  auto listening = client.packetRecieveEvent.Listen([&](int32_t, const PacketPtr&) { ++seen; });
  auto* owner = SceneObject::Create("owner")->Add<Component>();
  // Connecting is a task, so the loop has to run until it ends; only then is the connection
  // accepted.
  auto connecting = owner->StartTask(client.SetupSocket("127.0.0.1", listener.port()));
  while (!connecting.ended()) Loop::Frame(0.001);
  auto server = listener.Accept();
  for (auto _ : state) {
    seen = 0;
    server->Send(frames.getBuffer());
    int32_t type = 0;
    // One poll may bring many packets or none, so the inner loop takes out whatever is there. A
    // round ends when the event has announced the whole million.
    while (seen < count) {
      Loop::poll();
      while (client.PopPacketTry(type)) {
      }
    }
  }
}
BENCHMARK(MillionSmallMessages)->Unit(benchmark::kMillisecond);
