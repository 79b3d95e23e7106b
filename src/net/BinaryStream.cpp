#include "net/BinaryStream.h"

#include <unicode/unistr.h>

#include "net/PacketType.h"

namespace {

/// Bytes that are no UTF-8 become replacement characters.
std::string Decoded(std::string_view text) {
  if (std::ranges::all_of(text, [](char c) { return static_cast<signed char>(c) >= 0; })) return std::string(text);
  std::string result;
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())}).toUTF8String(result);
}

}  // namespace

std::string BinaryInputStream::ReadStdString(bool lengthUseTwoBytes) {
  size_t length = lengthUseTwoBytes ? Read<uint16_t>() : Read<uint8_t>();
  if (length > available()) return std::string(length, '\0');
  auto text = Decoded({reinterpret_cast<const char*>(data.data()) + index, length});
  index += length;
  return text;
}

void BinaryOutputStream::WriteStdString(std::string_view text, bool lengthUseTwoBytes) {
  text = text.substr(0, lengthUseTwoBytes ? 0xFFFF : 0xFF);
  Write(text.size(), lengthUseTwoBytes ? 2 : 1);
  bytes.insert(bytes.end(), text.begin(), text.end());
}

void BinaryOutputStream::WritePacketType(int32_t id) {
  if (static_cast<uint32_t>(id) <= 255) return WriteByte(id);
  WriteByte(PACKET_TYPE_2BYTE);
  WriteShort(id);
}
