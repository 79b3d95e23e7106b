/*
 * Spoils random messages and checks that the parsers and the connection survive them. Each round
 * parses one spoiled request directly, then sends a spoiled response through a real connection and
 * takes out whatever has arrived. One seeded generator makes the choices from sorted lists, so the
 * same seed makes the same messages again.
 */
#include "net/MadeUp.h"
#include "net/TcpSocketWrapper.h"

namespace {

using Body = std::vector<uint8_t>;

Body Spoiled(PacketRegistry::Create create, std::mt19937& random) {
  Body body = MadeUp(create, random);
  // The end is a possible place too, so an insertion can append, and an empty body causes no
  // division by zero.
  auto place = [&] { return body.begin() + static_cast<ptrdiff_t>(random() % (body.size() + 1)); };
  // Up to three changes; with none, the message stays whole.
  for (auto times = random() % 4; times--;) {
    switch (random() % 4) {
      case 0:
        body.erase(place(), body.end());
        break;
      case 1:
        body.insert(place(), static_cast<uint8_t>(random()));
        break;
      case 2:
        if (!body.empty()) body[random() % body.size()] = static_cast<uint8_t>(random());
        break;
      case 3:  // a count or size at its limits
        for (auto at = place(); at != body.end() && random() % 4; ++at) *at = random() % 2 ? 0xFF : 0x7F;
    }
  }
  return body;
}

// BadMessage is the proper answer to a broken body; any other exception leaves the function and
// fails the test.
void ParseAlone(PacketRegistry::Create create, const Body& body) try {
  BinaryInputStream in(body);
  std::unique_ptr<ResponsePacket>(create())->ReadResponse(in);
} catch (const BadMessage&) {
}

/// Whatever the server sends, nothing but the message itself is lost. `FUZZ=1000000 SEED=2 ./test net` sends others.
TEST(net_fuzz, AnyBytesAreParsedSafely) {
  const char *wanted = std::getenv("FUZZ"), *seed = std::getenv("SEED");
  int64_t frames = wanted ? std::atoll(wanted) : 100'000;
  std::mt19937 random(seed ? std::atoi(seed) : 20261222);
  auto responses = Sorted(Packets().responses), requests = Sorted(Packets().requests);

  TestLoop loop;
  TcpListener listener;
  TcpSocketWrapper client;
  std::unique_ptr<TcpSocket> server;
  auto* owner = SceneObject::Create("owner")->Add<Component>();
  LogCapture log;
  int64_t received = 0, broken = 0;
  for (int64_t sent = 0; sent < frames; ++sent) {
    // An impossible length ends the link, so the rounds after it need a new one.
    if (!client.Connected()) {
      auto connecting = owner->StartTask(client.SetupSocket("127.0.0.1", listener.port()));
      loop.RunUntil([&] { return connecting.ended(); }, 1e6);
      server = listener.Accept();
    }
    auto [requestType, createRequest] = requests[random() % requests.size()];
    ParseAlone(createRequest, Spoiled(createRequest, random));
    auto [type, create] = responses[random() % responses.size()];
    Body body = Spoiled(create, random);
    BinaryOutputStream frame;
    bool impossible = random() % 2000 == 0;
    broken += impossible;
    // The set bit 30 makes the length negative or at least 1,073,741,824. Otherwise 3 is added for
    // the last zero byte and the two bytes of type.
    frame.WriteInt(impossible ? static_cast<int32_t>(random()) | 1 << 30 : static_cast<int32_t>(body.size()) + 3);
    for (int i = 0; i < 6; ++i) frame.WriteByte(0);
    frame.WriteShort(type);
    frame.WriteBytes(body);
    server->Send(frame.getBuffer());
    if (sent % 50 == 0 || impossible) loop.Frame();
    int32_t number = 0;
    while (client.PopPacketTry(number)) ++received;
    log.lines.clear();
  }
  // Messages under way when a link ends are lost, so not all of them can be expected.
  EXPECT_GT(received, frames / 2);
  EXPECT_GT(broken, 0);
}

}  // namespace
