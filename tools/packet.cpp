// Prints a message of the game server's protocol, with the names of its fields.
#include "net/Packets.h"

namespace {

constexpr const char* usage =
    "packet request|response NUMBER BYTES\n\n"
    "NUMBER is the message's, BYTES its body in hexadecimal; blanks don't matter.\n"
    "    packet response 129 0000000000000005 00000007 00000000 00 00000001\n";

std::vector<uint8_t> Bytes(std::string hex) {
  std::erase_if(hex, isspace);
  if (hex.size() % 2) throw std::invalid_argument("there is half a byte");
  std::vector<uint8_t> bytes;
  for (size_t i = 0; i < hex.size(); i += 2) {
    size_t read = 0;
    bytes.push_back(static_cast<uint8_t>(std::stoi(hex.substr(i, 2), &read, 16)));
    if (read != 2) throw std::invalid_argument("these are no bytes: " + hex.substr(i, 2));
  }
  return bytes;
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + count);
  if (words.size() < 2 || (words[0] != "request" && words[0] != "response")) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  try {
    auto& messages = words[0] == "request" ? Packets().requests : Packets().responses;
    auto found = messages.find(std::stoi(words[1]));
    if (found == messages.end()) throw std::invalid_argument("no such " + words[0] + ": " + words[1]);
    std::string hex;
    for (size_t i = 2; i < words.size(); ++i) hex += words[i];
    auto body = Bytes(hex);
    BinaryInputStream in(body);
    std::unique_ptr<ResponsePacket> message(found->second());
    message->ReadResponse(in);
    fmt::print("{}", InLines(message->ToText()));
    if (in.available()) fmt::print("{} more bytes that it doesn't read\n", in.available());
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
