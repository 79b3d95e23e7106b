/*
 * Converts between the written form of message bodies and their bytes, so tests can compare
 * traffic as readable text.
 */
#include "net/Bodies.h"

std::vector<uint8_t> Bytes(std::string_view text) {
  std::vector<uint8_t> bytes;
  for (size_t i = 0; i < text.size();) {
    if (text[i] == ' ') {
      ++i;
    } else if (text[i] == '\'') {
      for (++i; text.at(i) != '\''; ++i) bytes.push_back(static_cast<uint8_t>(text[i]));
      ++i;
    } else {
      bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
      i += 2;
    }
  }
  return bytes;
}

std::string Hex(std::span<const uint8_t> bytes) {
  std::string text;
  for (uint8_t byte : bytes) text += fmt::format("{:02X} ", byte);
  return text;
}

std::string Record(int version, std::string_view body) {
  // The size includes the version byte: "01 02" as version 3 becomes "000000030301 02 ".
  return fmt::format("{:08X}{:02X}{} ", Bytes(body).size() + 1, version, body);
}
