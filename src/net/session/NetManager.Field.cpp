/*
 * Keeps the characters around the player in step with the server. Messages name a seat: a known
 * character is moved at once, while for an unknown one GetFieldPlayerCtrlWithRequest notes the
 * place and asks who it is. The answer, MOBINFO or CHRINFO, takes that note back and creates the
 * character there if it is in range and there is room. Room is limited, so a character farther
 * away may be removed for a nearer one. A seat that is turned down waits in a retry list, and a
 * later message about it starts the process anew.
 */
#include "net/NetManager.h"
#include "api/CommonUtil.h"
#include "api/Maps.h"
#include "app/GameSystem.h"
#include "core/CommonApiBase.h"
#include "core/StringTable.h"
#include "core/Wordings.h"
#include "data/tables/EmotionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/FieldPlayerManager.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelRoot.h"
#include "hud/PortalManager.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/FieldPresence.h"
#include "resources/EffectManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "social/PartyManager.h"
#include "ui/framework/UIManager.h"

namespace {

// In seconds of the frame clock: how long a request may stay unanswered, how long a refused seat
// is left alone, and how far apart removals of other players are kept outside PvP.
constexpr double requestWait = 10, retryWait = 1, opcRemoveInterval = 60;
constexpr double untilTheFight = 10000;  // opponents of a room aren't shown before it
constexpr float nearby = 20, moveHeight = 1000;
// Lies below any squared distance, and FindWhoGivesWay wants a priority strictly above its bar, so
// a character with this value is never picked.
constexpr float keeps = -1;  // the priority of those who never make room
// Stands for a place nobody has told us. It is compared exactly to recognise an answer without a
// request.
constexpr Vector3 unknownPlace{10000, 10000, -10000};

float DistanceToPlayer(Vector3 position) {
  // The result is the squared distance, which saves a root. Whatever it is compared with must be
  // squared too.
  return (position - PlayerController::inst->object().position()).squaredLength();
}

/// The farther away a character is, the more readily it makes room for another.
float CalcDisplayPriority(Vector3 position) {
  float distance = DistanceToPlayer(position);
  // Within 20 units nobody has to go. At 15 units the square is 225, below 400, so the character
  // stays; at 30 units its priority is 900.
  return distance <= nearby * nearby ? keeps : distance;
}

float CalcDisplayPriority(const FieldPlayerController& shown) {
  // Some stay however far away they are: characters exempt from the range, party members, event
  // staff and summoned mobs.
  bool stays =
      shown.ignore_range_disp || shown.isPartyMember() || shown.eventstaff_type || shown.summonMobInfo.isSummonMob;
  return stays ? keeps : CalcDisplayPriority(shown.object().position());
}

bool IsInRange(Vector3 position) {
  return DistanceToPlayer(position) <= PlayerController::inst->sqr_xxxx_recieve_radius();
}

}  // namespace

// --- making room

struct NetManager::Newcomer {
  SeatNo seat;
  Vector3 position;
  // Puts the newcomer on a level with those nearby: anyone shown beyond 20 units may then be
  // displaced, even by someone farther away.
  bool isForcePrefer = false;
};

int32_t NetManager::GetCharaInfoRequestCount(CharaInfoPlayerType type) const {
  // Requests under way are counted because each may soon fill a place. Without them, a burst of
  // new seats would be let in against the same free place.
  return static_cast<int32_t>(std::ranges::count(charaInfoRequestList, type, &CharaInfoRequest::playerType));
}

/// Null when nobody is farther away than the newcomer. With a team only its members make room.
FieldPlayerController* NetManager::FindWhoGivesWay(const Characters& shown, const Newcomer& newcomer,
                                                   std::optional<TeamType> allyTeamType) {
  FieldPlayerController* candidate = nullptr;
  // The bar starts at the newcomer's own priority and rises with each better candidate, so the
  // farthest wins. A newcomer at 30 units (900) facing others at 25, 40 and 50 (625, 1600, 2500)
  // displaces the one at 50.
  float bar = newcomer.isForcePrefer ? keeps : CalcDisplayPriority(newcomer.position);
  for (auto& character : shown) {
    if (!character) continue;
    // On a PvP field a character without a team goes first, whatever its distance.
    if (OPCManager::IsPvpField() && character->teamType == TeamType::Empty) return character;
    float priority = CalcDisplayPriority(*character);
    // Without a given team the character is compared with its own team, which is always true, so
    // everyone qualifies.
    if (priority > bar && character->teamType == allyTeamType.value_or(character->teamType)) {
      candidate = character;
      bar = priority;
    }
  }
  return candidate;
}

