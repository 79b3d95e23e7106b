#pragma once
#include "net/PacketType.h"

void RegisterSessionMessages(PacketRegistry& registry);

/// Whatever no class is registered for.
struct UnknownResponsePacket {
  int32_t packetType = 0;
  void Fields(Wire&) {}
};

struct Dummy0x100Response {
  static constexpr auto packetId = PACKET_TYPE_0x100;
  void Fields(Wire&) {}
};

struct ErrorResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ERROR;
  PacketType requestPacketType{};
  int32_t errorCode = 0;
  int32_t uid = 0;
  std::string serverSourceFile;
  int32_t serverSourceFileLine = 0;
  void Fields(Wire& w);
};
