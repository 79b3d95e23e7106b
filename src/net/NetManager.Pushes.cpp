/*
 * Builds the table that leads from a packet's number to its handler. Handlers take their own
 * message classes, while the table needs one plain function type; Handle() bridges the two by
 * taking the class from the handler's signature and converting the packet before the call.
 * NetManager::Execute() looks up the number here and calls the action found. The message headers
 * are needed because NetManager.h only forward-declares the classes, and the conversion needs them
 * complete.
 */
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

// Never defined: it is used inside decltype only, where the compiler finds T from the handler's
// parameter.
template <class T>
T ClassOf(void (NetManager::*)(const T&));

/// Gives the handler its message, if it is one.
template <auto handler>
void Handle(NetManager& manager, const PacketPtr& packet) {
  // A packet that isn't of the handler's class is passed over silently. As the handler is a
  // template argument, each instance is an ordinary function whose address fits
  // SystemPacketMeta::action.
  if (auto message = MessageIn<decltype(ClassOf(handler))>(packet)) (manager.*handler)(*message);
}

}  // namespace

const std::unordered_map<int32_t, NetManager::SystemPacketMeta>& NetManager::systemPacketMetaDictionary() {
  // Made once, at the first call. Pushes.inc also declares the handlers in NetManager.h, so a line
  // there both declares and registers one, under a name that must be the prefix plus the number's
  // name. The entries written out below are numbers whose handler has another name; the three
  // enemy counts share one. A number may stand here only once, as a map drops a second entry
  // without an error.
  static const std::unordered_map<int32_t, SystemPacketMeta> handlers = {
#define PUSH(number, Message, isBlocked) {number, {isBlocked, Handle<&NetManager::ExcuteSystemPacketEvent_##number>}},
#include "net/Pushes.inc"
#undef PUSH
      {PACKET_TYPE_DEBUGCOMMAND, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND>}},
      {PACKET_TYPE_COMMAND_BIN, {true, Handle<&NetManager::ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN>}},
      {PACKET_TYPE_CHRINFO_LIGHT, {true, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO>}},
      {PACKET_TYPE_DUNGEON_START_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
      {PACKET_TYPE_DUNGEON_MOVE_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
      {PACKET_TYPE_DUNGEON_DEFEAT_ENEMY_COUNT_NOTIFY,
       {false, Handle<&NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY>}},
  };
  // Execute() compares an iterator from one call with the end from another, which works only
  // because each call gives the same map.
  return handlers;
}
