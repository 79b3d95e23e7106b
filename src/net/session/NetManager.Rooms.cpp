#include "app/GameSystem.h"
#include "battleroyale/LobbyController.h"
#include "battleroyale/MyArcanaDatas.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/wordings/net.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "field/HomePointReturnControl.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/PinManager.h"
#include "net/messages/Arena.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/Matching.h"
#include "net/messages/PvpRoom.h"
#include "rooms/ArenaRoomController.h"
#include "rooms/MatchingManager.h"
#include "rooms/ScoreAttackArenaController.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/Toast.h"

// What the server tells of a room goes to whoever runs it. What is about another kind of room comes too late, and is
// dropped.

namespace {

using BattleRoyale = PvPvEBattleRoyalController;

/// The room, while it is of this kind.
template <class Kind = DungeonControllerSuperClass>
Kind* Room() {
  return dynamic_cast<Kind*>(GameSystem::dungeonController.get());
}

FieldPlayerController* OtherPlayer(int32_t characterNo) { return OPCManager::inst->GetOPCByPlayerNo(characterNo); }

}  // namespace

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVP_NOTIFY(const PvpNotifyResponsePacket& message) {
  if (auto* room = Room()) {
    room->ResponseNotify(message.type);
    pvpNotifyResponsePacket = nullptr;
  } else {
    pvpNotifyResponsePacket = std::make_shared<PvpNotifyResponsePacket>(message);
  }
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY(const DungeonEnemyRest& message) {
  if (auto* room = Room()) room->ReceiveEnemyCountNotify(message.remainingCount, message.maxCount);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ROOM_TIMER_INFO(const RoomTimerInfoResponsePacket& message) {
  if (auto* room = Room()) room->OnUpdateTimerInfo(message);
}

// --- looking for others

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS(
    const MatchingSetPreparationStatusResponsePacket& message) {
  if (LobbyController* lobby = UIManager::lobbyController()) lobby->OnPreparationStatusChanged(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_START(const MatchingStartResponsePacket& message) {
  GameSystem::inst->matchingManager->ReceiveStartResult(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MATCHING_RESULT(const MatchingResultResponsePacket& message) {
  GameSystem::inst->matchingManager->ReceiveMatchingResult(message);
}

// --- arenas

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_INFO(const ArenaPlayerInfoResponsePacket& message) {
  if (auto* room = Room<ArenaRoomController>()) room->OnUpdatePlayerInfo(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_ROUND_INFO(const ArenaRoundInfoResponsePacket& message) {
  if (auto* room = Room<ArenaRoomController>()) room->OnUpdateArenaRound(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT(const ArenaResultEventPacket& message) {
  if (auto* room = Room<ArenaRoomController>()) room->OnPlayerFinish(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_RESULT_RANKING(
    const ArenaResultRankingEventPacket& message) {
  if (auto* room = Room<ArenaRoomController>()) room->OnUpdateRankingResult(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT(
    const ArenaPlayerReplaceBotEventPacket& message) {
  if (auto* player = OPCManager::inst->GetOPCBySeatId(message.old_session_no)) {
    player->seatId = message.arena_player_info.session_no;
  }
  if (auto* room = Room<ArenaRoomController>()) room->OnUpdatePlayerInfo(message.arena_player_info);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO(
    const ScoreAttackArenaGetInfoResponsePacket& message) {
  if (auto* room = Room<ScoreAttackArenaController>()) room->OnUpdatePlayerInfo(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE(
    const ScoreAttackArenaScoreNoticeEventPacket& message) {
  if (auto* room = Room<ScoreAttackArenaController>()) room->OnScoreAdd(message.wave_no, message.wave_score);
}

// --- the battle royale

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA(
    const PvPvEBattleRoyalCircleDataResponsePacket& message) {
  if (auto* room = Room<BattleRoyale>()) room->OnUpdateDamageArea(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA(
    const PvPvEBattleRoyalPlayerDataResponsePacket& message) {
  if (auto* room = Room<BattleRoyale>()) room->OnUpdatePlayerInfo(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA(
    const PvPvEBattleRoyalClearConditionDataResponsePacket& message) {
  if (auto* room = Room<BattleRoyale>()) room->OnUpdateClearCondition(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO(
    const PvPvEBattleRoyalEndBossInfoEventPacket& message) {
  if (auto* room = Room<BattleRoyale>()) room->OnUpdateEndBossInfo(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO(
    const PvPvEBattleRoyalWaveInfoResponsePacket& message) {
  if (auto* room = Room<BattleRoyale>()) room->OnUpdateTowerWave(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG(
    const PvPvEBattleRoyalDungeonLogEventPacket& message) {
  if (auto* room = Room()) room->OnDungeonLog(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP(
    const PvPvEBattleRoyalWarpEventPacket& message) {
  if (auto* room = Room()) room->OnPlayerWarp(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO(
    const PvPvEBattleRoyalAreaInfoEventPacket& message) {
  if (auto* room = Room()) room->OnUpdateAreaInfo(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO(
    const PvPvEBattleRoyalShopObjectLineupInfoResponsePacket& message) {
  if (auto* room = Room()) room->OpenShop(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE(
    const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& message) {
  if (auto* room = Room()) room->OnReceiveEquipAndSkillChange(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA(
    const PvPvEBattleRoyalPreparationStatusDataResponsePacket& message) {
  if (auto* room = Room()) room->OnReceivePreparationStatusChange(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP(
    const PvPvEBattleRoyalGiveUpResponsePacket& message) {
  auto* match = Room<BattleRoyale>();
  if (!match || message.result != GAMEAPIRESULT_OK) return;
  if (message.character_no != PlayerController::inst->playerNo) {
    if (auto* other = OtherPlayer(message.character_no)) OPCManager::inst->Remove(other, false);
    return;
  }
  delayedForceGiveUp = message.delayed_force_give_up;
  if (!delayedForceGiveUp) return match->OnPlayerFinish(false);
  if (auto* dialog = dynamic_cast<HomePointReturnControl_PvPvE*>(returnHomeDialog.get())) dialog->SetRevivable(false);
}

// --- its objects, pins and items

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA(
    const PvPvEBattleRoyalObjectDataResponsePacket& message) {
  auto& objects = *SceneManager::battleRoyalObjectManager;
  if (message.is_all_object) objects.Reset(true);
  objects.UpdateObjects(message.object_data_array, message.is_all_object);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH(
    const PvPvEBattleRoyalObjectInteractFinishResponsePacket& message) {
  if (GameSystem::isPlaceBattleRoyalObject()) SceneManager::battleRoyalObjectManager->UpdateObject(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT(
    const PvPvEBattleRoyalTreasureBoxEffectEventPacket& message) {
  if (GameSystem::isPlaceBattleRoyalObject()) SceneManager::battleRoyalObjectManager->UpdateObject(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN(
    const PvPvEBattleRoyalMapPinResponsePacket& message) {
  if (GameSystem::isPvPvEMultiDungeon()) GameSystem::inst->pinManager->OnUpdatePin(message);
}
void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE(
    const PvPvEBattleRoyalItemExpireEventPacket& message) {
  const ItemElement* item = gr().itemData.Find(message.item_no);
  if (item) Toast(Text::DInteractUI5, item->fullName());
}

// --- what other players do

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN(
    const PvPvEBattleRoyalNoticeUIOpenResponsePacket& message) {
  auto* other = OtherPlayer(message.character_no);
  if (!other) return;
  PlayerController* own = PlayerController::inst;
  if (!message.is_ui_open || (own && own->teamType == other->teamType))
    other->ShowUiOperationEffect(message.is_ui_open);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT(
    const PvPvEBattleRoyalNoticePlayerEffectResponsePacket& message) {
  auto* other = OtherPlayer(message.character_no);
  if (!other) return;
  if (message.notice_effect_no < 1) return other->EndCast(message.notice_effect_no < 0);
  const TacticalItemElement* item = gr().tacticalItemData.Find(message.notice_effect_no);
  if (item) other->StartCast(true, item->castMoveSpeed);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO(
    const PvPvEBattleRoyalArcanaGetInfoResponsePacket& message) {
  GameSystem::inst->arcanaData->SetData(message);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK(
    const PvPvEBattleRoyalArcanaPickResponsePacket& message) {
  PlayerController* own = PlayerController::inst;
  bool isOwn = own && own->playerNo == message.character_no;
  FieldPlayerController* character = isOwn ? own : OtherPlayer(message.character_no);
  if (!character) return;
  character->arcanaData().SetData(message);
  auto* effect = message.picked_arcana_data.effectElement();
  bool isNew = message.picked_arcana_data.arcana_id != message.old_arcana_id;
  if (effect && isOwn && isNew) ShortCutManager::m_inst->LoadSkillShortcutResource(effect->effectFooter);
}
