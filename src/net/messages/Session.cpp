#include "net/messages/Session.h"

#include "net/Packets.h"

void RegisterSessionMessages(PacketRegistry& registry) {
  registry.Responses<Dummy0x100Response, ErrorResponsePacket>();
}

void ErrorResponsePacket::Fields(Wire& w) {
  w.uint8(requestPacketType);
  w.int32(errorCode);
  w.int32(uid);
  w.string2(serverSourceFile);
  w.int32(serverSourceFileLine);
  if (w.more()) w.uint16(requestPacketType);
}