bool NetManager::CheckAddOtherPlayer(const Newcomer& newcomer) {
  auto& shown = OPCManager::inst->opcList();
  // This check runs before the request is sent, when the team isn't known yet. With 18 shown and 2
  // awaited, a limit of 20 is already reached.
  int32_t coming = GetCharaInfoRequestCount(CharaInfoPlayerType::Opc);
  if (newcomer.isForcePrefer || std::ssize(shown) + coming < opcDispMaxCount) return true;
  FieldPlayerController* candidate = FindWhoGivesWay(shown, newcomer);
  // Outside PvP only one player in 60 seconds makes room this way, which keeps a crowd from being
  // swapped in and out constantly.
  bool isTooSoon = !OPCManager::IsPvpField() && frameClock.realTime - lastOpcRemoveTime < opcRemoveInterval;
  if (!candidate || isTooSoon) return false;
  lastOpcRemoveTime = frameClock.realTime;
  OPCManager::inst->Remove(candidate, false);
  return true;
}

/// The same once the server has said who it is.
bool NetManager::CheckAddOtherPlayer(const Newcomer& newcomer, TeamType teamType) {
  // Here the request has already been taken off the list, so only the characters shown count. The
  // limit of one removal in 60 seconds doesn't apply and its time isn't touched.
  if (newcomer.isForcePrefer) return true;
  auto* field = SceneManager::currentField();
  if (field && field->isHomeOrLobby()) {
    // At home or in a lobby only party members appear, and only while the matching lobby is open.
    return UIManager::isMatchingLobby() && PartyManager::inst->IsPartyMemberBySeatId(newcomer.seat);
  }
  bool isPvp = OPCManager::IsPvpField();
  if (isPvp && teamType == TeamType::Empty) return false;
  auto& shown = OPCManager::inst->opcList();
  if (std::ssize(shown) < opcDispMaxCount) return true;
  TeamType ownTeam = PlayerController::inst->teamType;
  std::optional<TeamType> onlyAllies;  // as long as there are fewer enemies
  if (isPvp && teamType == ownTeam) {
    auto allies = std::ssize(OPCManager::inst->GetTeamMember());
    // An ally may push out an enemy only when enemies number at least twice the allies. With 30
    // shown and 12 allies, 18 is below 24 and only an ally makes room; with 10 allies, 20 isn't
    // below 20 and anyone may.
    if (std::ssize(shown) - allies < 2 * allies) onlyAllies = ownTeam;
  }
  FieldPlayerController* candidate = FindWhoGivesWay(shown, newcomer, onlyAllies);
  OPCManager::inst->Remove(candidate, false);
  // The pointer becomes the answer: true if somebody gave way.
  return candidate;
}

// Runs both before the request and after its answer. The player's own summon is known only from
// the answer and gets in regardless of the limit.
bool NetManager::CheckAddMob(const Newcomer& newcomer, bool isOwnSummonMob) {
  auto& shown = SceneManager::mobManager->spownMonsterList();
  int32_t coming = GetCharaInfoRequestCount(CharaInfoPlayerType::Mob);
  if (isOwnSummonMob || std::ssize(shown) + coming < SceneManager::currentFieldMobDrawMax()) return true;
  FieldPlayerController* candidate = FindWhoGivesWay(shown, newcomer);
  SceneManager::mobManager->RemoveSpownMonster(candidate);
  // A preferred newcomer is let in even when nobody can make room, so the limit may be exceeded.
  return candidate || newcomer.isForcePrefer;
}

// --- asking for those who aren't known yet

void NetManager::WaitForRetry(SeatNo seat, bool forcePrefer, double seconds) {
  // No timer sends anything when the wait is over. The entry just blocks the seat until then, and
  // the next message about it may ask again.
  chrInfoReqRetryWaitList.push_back({seat, frameClock.realTime + seconds, forcePrefer});
}

bool NetManager::CheckSendCharaInfoRequest(CharaInfoPlayerType type, const Newcomer& newcomer) {
  // A seat that is waiting is refused before the room is checked, as that check can remove
  // someone.
  if (std::ranges::count(chrInfoReqRetryWaitList, newcomer.seat, &ChrInfoRetryWait::seatId)) return false;
  if (type == CharaInfoPlayerType::Mob ? CheckAddMob(newcomer, false) : CheckAddOtherPlayer(newcomer)) return true;
  WaitForRetry(newcomer.seat, newcomer.isForcePrefer, retryWait);
  return false;
}

