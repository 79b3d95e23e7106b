/*
 * Turns message numbers into message objects for the link. The registry is filled on first use,
 * when each group of messages adds its own entries, and is only read after that. A received
 * message takes two steps: an object with default fields is made by number, then the body is read
 * into it. A number without a class still gives an object, so callers need no null check.
 */
#include "net/Packets.h"

#include "net/messages/Account.h"
#include "net/messages/Arena.h"
#include "net/messages/Avatar.h"
#include "net/messages/BattlePass.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Chat.h"
#include "net/messages/Combat.h"
#include "net/messages/Equipment.h"
#include "net/messages/Event.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Friend.h"
#include "net/messages/Guild.h"
#include "net/messages/GuildBoard.h"
#include "net/messages/Improvement.h"
#include "net/messages/Inventory.h"
#include "net/messages/ItemHandling.h"
#include "net/messages/Mail.h"
#include "net/messages/Market.h"
#include "net/messages/Matching.h"
#include "net/messages/OfficialPvp.h"
#include "net/messages/Party.h"
#include "net/messages/Pet.h"
#include "net/messages/Profile.h"
#include "net/messages/Progress.h"
#include "net/messages/PvpRoom.h"
#include "net/messages/Session.h"
#include "net/messages/Siege.h"
#include "net/messages/Skill.h"
#include "net/messages/Technical.h"

const PacketRegistry& Packets() {
  // The lambda runs once, on the first call, so no caller can see a half-filled registry. A
  // Register function must not call Packets() itself, because entering this initialization again
  // while it runs is undefined behaviour.
  static const PacketRegistry all = [] {
    PacketRegistry registry;
    RegisterAccountMessages(registry);
    RegisterArenaMessages(registry);
    RegisterAvatarMessages(registry);
    RegisterBattlePassMessages(registry);
    RegisterBattleRoyalItemsMessages(registry);
    RegisterBattleRoyalMatchMessages(registry);
    RegisterBattleRoyalResultsMessages(registry);
    RegisterBinaryCommandMessages(registry);
    RegisterCharacterStatusMessages(registry);
    RegisterChatMessages(registry);
    RegisterCombatMessages(registry);
    RegisterEquipmentMessages(registry);
    RegisterEventMessages(registry);
    RegisterFieldPresenceMessages(registry);
    RegisterFriendMessages(registry);
    RegisterGuildBoardMessages(registry);
    RegisterGuildMessages(registry);
    RegisterImprovementMessages(registry);
    RegisterInventoryMessages(registry);
    RegisterItemHandlingMessages(registry);
    RegisterMailMessages(registry);
    RegisterMarketMessages(registry);
    RegisterMatchingMessages(registry);
    RegisterOfficialPvpMessages(registry);
    RegisterPartyMessages(registry);
    RegisterPetMessages(registry);
    RegisterProfileMessages(registry);
    RegisterProgressMessages(registry);
    RegisterPvpRoomMessages(registry);
    RegisterSessionMessages(registry);
    RegisterSiegeMessages(registry);
    RegisterSkillMessages(registry);
    RegisterTechnicalMessages(registry);
    return registry;
  }();
  return all;
}

void PacketRegistry::Insert(std::unordered_map<int32_t, Create>& messages, int32_t packetId, Create create) {
  // emplace leaves an existing entry alone, so of two classes with the same number the one
  // registered first stays in use and the second is only logged.
  if (!messages.emplace(packetId, create).second) LogError("message {} has two classes", packetId);
}

PacketPtr ResponsePacket::CreatePacket(int32_t packetType) {
  auto found = Packets().responses.find(packetType);
  // The creator returns a bare new object, and the shared pointer takes ownership of it here.
  if (found != Packets().responses.end()) return PacketPtr(found->second());
  // Remembers the numbers already reported, so a message that keeps arriving is logged once per
  // run and not each time.
  static std::set<int32_t> missed;
  if (missed.insert(packetType).second) LogError("no class is registered for message {}", packetType);
  return std::make_shared<Response<UnknownResponsePacket>>(UnknownResponsePacket{packetType});
}

// An exception from reading the body passes through to the caller, and the half-read packet is
// freed on the way.
PacketPtr ResponsePacket::CreatePacket(int32_t packetType, std::span<const uint8_t> body) {
  auto packet = CreatePacket(packetType);
  BinaryInputStream response(body);
  packet->ReadResponse(response);
  return packet;
}
