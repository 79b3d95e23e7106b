#include "rooms/MatchingManager.h"

#include "api/BattleRoyal.h"
#include "api/CommonApi.h"
#include "api/Maps.h"
#include "api/Rooms.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "battleroyale/LobbyController.h"
#include "battleroyale/LobbyDialogs.h"
#include "core/CommonUtilBase.h"
#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ArenaData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "resources/UISoundManager.h"
#include "social/PartyManager.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/Toast.h"

namespace {

using UISound = UISoundManager::SoundType;

/// What the player is told when the server doesn't start a search.
const std::unordered_map<int32_t, TextKey> refusals{
    {GAMEAPIRESULT_MATCHING_RESULT_UNKNOWN_CONTENT, Text::DMatchingUI11},
    {GAMEAPIRESULT_MATCHING_RESULT_LOW_MONEY, Text::DMatchingUI12},
    {GAMEAPIRESULT_MATCHING_RESULT_NOT_PARTY_LEADER, Text::DMatchingUI13},
    {GAMEAPIRESULT_MATCHING_RESULT_PARTY_MEMBER_NOTFOUND, Text::DMatchingUI14},
    {GAMEAPIRESULT_MATCHING_RESULT_IS_SOLO_ONLY, Text::DMatchingUI15},
    {GAMEAPIRESULT_MATCHING_RESULT_BAG_OVER, Text::DMatchingUI16},
    {GAMEAPIRESULT_MATCHING_RESULT_INVALID_WEAPON, Text::DLobbyUI5},
    {GAMEAPIRESULT_MATCHING_RESULT_INVALID_RANK, Text::DMatchingUI17},
    {GAMEAPIRESULT_MATCHING_RESULT_EQUIP_BROKEN, Text::DMatchingUI18},
    {GAMEAPIRESULT_MATCHING_RESULT_LOW_INSPECTION, Text::DLobbyUI46},
    {GAMEAPIRESULT_MATCHING_RESULT_PENALTY, Text::DLobbyUI50},
    {GAMEAPIRESULT_MATCHING_RESULT_HIGH_INSPECTION, Text::DLobbyUI54},
    {GAMEAPIRESULT_MATCHING_RESULT_NOT_ALL_PREPARED, Text::DMatchingUI20},
    {GAMEAPIRESULT_MATCHING_RESULT_NEED_SEASON_EQUIP, Text::DLobbyUI68},
};

void TellCode(int32_t result) { Toast(Text::DMatchingUI6, fmt::format("{:08X}", result)); }

bool IsMaintenanceNear() {
  auto& schedule = GameSystem::inst->maintenanceScheduleManager;
  return schedule.reserved() && !CommonApi::isLastAuthGm &&
         schedule.startDate() - std::chrono::minutes(15) < SceneManager::serverTimeManager->SeverTime();
}

}  // namespace

bool MatchingManager::latestMatchingNow() {
  return GameSystem::inst && GameSystem::inst->matchingManager->state != MatchingState::Idle;
}

void MatchingManager::Update() {
  auto* party = PartyManager::inst.get();
  auto* player = PlayerController::inst.get();
  if (!party || !player) return;
  Set(available, !party->isPartyCreated() || party->leaderCharaNo() == player->playerStatus.charaNo,
      onChangedMatchingAvailable);
  if (latestMatchingNow() && !taskBlockGroup.CheckBlock(UpdateIsMatchingBlockKey)) {
    poll = CommonUtilBase::StartTask(Poll(this));
  }
}

void MatchingManager::Reset() {
  StopUpdateIsMatchingTask();
  latestMatchingState(MatchingState::Idle);
}

void MatchingManager::UpdateMap(const FieldElement* element) {
  Set(active, element && LobbyController::IsLobby(element->field_no), onChangedMatchingActive);
  if (active) GetMatchingState();
}

// --- how far the search is

Task MatchingManager::AskState(MatchingManager* self) {
  auto answer = co_await Exchange<MatchingGetStateResponsePacket>(MatchingGetStateRequest());
  if (!answer || self->state == MatchingState::RoomFound) co_return;
  self->latestMatchingState(answer->isMatchingNow ? MatchingState::MatchSearch : MatchingState::Idle);
}
TaskHandle<void> MatchingManager::GetMatchingState() { return CommonUtilBase::StartTask(AskState(this)); }

Task MatchingManager::Poll(MatchingManager* self) {
  auto busy = self->taskBlockGroup.Block(UpdateIsMatchingBlockKey);
  co_await AskState(self);
  if (self->latestMatchingNow()) co_await Seconds(5);
}

// --- beginning and ending it

bool MatchingManager::MatchingStart(PvpRoomMode roomMode, int32_t contentAnyId, bool is_quick_matching,
                                    bool dispMessage) {
  this->dispMessage = dispMessage;
  return TellServer(MatchingStartRequest{static_cast<int32_t>(roomMode), contentAnyId, is_quick_matching});
}

TaskHandle<std::shared_ptr<MatchingStartResponsePacket>> MatchingManager::MatchingStartExchange(PvpRoomMode roomMode,
                                                                                                int32_t contentAnyId,
                                                                                                bool is_quick_matching,
                                                                                                bool dispMessage) {
  this->dispMessage = dispMessage;
  MatchingStartRequest request{static_cast<int32_t>(roomMode), contentAnyId, is_quick_matching};
  return CommonUtilBase::StartTask([request]() -> TaskOf<std::shared_ptr<MatchingStartResponsePacket>> {
    co_return co_await Exchange<MatchingStartResponsePacket>(request);
  });
}

bool MatchingManager::MatchingCancel() {
  if (!TellServer(MatchingCancelRequest())) return false;
  latestMatchingState(MatchingState::Idle);
  return true;
}