FieldPlayerController* NetManager::GetFieldPlayerCtrlWithRequest(SeatNo seatId, Vector3 position, bool isForcePrefer,
                                                                 bool ignore_range, std::optional<Vector3> rot,
                                                                 bool isSpawnNow) {
  // Returns the character if it is known. Otherwise the result is null and the caller drops its
  // message, but the place it gave is kept with the request.
  if (auto* known = FieldPlayerManager::inst->GetFieldPlayerBySeatId(seatId)) return known;
  if (isLoginWorking || !PlayerController::inst) return nullptr;
  // Expired entries must go before the searches below. Otherwise a request that was never answered
  // would block its seat for good.
  std::erase_if(charaInfoRequestList, std::mem_fn(&CharaInfoRequest::isFinishWaitTime));
  std::erase_if(chrInfoReqRetryWaitList, std::mem_fn(&ChrInfoRetryWait::isFinishWaitTime));
  auto request = std::ranges::find(charaInfoRequestList, seatId, &CharaInfoRequest::seatId);
  if (request != charaInfoRequestList.end()) {
    // The request is already out, so it is only brought up to date. Place and rotation take the
    // newest value, while the flags add up: one message that sets a flag is enough.
    request->position = position;
    request->chrInfoReqRot = rot;
    request->ignore_range |= ignore_range;
    request->forcePrefer |= isForcePrefer;
    request->isSpawnNow |= isSpawnNow;
    return nullptr;
  }
  // The seat number alone tells the kind: mobs are numbered from startMobSeatNo upwards, players
  // below it.
  auto type = seatId >= startMobSeatNo ? CharaInfoPlayerType::Mob : CharaInfoPlayerType::Opc;
  if (!CheckSendCharaInfoRequest(type, {seatId, position, isForcePrefer})) return nullptr;
  charaInfoRequestList.push_back(
      {seatId, frameClock.realTime + requestWait, position, type, ignore_range, rot, isForcePrefer, isSpawnNow});
  SendPacket(ChrInfoRequestPacket{seatId});
  return nullptr;
}

