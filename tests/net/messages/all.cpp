#include "net/Bodies.h"

namespace {

using Messages = std::unordered_map<int32_t, PacketRegistry::Create>;

/// The same message, once written and read.
std::unique_ptr<ResponsePacket> Sent(ResponsePacket& packet, PacketRegistry::Create create) {
  BinaryOutputStream out;
  Wire wire(out);
  packet.Fields(wire);
  BinaryInputStream in(out.getBuffer());
  std::unique_ptr<ResponsePacket> received(create());
  received->ReadResponse(in);
  EXPECT_TRUE(in.EndOfStream()) << "bytes are left";
  return received;
}

void ExpectNothingIsLost(const Messages& messages) {
  frameClock = {};  // some times are told from now on
  std::mt19937 random(7);
  for (auto [id, create] : messages) {
    SCOPED_TRACE(id);
    for (int round = 0; round < 20; ++round) {
      std::unique_ptr<ResponsePacket> packet(create());
      Wire madeUp(random);
      packet->Fields(madeUp);
      // These also derive fields from what they read.
      if (id == PARTY_INFO || id == PACKET_TYPE_QUEST_ACCEPT_LIST) packet = Sent(*packet, create);
      ASSERT_EQ(Sent(*packet, create)->ToText(), packet->ToText());
    }
  }
}

}  // namespace

TEST(net_messages, AreTheSameAfterWriteAndRead) {
  LogCapture log;
  ExpectNothingIsLost(Packets().requests);
  ExpectNothingIsLost(Packets().responses);
}

TEST(net_messages, AllAreThere) {
  std::set<std::string> classes;
  for (auto [id, create] : Packets().responses) {
    std::unique_ptr<ResponsePacket> packet(create());
    const ResponsePacket& message = *packet;
    classes.insert(typeid(message).name());
  }
  EXPECT_EQ(Packets().responses.size(), 464);
  EXPECT_EQ(classes.size(), 461);
  EXPECT_EQ(Packets().requests.size(), 420) << "and two more classes write numbers that others read";
}
