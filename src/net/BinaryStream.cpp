#include "net/BinaryStream.h"

#include "engine/Utf8.h"
#include "net/PacketType.h"

std::string BinaryInputStream::ReadStdString(bool lengthUseTwoBytes) {
  size_t length = lengthUseTwoBytes ? Read<uint16_t>() : Read<uint8_t>();
  if (length > available()) return std::string(length, '\0');
  auto text = ValidUtf8({reinterpret_cast<const char*>(data.data()) + index, length});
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
