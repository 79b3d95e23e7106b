#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND(int32_t, const PacketPtr&) {
  NotBuilt("received: splits all_args at spaces and runs the text command command");
}

void NetManager::ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN(int32_t, const PacketPtr&) {
  NotBuilt("received: runs the packet's binary commands on their target character");
}
