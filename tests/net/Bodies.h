#pragma once
#include "net/Packets.h"

// Message bodies as tests write them: hexadecimal bytes and 'texts', with blanks wherever they help.
//     "00000007 0003'Ann' 01"

std::vector<uint8_t> Bytes(std::string_view text);
std::string Hex(std::span<const uint8_t> bytes);
/// A versioned record with this body, as part of such a text.
std::string Record(int version, std::string_view body);

template <class T>
T Read(std::string_view body) {
  auto bytes = Bytes(body);
  BinaryInputStream in(bytes);
  Wire wire(in);
  T message;
  message.Fields(wire);
  return message;
}

/// Reads one versioned record.
template <class T>
T ReadRecord(int version, std::string_view body) {
  auto bytes = Bytes(Record(version, body));
  BinaryInputStream in(bytes);
  Wire wire(in);
  T record;
  wire.record(record);
  return record;
}

template <class T>
std::string Written(T message) {
  BinaryOutputStream out;
  Wire wire(out);
  message.Fields(wire);
  return Hex(out.getBuffer());
}

/// Reads a complete body, and checks that the message writes the same bytes again.
template <class T>
T ReadBack(std::string_view body) {
  T message = Read<T>(body);
  EXPECT_EQ(Written(message), Hex(Bytes(body)));
  return message;
}
