/*
 * Handlers for pushes about rooms: PvP and dungeon notices, matching, the battle royale, the arena
 * and the score attack. Each has its own packet class and hands NotBuilt a text, leaving the
 * packet unread and the session's state as it was. They are reached through
 * systemPacketMetaDictionary() and run on the frame's time for handlers, so a packet that comes
 * too late in a frame waits for the next. Code that listens to packetRecieveEvent gets the same
 * packets afterwards, whatever the handler did.
 */
#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVP_NOTIFY(const PvpNotifyResponsePacket&) {
  NotBuilt("received: notice to the room controller, or kept for it");
}

// The numbers for the start, move and defeat counts of a dungeon all lead here. The handler gets
// the message without its number, so only the content of DungeonEnemyRest could tell them apart.
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY(const DungeonEnemyRest&) {
  NotBuilt("received: enemy counts to the room controller");
}

// The name after the prefix has to match the packet number's name letter for letter, because the
// PUSH macro joins the two to form both the declaration and the table entry. The same holds for
// the other handlers registered through Pushes.inc.
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS(
    const MatchingSetPreparationStatusResponsePacket&) {
  NotBuilt("received: preparation status to the lobby window");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_START(const MatchingStartResponsePacket&) {
  NotBuilt("received: matching start result to the matching client");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_RESULT(const MatchingResultResponsePacket&) {
  NotBuilt("received: matching result to the matching client");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA(
    const PvPvEBattleRoyalCircleDataResponsePacket&) {
  NotBuilt("received: safe-circle data");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA(
    const PvPvEBattleRoyalObjectDataResponsePacket&) {
  NotBuilt("received: battle-royale objects");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP(
    const PvPvEBattleRoyalGiveUpResponsePacket&) {
  NotBuilt("received: a player gives up");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA(
    const PvPvEBattleRoyalPlayerDataResponsePacket&) {
  NotBuilt("received: battle-royale player data");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG(
    const PvPvEBattleRoyalDungeonLogEventPacket&) {
  NotBuilt("received: battle-royale log line");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH(
    const PvPvEBattleRoyalObjectInteractFinishResponsePacket&) {
  NotBuilt("received: object interaction finished");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN(
    const PvPvEBattleRoyalMapPinResponsePacket&) {
  NotBuilt("received: map pins");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN(
    const PvPvEBattleRoyalNoticeUIOpenResponsePacket&) {
  NotBuilt("received: another player opened or closed a notice window");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT(
    const PvPvEBattleRoyalTreasureBoxEffectEventPacket&) {
  NotBuilt("received: treasure-box effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT(
    const PvPvEBattleRoyalNoticePlayerEffectResponsePacket&) {
  NotBuilt("received: another player's cast effect");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP(const PvPvEBattleRoyalWarpEventPacket&) {
  NotBuilt("received: warp of players");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE(
    const PvPvEBattleRoyalItemExpireEventPacket&) {
  NotBuilt("received: an item expired");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO(
    const PvPvEBattleRoyalArcanaGetInfoResponsePacket&) {
  NotBuilt("received: arcana information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK(
    const PvPvEBattleRoyalArcanaPickResponsePacket&) {
  NotBuilt("received: a character picked an arcana");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA(
    const PvPvEBattleRoyalClearConditionDataResponsePacket&) {
  NotBuilt("received: clear condition");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO(
    const PvPvEBattleRoyalEndBossInfoEventPacket&) {
  NotBuilt("received: end-boss information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO(
    const PvPvEBattleRoyalWaveInfoResponsePacket&) {
  NotBuilt("received: tower wave");
}

// The parameter's class has to be the one the packet is decoded as: Handle() takes it from this
// signature and doesn't call the handler when the packet is something else.
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ROOM_TIMER_INFO(const RoomTimerInfoResponsePacket&) {
  NotBuilt("received: room timer");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO(
    const PvPvEBattleRoyalAreaInfoEventPacket&) {
  NotBuilt("received: area information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO(
    const PvPvEBattleRoyalShopObjectLineupInfoResponsePacket&) {
  NotBuilt("received: shop line-up");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE(
    const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket&) {
  NotBuilt("received: equipment and skill change notice");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA(
    const PvPvEBattleRoyalPreparationStatusDataResponsePacket&) {
  NotBuilt("received: preparation status");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_INFO(const ArenaPlayerInfoResponsePacket&) {
  NotBuilt("received: arena player information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_ROUND_INFO(const ArenaRoundInfoResponsePacket&) {
  NotBuilt("received: arena round");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT(const ArenaResultEventPacket&) {
  NotBuilt("received: arena result");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT_RANKING(const ArenaResultRankingEventPacket&) {
  NotBuilt("received: arena result ranking");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT(const ArenaPlayerReplaceBotEventPacket&) {
  NotBuilt("received: a bot replaces an arena player");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO(
    const ScoreAttackArenaGetInfoResponsePacket&) {
  NotBuilt("received: score-attack player information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE(
    const ScoreAttackArenaScoreNoticeEventPacket&) {
  NotBuilt("received: score-attack score notice");
}
