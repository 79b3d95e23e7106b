/*
 * Handlers for pushes that concern the account and the player's contacts rather than the field.
 * Those for achievements, maintenance and inventory counts pass their message on to the manager in
 * charge, provided that its holder exists at that moment; otherwise the message is dropped and not
 * kept for later. The reason for a disconnect is stored in the session, and the other handlers
 * hand NotBuilt a text or do nothing. Listeners of packetRecieveEvent get each of these packets
 * after its handler.
 */
#include "app/GameSystem.h"
#include "field/SceneManager.h"
#include "items/InventoryUsageManager.h"
#include "net/NetManager.h"
#include "progress/AchievementManager.h"

// An error changes nothing in the session itself; whoever waits for it hears of it through
// packetRecieveEvent.
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ERROR(const ErrorResponsePacket&) {}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_DISCONNECT_EVENT(const ForceDisconnectEventPacket& message) {
  // Only the reason is noted and the connection stays as it is. StartReloginWithConfirmation()
  // reads it once the link is lost, to choose the message and whether the way leads back to the
  // title.
  forceLogoutType = message.forceLogoutType;
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHAT(const ChatResponsePacket&) {
  NotBuilt("received: adds a chat line unless logging in or the sender is blocked");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SYSMSG(const SysMsgResponsePacket&) {
  NotBuilt("received: adds a system chat line");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_ASK_KBN(const FriendAskRespons&) {
  NotBuilt("received: answer to the player's friend request");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_NOTIFY(const AchieveNotifyResponsePacket& message) {
  // The manager can be absent when the push arrives, hence the test.
  if (SceneManager::achievementManager) SceneManager::achievementManager->OnNotified(message.achive_no);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_GAIN(const AchieveGainResponsePacket& message) {
  // A refused reward stops here, so OnReceiveReward() hears only of those the server confirmed.
  if (!SceneManager::achievementManager || message.result != GAMEAPIRESULT_OK) return;
  SceneManager::achievementManager->OnReceiveReward(message.achieve_no);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INSPECTION_NOTIFY(const InspectionNotifyResponsePacket&) {}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_PROMPT_KBN(const FriendPromptRespons&) {
  NotBuilt("received: queues an incoming friend request");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PARTY_INVITE_PROMPT_KBN(const PartyInvitePromptRespons&) {
  NotBuilt("received: queues an incoming party invitation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_GUILD_INVITE_PROMPT(const GuildInvitePromptResponsePacket&) {
  NotBuilt("received: queues an incoming guild invitation");
}

void NetManager::ExcuteSystemPacketEvent_PARTY_INFO(const PartyInfoResponse&) {
  NotBuilt("received: party information");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAINTENANCE_INFO(const MaintenanceInfoEvent& message) {
  // GameSystem::inst is tested first, because the schedule manager is a member of it.
  if (GameSystem::inst) GameSystem::inst->maintenanceScheduleManager.OnUpdate(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVENTORY_COUNT_EVENT(const InventoryCountEventPacket& message) {
  if (GameSystem::inst) GameSystem::inst->inventoryUsageManager->Update(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_GET(const MapFillGetResponsePacket&) {
  NotBuilt("received: minimap fill, whole");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_DIFF(const MapFillDiffEventPacket&) {
  NotBuilt("received: minimap fill, difference");
}
