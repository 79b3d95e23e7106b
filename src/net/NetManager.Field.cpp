/*
 * Handlers for pushes about the characters, monsters and portals of a field. NetManager::Execute()
 * reaches them through systemPacketMetaDictionary(), one packet at a time, and raises
 * packetRecieveEvent for the same packet afterwards. Each hands NotBuilt a text and leaves its
 * packet unread, so no state passes between them. Movement comes under several numbers, each with
 * its own packet type, by how much of position and rotation is told.
 */
#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDOUT(const MobfieldOutResponse&) {
  NotBuilt("received: removes the character of the seat");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBINFO(const MobInfoResponsePacket&) {
  NotBuilt("received: creates a monster");
}

// Two numbers end here: the dictionary also sends PACKET_TYPE_CHRINFO_LIGHT to this handler. Both
// must therefore arrive as a ChrInfoResponsePacket, since Handle() skips a packet of another type.
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO(const ChrInfoResponsePacket&) {
  NotBuilt("received: creates or updates another player");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DETAIL(const MoveDetailResponsePacket&) {
  NotBuilt("received: moves a character: position and full rotation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_POS_SHORT(const MovePosShortResponsePacket&) {
  NotBuilt("received: moves a character: position only");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DIR_Y(const MoveDirResponsePacket&) {
  NotBuilt("received: turns a character: yaw only");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_LIGHT(const MoveLightResponsePacket&) {
  NotBuilt("received: moves a character: position, pitch and yaw");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_WARP(const ForceWarpResponsePacket&) {
  NotBuilt("received: places a character at once, with warp effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTALTOUCH(const PortalTouchResposePacket&) {
  NotBuilt("received: resumes play after a portal touch");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTAL_SPAWN(const PortalSpawnResponsePacket&) {
  NotBuilt("received: adds the player's tower portal");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION(const ForceShowSessionResponse&) {
  NotBuilt("received: makes a character known");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOB_POP(const MobPopEventPacket&) {
  NotBuilt("received: a monster comes into view");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_ENEMY_REMOVE(const ForceEnemyRemoveResponse&) {
  NotBuilt("received: removes a monster");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_RADAR_SHORT(const MapRadarResponsePacket&) {
  NotBuilt("received: raises onRadarUpdate");
}
