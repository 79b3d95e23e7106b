#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_HITSKILL(int32_t, const PacketPtr&) {
  NotBuilt("received: applies a hit: HP, damage numbers, death");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ADJUSTMOVE(int32_t, const PacketPtr&) {
  NotBuilt("received: skill movement adjustment of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CASTSPELL(int32_t, const PacketPtr&) {
  NotBuilt("received: cast start of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL(int32_t, const PacketPtr&) {
  NotBuilt("received: skill invocation of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL_WITH_DIRECTION(int32_t, const PacketPtr&) {
  NotBuilt("received: skill invocation with camera direction");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRAP_KBN(int32_t, const PacketPtr&) {
  NotBuilt("received: builds trap hit volumes");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRAVATAR(int32_t, const PacketPtr&) {
  NotBuilt("received: look of another character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT(int32_t, const PacketPtr&) {
  NotBuilt("received: local player's status and HP");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT_MONEY(int32_t, const PacketPtr&) {
  NotBuilt("received: local player's money by money type");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBDROP_ITEM(int32_t, const PacketPtr&) {
  NotBuilt("received: item gain display");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_LONGTIMESKILLINFO(int32_t, const PacketPtr&) {
  NotBuilt("received: long-lasting skill state of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRCOND(int32_t, const PacketPtr&) {
  NotBuilt("received: condition of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EMOTION_KBN(int32_t, const PacketPtr&) {
  NotBuilt("received: emotion start, end or cancel of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EQUIP_RELOAD(int32_t, const PacketPtr&) {
  NotBuilt("received: rebuilds a character's look from its equipment");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: team of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SKILL_SHORTCUT_ALL_LIST(int32_t, const PacketPtr&) {
  NotBuilt("received: preloads effects of other players' skill items");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRANSFORM_SKILL_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: summoner transformation of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: end of a summoner transformation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_EVENT(int32_t, const PacketPtr&) {
  NotBuilt("received: adds dropped items to the field");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_PICK(int32_t, const PacketPtr&) {
  NotBuilt("received: result of picking up a drop");
}
