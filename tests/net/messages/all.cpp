/*
 * Tests all registered messages at once instead of one by one. Each is filled with random values,
 * written, read and compared as text, which works because the same Fields method serves filling
 * and writing. A second test searches the headers for message types and makes sure that a list in
 * the matching source file names them.
 */
#include <regex>
#include <sstream>

#include "engine/File.h"
#include "net/Bodies.h"
#include "net/messages/Party.h"
#include "net/messages/Progress.h"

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
  // The fixed seed makes a failure come back with the same values on the next run.
  std::mt19937 random(7);
  for (auto [id, create] : messages) {
    SCOPED_TRACE(id);
    for (int round = 0; round < 20; ++round) {
      std::unique_ptr<ResponsePacket> packet(create());
      Wire madeUp(random);
      packet->Fields(madeUp);
      // These derive fields from what they read, or leave out what makes no sense.
      constexpr int32_t own[] = {PARTY_INFO, PACKET_TYPE_QUEST_ACCEPT_LIST, PACKET_TYPE_QUEST_WORLD_ITEM_SEND};
      // One trip first brings such a message into the form that reading leaves; from then on
      // another trip must change nothing.
      if (std::ranges::count(own, id)) packet = Sent(*packet, create);
      std::string text = packet->ToText(), lines = InLines(text);
      ASSERT_EQ(Sent(*packet, create)->ToText(), text);
      // InLines may rearrange the text but must keep all quotes, so an equal count shows that no
      // name or string was dropped.
      ASSERT_EQ(std::ranges::count(lines, '"'), std::ranges::count(text, '"')) << "not all of it is printed: " << text;
    }
  }
}

}  // namespace

TEST(net_messages, AreTheSameAfterWriteAndRead) {
  LogCapture log;
  // Requests take the same way as answers, so they have to be readable too, even if the game
  // itself only writes them.
  ExpectNothingIsLost(Packets().requests);
  ExpectNothingIsLost(Packets().responses);
}

TEST(net_messages, AllAreRegistered) {
  // Group 2 matches only when the base has a template argument with a capital letter. Other
  // messages are recognised by a packetId line in their body.
  const std::regex head(R"(struct (\w+)( : \w+<[A-Z]\w+>)?.*)"),
      number(R"(  static constexpr auto packetId = [A-Z].*)");
  std::set<std::string> missing;
  // The path is relative, so the test has to run from the project's root directory.
  for (auto& file : std::filesystem::directory_iterator("src/net/messages")) {
    if (file.path().extension() != ".h") continue;
    std::string lists = ReadText(std::filesystem::path(file).replace_extension(".cpp"));
    std::istringstream lines(ReadText(file));
    std::smatch found;
    std::string name;
    for (std::string line; std::getline(lines, line);) {
      bool isHead = std::regex_match(line, found, head);
      // The name outlives its line: a packetId line found later belongs to the last struct head
      // before it.
      if (isHead) name = found[1];
      if (!(isHead && found[2].matched) && !std::regex_match(line, number)) continue;
      // The word boundary and the closing comma or bracket keep a name from being found inside a
      // longer one.
      if (!std::regex_search(lists, std::regex("\\b" + name + "[,>]"))) missing.insert(name);
    }
  }
  // These write numbers that others read.
  EXPECT_EQ(missing,
            (std::set<std::string>{"OfficialPvPGetCallForJobListRequest", "OfficialPvPTeamApplicationRequestPacket"}));
}
