/*
 * Handlers for the server's text and binary commands; each hands NotBuilt a text and leaves its
 * packet unread.
 */
#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND(const CommandPacket&) {
  NotBuilt("received: splits all_args at spaces and runs the text command command");
}

void NetManager::ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN(const CommandBinaryPacket&) {
  NotBuilt("received: runs the packet's binary commands on their target character");
}