void MatchingManager::ReceiveStartResult(const MatchingStartResponsePacket& packet) {
  bool isRunning = packet.result == GAMEAPIRESULT_OK || packet.result == GAMEAPIRESULT_MATCHING_RESULT_ALREADY_STARTED;
  if (state != MatchingState::RoomFound) {
    latestMatchingState(isRunning ? MatchingState::MatchSearch : MatchingState::Idle);
  }
  if (packet.result == GAMEAPIRESULT_OK) {
    if (dispMessage && packet.content_type == static_cast<int32_t>(PvpRoomMode::Dungeon)) {
      auto* mode = gr().pvPvEBattleRoyalData.Find(packet.content_any_id);
      if (!mode) return;
      if (mode->rankLimitMax < PlayerController::inst->playerStatus.pvpve_rank_info.rank) Toast(Text::DMatchingUI4);
    }
    UISoundManager::PlaySound(UISound::MatchingStart);
  } else if (packet.result == GAMEAPIRESULT_MATCHING_RESULT_ENTER_COUNT_OVER) {
    CommonUtilBase::StartTask(OfferEntry(this, packet.content_any_id));
  } else if (!isRunning) {
    auto refusal = refusals.find(packet.result);
    refusal == refusals.end() ? TellCode(packet.result) : Toast(refusal->second);
  }
}

/// One more may be bought for today, and is used at once.
Task MatchingManager::OfferEntry(MatchingManager* self, int32_t modeNo) {
  using Entries = PvPvEBattleRoyalEnterCountInfo;
  auto* mode = gr().pvPvEBattleRoyalData.Find(modeNo);
  auto counts = co_await CommonApi::PvPvEBattleRoyalGetEnterCountRequest();
  auto groups = counts ? counts->enter_count_info_array : std::vector<Entries>();
  auto entries = std::ranges::find(groups, mode ? mode->enterCountGroupId : 0, &Entries::enter_count_group_id);
  if (entries == groups.end()) {
    Toast(counts ? Text::DLobbyUI4 : Text::SystemUI1);
    co_return;
  }
  bool isWanted =
      co_await AnswerOf<bool>([&](auto answer) { return EnterCountRecoverDialog::Create(answer, *entries, 1); });
  if (!isWanted) co_return;
  auto bought = co_await CommonApi::PvPvEBattleRoyalResetEnterCountRequest(entries->enter_count_group_id, 1);
  co_await GameSystem::inst->gemManager->Update();
  if (bought && bought->result != GAMEAPIRESULT_OK) {
    TellCode(bought->result);
    co_return;
  }
  self->MatchingStart(PvpRoomMode::Dungeon, modeNo, false, true);  // without an answer it shows whether there is one
}

void MatchingManager::ReceiveMatchingResult(const MatchingResultResponsePacket& packet) {
  StopUpdateIsMatchingTask();
  if (packet.result == GAMEAPIRESULT_OK) {
    CommonUtilBase::StartTask(EnterRoom(this, packet.roomUid));
    return;
  }
  if (packet.result == GAMEAPIRESULT_MATCHING_RESULT_CANCEL_MODE_CHANGE) {
    Toast(Text::DLobbyUI61);
  } else if (packet.result != GAMEAPIRESULT_MATCHING_RESULT_CANCEL) {
    TellCode(packet.result);
  }
  latestMatchingState(MatchingState::Idle);
}

Task MatchingManager::EnterRoom(MatchingManager* self, int64_t roomUid) {
  self->latestMatchingState(MatchingState::RoomFound);
  SceneManager::invalidGamePlay(true);
  UIManager::MainUIVisible(false);
  UISoundManager::PlaySound(UISound::MatchingSuccess);
  co_await Seconds(2);
  CommonApi::PvpEnterMap(roomUid);
  UISoundManager::PlaySound(UISound::Transport);

  if (co_await CommonApi::IsOnTheWay() || self->state != MatchingState::RoomFound) co_return;
  NetManager::inst->ReloginStart();  // the room has gone, and the lobby has closed already
}

// --- the buttons

/// Who goes on tapping means the first tap, or what lay there before.
bool MatchingManager::TakeClick() {
  bool isNew = frameClock.realTime >= lastClickTime + 0.5;
  lastClickTime = std::max(lastClickTime, frameClock.realTime);
  return isNew;
}

void MatchingManager::OnClickMatchingButton(const PvPvEBattleRoyalElement& dungeonElement, bool isQuickMatch) {
  if (TakeClick()) StartOrCancel(PvpRoomMode::Dungeon, dungeonElement.id, isQuickMatch);
}

void MatchingManager::OnClickArenaMatchingButton(bool isQuickMatch) {
  if (!TakeClick()) return;
  PlayerStatus& status = PlayerController::inst->playerStatus;
  auto* rank = gr().arenaRankData.Find(status.pvpve_rank_info);
  if (!rank) {
    Toast(Text::DMatchingUI6, -1);
  } else if (status.MaxInspection() < rank->needInspection) {
    Toast(Text::DLobbyUI9, Format("{0:N0}", rank->needInspection));
  } else {
    StartOrCancel(PvpRoomMode::Arena, 0, isQuickMatch);
  }
}

void MatchingManager::StartOrCancel(PvpRoomMode mode, int32_t id, bool isQuickMatch) {
  if (!active || !available || state == MatchingState::RoomFound) return;
  if (state == MatchingState::MatchSearch) {
    MatchingCancel();
  } else if (IsMaintenanceNear()) {
    Toast(Text::DMatchingUI19, GameSystem::inst->maintenanceScheduleManager.startDate());
  } else {
    MatchingStart(mode, id, isQuickMatch, true);
  }
}
