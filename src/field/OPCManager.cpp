/*
 * Keeps the characters of the other players: creates them from a response, drops those that are
 * out of range or silent, and chooses which are rendered. A look that arrives before its character
 * is parked by seat number and used up when that character is created. Each frame refreshes the
 * distances and tests the range. About once a second a slower pass drops silent players and then
 * picks whom to draw, relying on the distances just written and on a list freed of empty
 * references.
 */
#include "field/OPCManager.h"

#include "app/GameSystem.h"
#include "core/Collections.h"
#include "core/KestroLayerMask.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/CreateCharacter.h"
#include "field/FieldPlayerManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelFPC.h"
#include "hud/OverheadPanelRoot.h"
#include "net/NetManager.h"
#include "net/messages/FieldPresence.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr double silence = 30, looksLast = 30, passInterval = 1;
constexpr int32_t ordinaryDrawNum = 20, ordinaryLimit = 25;

bool IsHomeOrLobby() {
  auto* field = SceneManager::currentField();
  return !field || field->isHomeOrLobby();
}

}  // namespace

void OPCManager::OnCreated() {
  inst = this;
  MAX_PVP_PLAY_PERSON_NUM = gr().constData.GetValue("MaxPvpPersonNum", 20);
  MAX_PVP_WATCH_PERSON_NUM = gr().constData.GetValue("MaxPvpWatchPersonNum", 20);
}

// --- coming

FieldPlayerController* OPCManager::AddNewOPC(const ChrInfoResponsePacket& response, Vector3 position, Vector3 rotation,
                                             bool ignoreRange) {
  auto* player =
      CreateCharacter("FieldPlayerController", SceneRoot(spownOpcRoot, "SpownOpcRoot"), KestroLayerMask::PLAYER);
  player->seatId = response.inSeatNumber;
  player->SetMoveImmediate(position, rotation);
  player->toPlayerDistSqr(SquaredDistanceToPlayer(*player));
  auto look = std::ranges::find(avaInfoTemp, response.inSeatNumber, &AvatarInfo::seatId);
  if (look != avaInfoTemp.end()) {
    // Moved out first because the erase invalidates `look`; the local copy then stays alive while
    // InitOPC uses the pointer to its `disp`.
    AvatarInfo info = std::move(*look);
    avaInfoTemp.erase(look);
    player->InitOPC(&info.disp, info.equipWeaponItemNo, info.itemAttributeData, response, ignoreRange);
  } else {
    player->InitOPC(nullptr, 0, {}, response, ignoreRange);
  }
  players.push_back(player);
  if (auto* panels = UIManager::inst ? UIManager::inst->overheadRoot.get() : nullptr) {
    player->overheadPanel = panels->AddPanelOPC(player);
    player->overheadPanel->InitAll();
  }
  return player;
}

void OPCManager::AddAvatarInfoTemp(SeatNo seat, const AvatarDisplay& disp, int32_t equipWeaponItemNo,
                                   const ItemAttributeData& itemAttributeData) {
  // Keeps at most one look per seat, so the search in AddNewOPC can't meet an outdated one.
  std::erase_if(avaInfoTemp, [&](auto& info) { return info.seatId == seat; });
  avaInfoTemp.push_back({seat, disp, equipWeaponItemNo, itemAttributeData, frameClock.realTime + looksLast});
}

// --- finding

FieldPlayerController* OPCManager::GetOPCBySeatId(SeatNo seat) const {
  return FindWhere(players, [&](auto& player) { return player && player->seatId == seat; });
}

FieldPlayerController* OPCManager::GetOPCByPlayerNo(int32_t playerNo) const {
  return FindWhere(players, [&](auto& player) { return player && player->playerNo == playerNo; });
}

std::vector<FieldPlayerController*> OPCManager::GetTeamMember() const {
  std::vector<FieldPlayerController*> team;
  for (auto& player : players) {
    if (player && PlayerController::inst && player->teamType == PlayerController::inst->teamType)
      team.push_back(player);
  }
  return team;
}

FieldPlayerController* OPCManager::GetFieldPlayerByScreenPosition(
    Vector2 scPos, float limDist, float adjustRadius, const Function<bool(FieldPlayerController&)>& condition) const {
  return PickOnScreen(players, scPos, limDist, adjustRadius, condition);
}

bool OPCManager::IsSpectator(std::optional<TeamType> team) const {
  // `m_playerType` is copied from the local player in the once-a-second pass, so it can lag behind
  // a team change. An empty `team` doesn't equal TeamType::Empty and gives false.
  return m_isPvpField && m_playerType != TeamType::Empty && team == TeamType::Empty;
}

void OPCManager::UpdateLifeBarPanel(bool updateName, bool updateIcon) {
  for (auto& player : players) {
    if (player) player->LifeBarUpdate(updateName, updateIcon);
  }
}

// --- leaving

