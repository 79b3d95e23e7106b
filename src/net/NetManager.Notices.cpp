#include "net/NetManager.h"
#include "app/GameSystem.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ERROR(int32_t, const PacketPtr&) {}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_DISCONNECT_EVENT(int32_t, const PacketPtr& packet) {
  forceLogoutType = MessageIn<ForceDisconnectEventPacket>(packet)->forceLogoutType;
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHAT(int32_t, const PacketPtr&) {
  NotBuilt("received: adds a chat line unless logging in or the sender is blocked");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SYSMSG(int32_t, const PacketPtr&) {
  NotBuilt("received: adds a system chat line");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_ASK_KBN(int32_t, const PacketPtr&) {
  NotBuilt("received: answer to the player's friend request");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: achievement cleared: badges, banner, automatic reward claim");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_GAIN(int32_t, const PacketPtr&) {
  NotBuilt("received: achievement reward received");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INSPECTION_NOTIFY(int32_t, const PacketPtr&) {}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_PROMPT_KBN(int32_t, const PacketPtr&) {
  NotBuilt("received: queues an incoming friend request");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PARTY_INVITE_PROMPT_KBN(int32_t, const PacketPtr&) {
  NotBuilt("received: queues an incoming party invitation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_GUILD_INVITE_PROMPT(int32_t, const PacketPtr&) {
  NotBuilt("received: queues an incoming guild invitation");
}

void NetManager::ExcuteSystemPacketEvent_PARTY_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: party information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAINTENANCE_INFO(int32_t, const PacketPtr& packet) {
  if (GameSystem::inst) GameSystem::inst->maintenanceScheduleManager.OnUpdate(*MessageIn<MaintenanceInfoEvent>(packet));
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVENTORY_COUNT_EVENT(int32_t, const PacketPtr&) {
  NotBuilt("received: inventory counts");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_GET(int32_t, const PacketPtr&) {
  NotBuilt("received: minimap fill, whole");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_DIFF(int32_t, const PacketPtr&) {
  NotBuilt("received: minimap fill, difference");
}
