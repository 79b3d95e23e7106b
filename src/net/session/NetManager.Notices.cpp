#include "net/NetManager.h"
#include "app/GameSystem.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "hud/MinimapFillManager.h"
#include "items/InventoryUsageManager.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Chat.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Friend.h"
#include "net/messages/Guild.h"
#include "net/messages/ItemHandling.h"
#include "net/messages/Party.h"
#include "net/messages/Progress.h"
#include "progress/AchievementManager.h"
#include "social/BlackListDatas.h"
#include "social/Chat.h"
#include "social/FriendManager.h"
#include "social/PartyManager.h"
#include "tutorial/TutorialManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ERROR(const ErrorResponsePacket&) {}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INSPECTION_NOTIFY(const InspectionNotifyResponsePacket& message) {
  PlayerController::inst->playerStatus.SetMaxInspection(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_DISCONNECT_EVENT(const ForceDisconnectEventPacket& message) {
  forceLogoutType = message.forceLogoutType;
}

// --- other players

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHAT(const ChatResponsePacket& message) {
  // On the way, a server that keeps what is said is asked for it later, and whom the player blocks may be unknown yet.
  auto& blocked = *GameSystem::inst->blackListDatas;
  if (isLoginProgress && (lastChatHistoryNo || !blocked.IsAlreadyGet())) return;
  if (!blocked.Contains(message.inCharacterNo)) Chat::AddMessage(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SYSMSG(const SysMsgResponsePacket& message) {
  Chat::AddSystemMessage(message.inMessage);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_ASK_KBN(const FriendAskRespons& message) {
  FriendManager& friends = *SceneManager::friendManager;
  if (friends.applyingPlayerNoPlayerNo == message.charactor_no) return;  // whoever asked says so
  friends.FriendResult(message.result, message.userResult, message.charactor_no);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FRIEND_PROMPT_KBN(const FriendPromptRespons& message) {
  SceneManager::friendManager->ApplyListAdd(message.charactor_no, message.charactor_name, message.message,
                                            FriendManager::ApplyKind::Friend, 0);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PARTY_INVITE_PROMPT_KBN(const PartyInvitePromptRespons& message) {
  SceneManager::friendManager->ApplyListAdd(message.charactor_no, message.charactor_name, message.message,
                                            FriendManager::ApplyKind::Party, message.party_no);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_GUILD_INVITE_PROMPT(
    const GuildInvitePromptResponsePacket& message) {
  SceneManager::friendManager->AddGuildInviteInfo(message.ask_chara_no, message.ask_chara_name, message.ask_guild_no,
                                                  message.message);
}

void NetManager::ExcuteSystemPacketEvent_PARTY_INFO(const PartyInfoResponse& message) {
  PartyManager::inst->SetPartyInfo(message);
}

// --- the service, the bag, the map

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAINTENANCE_INFO(const MaintenanceInfoEvent& message) {
  if (GameSystem::inst && TutorialManager::isDoneCompel())
    GameSystem::inst->maintenanceScheduleManager.OnUpdate(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVENTORY_COUNT_EVENT(const InventoryCountEventPacket& message) {
  if (GameSystem::inst) GameSystem::inst->inventoryUsageManager->Update(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_GET(const MapFillGetResponsePacket& message) {
  MinimapFillManager& fog = *GameSystem::inst->minimapFillManager;
  if (fog.enableFill()) fog.InitFill(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MAP_FILL_DIFF(const MapFillDiffEventPacket& message) {
  GameSystem::inst->minimapFillManager->Fills(message.diff_data_list);
}

// --- achievements

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_NOTIFY(const AchieveNotifyResponsePacket& message) {
  SceneManager::achievementManager->OnNotified(message.achive_no);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ACHIEVE_GAIN(const AchieveGainResponsePacket& message) {
  if (message.result == GAMEAPIRESULT_OK) SceneManager::achievementManager->OnReceiveReward(message.achieve_no);
}
