#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDOUT(int32_t, const PacketPtr&) {
  NotBuilt("received: removes the character of the seat");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBINFO(int32_t, const PacketPtr&) {
  NotBuilt("received: creates a monster");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO(int32_t, const PacketPtr&) {
  NotBuilt("received: creates or updates another player");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DETAIL(int32_t, const PacketPtr&) {
  NotBuilt("received: moves a character: position and full rotation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_POS_SHORT(int32_t, const PacketPtr&) {
  NotBuilt("received: moves a character: position only");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DIR_Y(int32_t, const PacketPtr&) {
  NotBuilt("received: turns a character: yaw only");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_LIGHT(int32_t, const PacketPtr&) {
  NotBuilt("received: moves a character: position, pitch and yaw");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_WARP(int32_t, const PacketPtr&) {
  NotBuilt("received: places a character at once, with warp effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDCHANGE(int32_t, const PacketPtr&) {
  NotBuilt("received: order to change field");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTALTOUCH(int32_t, const PacketPtr&) {
  NotBuilt("received: resumes play after a portal touch");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTAL_SPAWN(int32_t, const PacketPtr&) {
  NotBuilt("received: adds the player's tower portal");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION(int32_t, const PacketPtr&) {
  NotBuilt("received: makes a character known");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOB_POP(int32_t, const PacketPtr&) {
  NotBuilt("received: a monster comes into view");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_ENEMY_REMOVE(int32_t, const PacketPtr&) {
  NotBuilt("received: removes a monster");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_RADAR_SHORT(int32_t, const PacketPtr&) {
  NotBuilt("received: raises onRadarUpdate");
}