std::optional<NetManager::CharaInfoRequest> NetManager::TakeCharaInfoRequest(SeatNo seat) {
  auto found = std::ranges::find(charaInfoRequestList, seat, &CharaInfoRequest::seatId);
  if (found == charaInfoRequestList.end()) return {};
  // Copied before the erase, which invalidates the iterator.
  CharaInfoRequest request = *found;
  charaInfoRequestList.erase(found);
  return request;
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBINFO(const MobInfoResponsePacket& message) {
  SeatNo seat = message.inSeatNumber;
  // Taken before any test, so the seat can be asked for again whatever happens and doesn't count
  // against itself in CheckAddMob. An answer nobody waited for gets the unknown place.
  CharaInfoRequest request = TakeCharaInfoRequest(seat).value_or(CharaInfoRequest{seat, 0, unknownPlace});
  MobManager& mobs = *SceneManager::mobManager;
  PlayerController* player = PlayerController::inst;
  // Mobs without health and those already present are passed over, so a repeated answer creates no
  // second one.
  if (isLoginWorking || !player || message.hp_rate_100 < 1 || mobs.FindSpownMonsterBySeatId(seat)) return;
  bool isOwnSummon = message.playerSummonerCharaNo != 0 && message.playerSummonerCharaNo == player->playerNo;
  // The player's own summon may be announced without a request; it then appears where the player
  // stands.
  if (isOwnSummon && request.position == unknownPlace) request.position = player->object().position();
  bool isNear = request.ignore_range || isOwnSummon || IsInRange(request.position);
  // The range comes first because CheckAddMob may remove a monster, which must not happen for a
  // newcomer that is then turned down.
  if (!isNear || !CheckAddMob({seat, request.position, request.forcePrefer}, isOwnSummon)) {
    return WaitForRetry(seat, request.forcePrefer);
  }
  auto* element = gr().monsterData.Find(message.inMonsterNumber);
  if (!element) return EndSessionWithUnknownData();
  if (!mobs.GetMonsterMeshOrLoad(element->msh_name)) return;  // the next message about it asks again

  auto* monster =
      mobs.AddNewMob(seat, message.playerSummonerCharaNo, request.position, request.chrInfoReqRot.value_or(Vector3()));
  monster->ResetAliveTime();
  // The mob is added before it is initialised, so a failure has to take it out again.
  if (!monster->InitMob(message, element)) return mobs.RemoveSpownMonster(monster);
  monster->ignore_range_disp = request.ignore_range;
  // Only a mob announced as just spawned gets the effect. One that merely comes into range appears
  // without it.
  if (request.isSpawnNow && !element->spawnEffectId.empty()) {
    auto* effect = EffectManager::instance()->MakeEffect(element->spawnEffectId, monster->object().position(),
                                                         monster->object().rotation(), &monster->object());
    EffectManager::ApplyScale(effect, element->spawnEffectScale);
  }
  mobs.onAdd(monster);
}

/// The server speaks of things that this client has never heard of.
void NetManager::EndSessionWithUnknownData() {
  SceneManager::invalidGamePlay(true);
  // Play is blocked and the connection closed before the message box starts; the logout is handed
  // to the box as its callback.
  CloseSocket();
  CommonApiBase::MessageBoxTask([this] { LogoutStart(); }, Say(Text::SystemUI9), Say(Text::SystemUI11));
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO(const ChrInfoResponsePacket& message) {
  SeatNo seat = message.inSeatNumber;
  CharaInfoRequest request = TakeCharaInfoRequest(seat).value_or(CharaInfoRequest{seat, 0, unknownPlace});
  PlayerController* player = PlayerController::inst;
  if (!player) return;
  // The player's own data is handled before the login test, so titles, pose and emotions are taken
  // over even during login.
  if (message.inPlayerNo == player->playerNo) {
    player->characterTitleAdjectiveId = message.title_id_adjective;
    player->characterTitleNounId = message.title_id_noun;
    player->standbyPose = gr().standbyPoseData.Find(message.standby_pose_id);
    return player->SetArenaResultEmotion(message.arena_win_emotion_id, message.arena_lose_emotion_id);
  }
  OPCManager& players = *OPCManager::inst;
  if (isLoginWorking || seat == m_seatNo || players.IsSpectator(message.teamType)) return;
  // Searched by player number, not seat. A player who is already shown is refreshed in place and
  // skips the checks of range and room.
  if (auto* known = players.GetOPCByPlayerNo(message.inPlayerNo)) {
    known->InitOPC(message);
    return known->LifeBarUpdate(true, true);
  }
  bool isRoom = static_cast<bool>(GameSystem::dungeonController), isAlly = message.teamType == player->teamType;
  // Event staff, and allies inside a room, are exempt from the range and from the limit on how
  // many are shown.
  bool isPreferred = message.eventstaff_type != 0 || (isRoom && isAlly);
  bool ignoresRange = isPreferred || request.ignore_range, prefers = isPreferred || request.forcePrefer;
  Vector3 position = request.position, rotation = request.chrInfoReqRot.value_or(Vector3());
  if (SceneManager::isFixedCamera()) {
    // With a fixed camera, party members stand on set lobby places. This must be settled before
    // the range is tested, as the place from the request may be unknown.
    if (auto row = PartyManager::inst->GetPartyMemberIndex(message.inPlayerNo)) {
      position = UIManager::GetLobbyPartyMemberPosition(*row);
      rotation = UIManager::playerRotation();
    }
  }
  using State = PvController::PvState;
  State state = GameSystem::dungeonState();
  // Opponents in a room stay hidden until the fight is on or over. Their seats get the long wait,
  // so their movements don't cause new requests in the meantime.
  bool isHiddenYet = isRoom && !isAlly && state != State::Playing && state != State::Finish;
  if (isHiddenYet || !(ignoresRange || IsInRange(position)) ||
      !CheckAddOtherPlayer({seat, position, prefers}, message.teamType)) {
    return WaitForRetry(seat, prefers, isHiddenYet ? untilTheFight : retryWait);
  }
  auto* newcomer = players.AddNewOPC(message, position, rotation, ignoresRange);
  players.onAdd(newcomer);
}

// --- moving them

void NetManager::MoveCharacter(SeatNo seat, std::optional<Vector3> pos, std::optional<Vector3> rot, bool force_prefer,
                               bool ignore_range) {
  if (!isLogined) return;
  // Without a position there is nothing to place a newcomer by, so an unknown seat is then only
  // looked up and not asked for.
  auto* character = pos ? GetFieldPlayerCtrlWithRequest(seat, *pos, force_prefer, ignore_range, rot, false)
                        : FieldPlayerManager::inst->GetFieldPlayerBySeatId(seat);
  if (!character) return;
  auto* room = GameSystem::dungeonController.get();
  bool staysPut = SceneManager::isFixedCamera() || (character->IsBot && room && room->isWarpEmotioningTime());
  // The character isn't moved, but the message still proves that it exists, so its alive time is
  // renewed.
  if (staysPut) return character->ResetAliveTime();
  Vector3 place = pos.value_or(character->object().position());
  Vector3 turn = rot.value_or(character->object().rotation().angles());
  // Heights beyond 1000 units either way are reached by a jump, as gliding there would sweep the
  // character across the scene.
  if (pos && std::abs(pos->y) > moveHeight) return character->SetMoveImmediate(place, turn);
  // Other players who aren't drawn or are showing an emotion are set down directly; the rest move
  // smoothly.
  if (character->IsOPC() && (!character->isRendering || character->isEmotioning())) {
    character->SetMoveImmediate(place, turn);
  } else {
    character->SetMoveTo(place, turn);
  }
  character->ResetAliveTime();
}

void NetManager::MoveCharacterImmediate(SeatNo seat, std::optional<Vector3> pos, bool force_prefer, bool ignore_range) {
  if (!isLogined) return;
  auto* character = pos ? GetFieldPlayerCtrlWithRequest(seat, *pos, force_prefer, ignore_range, {}, false)
                        : FieldPlayerManager::inst->GetFieldPlayerBySeatId(seat);
  if (!character) return;
  if (pos && !SceneManager::isFixedCamera()) {
    // The effect needs the place being left, so it has to come before the move.
    character->DispWarpEffect(character->object().position(), *pos);
    character->SetMoveImmediate(*pos, character->object().rotation().angles());
  }
  character->ResetAliveTime();
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_LIGHT(const MoveLightResponsePacket& message) {
  // This message has two angles only; the third stays 0.
  MoveCharacter(message.inSeatNumber, message.inPos, Vector3{message.inRotX, message.inRotY}, message.force_prefer,
                message.ignore_range);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DETAIL(const MoveDetailResponsePacket& message) {
  MoveCharacter(message.inSeatNumber, message.inPos, message.inRot, false, false);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_POS_SHORT(const MovePosShortResponsePacket& message) {
  MoveCharacter(message.inSeatNumber, message.pos, {}, message.force_prefer, message.ignore_range);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOVE_DIR_Y(const MoveDirResponsePacket& message) {
  // A turn alone never leads to a request, since it tells no place.
  MoveCharacter(message.inSeatNumber, {}, Vector3{0, message.inRotY}, message.force_prefer, message.ignore_range);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_WARP(const ForceWarpResponsePacket& message) {
  MoveCharacterImmediate(message.inSeatNumber, message.inPos, message.force_prefer, message.ignore_range);
}

// --- coming and going

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOB_POP(const MobPopEventPacket& message) {
  // The last argument marks the mob as just spawned, which later brings its spawn effect. If the
  // seat is already known, nothing happens.
  GetFieldPlayerCtrlWithRequest(message.inSeatNumber, message.inPos, message.force_prefer, message.ignore_range,
                                Vector3{0, message.inRotY}, true);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION(
    const ForceShowSessionResponse& message) {
  GetFieldPlayerCtrlWithRequest(message.seatNo, message.pos, message.force_prefer, message.ignore_range, {}, false);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDOUT(const MobfieldOutResponse& message) {
  // The server may name the player's own seat here, and that character must stay.
  if (PlayerController::inst && PlayerController::inst->seatId == message.seatId) return;
  auto* field = SceneManager::currentField();
  FieldPlayerManager::inst->Remove(message.seatId, field && field->isHomeOrLobby());
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_FORCE_ENEMY_REMOVE(const ForceEnemyRemoveResponse& message) {
  MobManager& mobs = *SceneManager::mobManager;
  mobs.RemoveSpownMonster(mobs.FindSpownMonsterBySeatId(message.seatNo));
}

// --- the player's own ways

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTALTOUCH(const PortalTouchResposePacket&) {
  SceneManager::invalidGamePlay(false);
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PORTAL_SPAWN(const PortalSpawnResponsePacket& message) {
  SceneManager::portalManager->AddNewMyTowerPortal({message.inX, message.inY, message.inZ});
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_RADAR_SHORT(const MapRadarResponsePacket& message) {
  // A copy is kept because the radar is needed beyond this call. The remaining seconds become an
  // end time on the local clock, and listeners are told last so that they find both values new.
  radar = std::make_shared<MapRadarResponsePacket>(message);
  radarEndTime = frameClock.realTime + message.remain_time_sec;
  onRadarUpdate();
}