void OPCManager::Remove(FieldPlayerController* character, bool ignoreParty) {
  if (!character || std::ranges::find(players, Ref(character)) == players.end()) return;
  if (ignoreParty && character->isPartyMember()) {
    // The character stays in the list, so GetOPCByPlayerNo still finds it, but its former seat
    // number no longer leads to it.
    character->seatId = 0;
    return;
  }
  std::erase_if(avaInfoTemp, [&](auto& info) { return info.seatId == character->seatId; });
  // Taken off the list before the event, so handlers can't look it up here any more, while the
  // object itself is destroyed only after they have run.
  std::erase(players, character);
  onRemove(character);
  Destroy(&character->object());
}

void OPCManager::Reset() {
  // Walks a copy, since Remove erases from `players` and would invalidate the iteration.
  for (auto& player : List(players)) Remove(player, false);
  players.clear();
  avaInfoTemp.clear();
}

// --- each frame

void OPCManager::OnUpdate() {
  PlayerController* local = PlayerController::inst;
  if (!local) return;
  for (auto& player : List(players)) {
    if (!player) continue;
    // Must come before IsInRange, which reads the stored distance instead of measuring again.
    player->toPlayerDistSqr(SquaredDistanceToPlayer(*player));
    if (!IsInRange(*player)) Remove(player, false);
  }
  if (frameClock.realTime >= opcExistUpdateWaitStartTime + passInterval) {
    opcExistUpdateWaitStartTime = frameClock.realTime;
    m_playerType = local->teamType;
    // Has to run before CreateDrawOPCList, which dereferences every entry without a check; this
    // call erases the empty references.
    UpdateExistOPCIdList();
    CreateDrawOPCList();
  }
  // A look whose character hasn't come within 30 seconds is dropped.
  std::erase_if(avaInfoTemp, [](auto& info) { return info.available <= frameClock.realTime; });
  if (spownOpcRoot) spownOpcRoot->active(!IsHomeOrLobby() || UIManager::isMatchingLobby());
}

bool OPCManager::IsInRange(const FieldPlayerController& character) {
  // Needs a local player; OnUpdate returns early when there is none.
  PlayerController& local = *PlayerController::inst;
  if (character.ignore_range_disp || character.isPartyMember()) return true;
  if (GameSystem::dungeonController && character.teamType == local.teamType) return true;
  // In a home or lobby this is false at any distance, so only the exceptions above keep a
  // character there. Both sides are squares, which saves a root.
  return !IsHomeOrLobby() && character.toPlayerDistSqr() <= local.sqr_xxxx_recieve_radius();
}

void OPCManager::UpdateExistOPCIdList() {
  std::erase_if(players, [](auto& player) { return !player; });
  // In an arena silence removes nobody, but the empty references are already gone by this point.
  if (GameSystem::isArena()) return;
  for (auto& player : List(players)) {
    if (frameClock.realTime - player->heartbeatTime > silence) Remove(player, false);
  }
}

// --- who is drawn

void OPCManager::CheckPvField() {
  auto* field = SceneManager::currentField();
  m_isPvpField = (field && field->field_rule != FieldVsRule::PvM) || GameSystem::isPvPvEDungeon();
  // `m_isPvpField` must be set before this line because GetDrawPersonNum reads it. Outside PvP
  // that gives 0 or 20, so the limit comes to 25.
  NetManager::inst->opcDispMaxCount = m_isPvpField ? MaxPvpPersonNum() : std::max(ordinaryLimit, GetDrawPersonNum());
}

int32_t OPCManager::MaxPvpPersonNum() const {
  // A local player on the Empty team counts as watching; with no local player the limit for
  // playing applies.
  bool watches = PlayerController::inst && PlayerController::inst->teamType == TeamType::Empty;
  return watches ? MAX_PVP_WATCH_PERSON_NUM : MAX_PVP_PLAY_PERSON_NUM;
}

int32_t OPCManager::GetDrawPersonNum() const {
  return m_isPvpField ? MaxPvpPersonNum() : IsHomeOrLobby() ? 0 : ordinaryDrawNum;
}

/// The nearest ones, and everybody of the staff. Where nobody else is drawn, the party is.
void OPCManager::CreateDrawOPCList() {
  CheckPvField();
  int32_t most = GetDrawPersonNum(), drawn = 0;
  // Nearest first, so the loop can hand out its places in order. This reorders `players` itself,
  // so the list keeps no order of arrival.
  if (most > 0) std::ranges::sort(players, {}, [](auto& player) { return player->toPlayerDistSqr(); });
  for (auto& player : players) {
    bool isNear = drawn < most && player->toPlayerDistSqr() < drawDistance * drawDistance;
    bool isSeen = player->eventstaff_type != 0 || (most > 0 ? isNear : player->isPartyMember());
    // Staff use up places too: with a limit of 20, a staff member third in line leaves 19 for
    // others, while one in 25th place is drawn on top of a full count.
    drawn += isSeen;
    // Calls RenderChange only when something differs. The hiding side also asks the model itself,
    // since that may still be rendering while the flag says otherwise.
    if (isSeen ? !player->isRendering : player->isRendering || player->IsModelRender()) player->RenderChange(isSeen);
  }
}
