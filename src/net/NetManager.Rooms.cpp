#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVP_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: notice to the room controller, or kept for it");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY(int32_t, const PacketPtr&) {
  NotBuilt("received: enemy counts to the room controller");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS(int32_t, const PacketPtr&) {
  NotBuilt("received: preparation status to the lobby window");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_START(int32_t, const PacketPtr&) {
  NotBuilt("received: matching start result to the matching client");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_RESULT(int32_t, const PacketPtr&) {
  NotBuilt("received: matching result to the matching client");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA(int32_t, const PacketPtr&) {
  NotBuilt("received: safe-circle data");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA(int32_t, const PacketPtr&) {
  NotBuilt("received: battle-royale objects");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP(int32_t, const PacketPtr&) {
  NotBuilt("received: a player gives up");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA(int32_t, const PacketPtr&) {
  NotBuilt("received: battle-royale player data");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG(int32_t, const PacketPtr&) {
  NotBuilt("received: battle-royale log line");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH(int32_t,
                                                                                               const PacketPtr&) {
  NotBuilt("received: object interaction finished");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN(int32_t, const PacketPtr&) {
  NotBuilt("received: map pins");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN(int32_t, const PacketPtr&) {
  NotBuilt("received: another player opened or closed a notice window");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT(int32_t, const PacketPtr&) {
  NotBuilt("received: treasure-box effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT(int32_t,
                                                                                             const PacketPtr&) {
  NotBuilt("received: another player's cast effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP(int32_t, const PacketPtr&) {
  NotBuilt("received: warp of players");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE(int32_t, const PacketPtr&) {
  NotBuilt("received: an item expired");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: arcana information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK(int32_t, const PacketPtr&) {
  NotBuilt("received: a character picked an arcana");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA(int32_t,
                                                                                             const PacketPtr&) {
  NotBuilt("received: clear condition");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: end-boss information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: tower wave");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ROOM_TIMER_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: room timer");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: area information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO(int32_t,
                                                                                                const PacketPtr&) {
  NotBuilt("received: shop line-up");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE(
    int32_t, const PacketPtr&) {
  NotBuilt("received: equipment and skill change notice");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA(int32_t,
                                                                                                const PacketPtr&) {
  NotBuilt("received: preparation status");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: arena player information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_ROUND_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: arena round");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT(int32_t, const PacketPtr&) {
  NotBuilt("received: arena result");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT_RANKING(int32_t, const PacketPtr&) {
  NotBuilt("received: arena result ranking");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT(int32_t, const PacketPtr&) {
  NotBuilt("received: a bot replaces an arena player");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO(int32_t, const PacketPtr&) {
  NotBuilt("received: score-attack player information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE(int32_t, const PacketPtr&) {
  NotBuilt("received: score-attack score notice");
}
