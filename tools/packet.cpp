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

/// A message's text on one line, taken apart: a line for each field, what belongs to it further in.
class Lines {
 public:
  explicit Lines(std::string text) : text(std::move(text)) { Record(0); }

 private:
  void Record(int depth) {
    for (++at; text[at] != '}'; at += text[at] == ' ') {
      size_t equals = text.find('=', at);
      fmt::print("{:{}}{}", "", depth * 2, text.substr(at, equals - at));
      at = equals + 1;
      Value(depth);
    }
    ++at;
  }
  void Value(int depth) {
    if (text[at] == '{') {
      fmt::print("\n");
      Record(depth + 1);
    } else if (text.compare(at, 2, "[{") == 0) {
      fmt::print("\n");
      for (int number = 1; text[at] != ']'; ++number) {
        fmt::print("{:{}}{}\n", "", depth * 2 + 2, number);
        ++at;
        Record(depth + 2);
      }
      ++at;
    } else {
      size_t end = PlainEnd();
      fmt::print(" = {}\n", text.substr(at, end - at));
      at = end;
    }
  }
  /// The end of a number, a text or a list of such.
  size_t PlainEnd() const {
    bool quoted = false;
    int lists = 0;
    for (size_t i = at;; ++i) {
      char c = text[i];
      if (c == '\\') {
        ++i;
      } else if (c == '"') {
        quoted = !quoted;
      } else if (!quoted) {
        lists += (c == '[') - (c == ']');
        if (!lists && (c == ' ' || c == '}')) return i;
      }
    }
  }
  std::string text;
  size_t at = 0;
};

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
    Lines(message->ToText());
    if (in.available()) fmt::print("{} more bytes that it doesn't read\n", in.available());
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
