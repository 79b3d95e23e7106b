#include "net/NetManager.h"
#include "net/messages/Arena.h"
#include "net/messages/Avatar.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Chat.h"
#include "net/messages/Combat.h"
#include "net/messages/Equipment.h"
#include "net/messages/Event.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Friend.h"
#include "net/messages/Guild.h"
#include "net/messages/ItemHandling.h"
#include "net/messages/Matching.h"
#include "net/messages/Party.h"
#include "net/messages/Progress.h"
#include "net/messages/PvpRoom.h"

namespace {

template <class T>
T ClassOf(void (NetManager::*)(const T&));

/// Gives the handler its message, if it is one.
template <auto handler>
void Handle(NetManager& manager, const PacketPtr& packet) {
  if (auto message = MessageIn<decltype(ClassOf(handler))>(packet)) (manager.*handler)(*message);
}

}  // namespace

const std::unordered_map<int32_t, NetManager::SystemPacketMeta>& NetManager::systemPacketMetaDictionary() {
  static const std::unordered_map<int32_t, SystemPacketMeta> handlers = {
      {PACKET_TYPE_ERROR, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ERROR>}},
      {PACKET_TYPE_COMMAND, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND>}},
      {PACKET_TYPE_DEBUGCOMMAND, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND>}},
      {PACKET_TYPE_COMMAND_BIN, {true, Handle<&NetManager::ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN>}},
      {PACKET_TYPE_PING, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PING>}},
      {PACKET_TYPE_FORCE_DISCONNECT_EVENT,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_DISCONNECT_EVENT>}},
      {PACKET_TYPE_CHAT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHAT>}},
      {PACKET_TYPE_SYSMSG, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SYSMSG>}},
      {PACKET_TYPE_MOBFIELDOUT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDOUT>}},
      {PACKET_TYPE_HITSKILL, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_HITSKILL>}},
      {PACKET_TYPE_MOBINFO, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBINFO>}},
      {PACKET_TYPE_CHRINFO_LIGHT, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO>}},
      {PACKET_TYPE_MOVE_DETAIL, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DETAIL>}},
      {PACKET_TYPE_MOVE_POS_SHORT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_POS_SHORT>}},
      {PACKET_TYPE_MOVE_DIR_Y, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DIR_Y>}},
      {PACKET_TYPE_MOVE_LIGHT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_LIGHT>}},
      {PACKET_TYPE_FORCE_WARP, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_WARP>}},
      {PACKET_TYPE_ADJUSTMOVE, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ADJUSTMOVE>}},
      {PACKET_TYPE_CASTSPELL, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CASTSPELL>}},
      {PACKET_TYPE_INVOKESKILL, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL>}},
      {PACKET_TYPE_INVOKESKILL_WITH_DIRECTION,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL_WITH_DIRECTION>}},
      {PACKET_TYPE_TRAP_KBN, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRAP_KBN>}},
      {PACKET_TYPE_CHRAVATAR, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRAVATAR>}},
      {PACKET_TYPE_CHRSTAT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT>}},
      {PACKET_TYPE_CHRSTAT_MONEY, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT_MONEY>}},
      {PACKET_TYPE_MOBFIELDCHANGE, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDCHANGE>}},
      {PACKET_TYPE_PORTALTOUCH, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTALTOUCH>}},
      {PACKET_TYPE_PORTAL_SPAWN, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTAL_SPAWN>}},
      {PACKET_TYPE_MOBDROP_ITEM, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBDROP_ITEM>}},
      {PACKET_TYPE_LONGTIMESKILLINFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_LONGTIMESKILLINFO>}},
      {PACKET_TYPE_CHRCOND, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRCOND>}},
      {PACKET_TYPE_FRIEND_ASK_KBN, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_ASK_KBN>}},
      {PACKET_TYPE_EMOTION_KBN, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EMOTION_KBN>}},
      {PACKET_TYPE_PVP_NOTIFY, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVP_NOTIFY>}},
      {PACKET_TYPE_ACHIEVE_NOTIFY, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_NOTIFY>}},
      {PACKET_TYPE_ACHIEVE_GAIN, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_GAIN>}},
      {PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION>}},
      {PACKET_TYPE_MOB_POP, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOB_POP>}},
      {PACKET_TYPE_FORCE_ENEMY_REMOVE,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_ENEMY_REMOVE>}},
      {PACKET_TYPE_INSPECTION_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INSPECTION_NOTIFY>}},
      {PACKET_TYPE_EQUIP_RELOAD, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EQUIP_RELOAD>}},
      {PACKET_TYPE_DUNGEON_START_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
      {PACKET_TYPE_DUNGEON_MOVE_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
      {PACKET_TYPE_DUNGEON_DEFEAT_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
      {PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY>}},
      {PACKET_TYPE_SKILL_SHORTCUT_ALL_LIST,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SKILL_SHORTCUT_ALL_LIST>}},
      {PACKET_TYPE_TRANSFORM_SKILL_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRANSFORM_SKILL_NOTIFY>}},
      {PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY>}},
      {PACKET_TYPE_FRIEND_PROMPT_KBN,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_PROMPT_KBN>}},
      {PACKET_TYPE_PARTY_INVITE_PROMPT_KBN,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PARTY_INVITE_PROMPT_KBN>}},
      {PACKET_TYPE_GUILD_INVITE_PROMPT,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_GUILD_INVITE_PROMPT>}},
      {PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS>}},
      {PACKET_TYPE_MATCHING_START, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_START>}},
      {PACKET_TYPE_MATCHING_RESULT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_RESULT>}},
      {PACKET_TYPE_DROP_EVENT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_EVENT>}},
      {PACKET_TYPE_DROP_PICK, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_PICK>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG>}},
      {PACKET_TYPE_RADAR_SHORT, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_RADAR_SHORT>}},
      {PARTY_INFO, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PARTY_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE,
       {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO>}},
      {PACKET_TYPE_ROOM_TIMER_INFO, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ROOM_TIMER_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE,
       {false,
        Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE>}},
      {PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA>}},
      {PACKET_TYPE_MAINTENANCE_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAINTENANCE_INFO>}},
      {PACKET_TYPE_INVENTORY_COUNT_EVENT,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVENTORY_COUNT_EVENT>}},
      {PACKET_TYPE_MAP_FILL_GET, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_GET>}},
      {PACKET_TYPE_MAP_FILL_DIFF, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_DIFF>}},
      {PACKET_TYPE_ARENA_PLAYER_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_INFO>}},
      {PACKET_TYPE_ARENA_ROUND_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_ROUND_INFO>}},
      {PACKET_TYPE_ARENA_RESULT, {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT>}},
      {PACKET_TYPE_ARENA_RESULT_RANKING,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT_RANKING>}},
      {PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT>}},
      {PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO>}},
      {PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE>}},
  };
  return handlers;
}
