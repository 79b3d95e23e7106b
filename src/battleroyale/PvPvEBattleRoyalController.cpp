#include "battleroyale/PvPvEBattleRoyalController.h"

#include "api/OwnCharacter.h"
#include "api/Rooms.h"
#include "battleroyale/PvPvEBattleRoyalCountPanel.h"
#include "battleroyale/PvPvEBattleRoyalPreparationController.h"
#include "battleroyale/PvPvEBattleRoyalSoloCountPanels.h"
#include "battleroyale/PvPvEBattleRoyalTitlePanel.h"
#include "battleroyale/PvPvEWatchingController.h"
#include "battleroyale/TutorialDungeonGuideManager.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "hud/PvPvEBlindEffectPanel.h"
#include "items/InventoryDataController.h"
#include "net/NetManager.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/CharacterStatus.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "settings/LocalRecords.h"
#include "skills/ShortCutManager.h"
#include "tutorial/MatchSimulation.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr double bagInterval = 30, killbagInterval = 60, playerDataInterval = 10;
constexpr const char* circleModel = "object/ofo0101_safezone02/ofo0101_safezone02";

double Elapsed(const PvpRoomDetailInfo& roomInfo) { return frameClock.realTime - roomInfo.getTime; }
double WholeTime(const PvpRoomDetailInfo& roomInfo) {
  return roomInfo.waitTime_sec + static_cast<double>(roomInfo.duration_sec);
}

void ForgetHits(FieldPlayerController& character) {
  character.attackCollisionManager->Dispose();
  character.SetSilhouetteColor();
}

}  // namespace

PvPvEBattleRoyalController::PvPvEBattleRoyalController()
    : subbag{InventoryType::PVPVE_IN_MEMORY_SUBBAG, bagInterval, &GameSystem::onPvPvEBattleRoyalSubbagAmountChanged,
             &GameSystem::onPvPvEBattleRoyalSubbagItemsChanged},
      pouch{InventoryType::PVPVE_IN_MEMORY_POUCH, bagInterval, &GameSystem::onPvPvEBattleRoyalPouchAmountChanged,
            &GameSystem::onPvPvEBattleRoyalPouchItemsChanged},
      killbag{InventoryType::PVPVE_IN_MEMORY_KILLBAG, killbagInterval, nullptr,
              &GameSystem::onPvPvEBattleRoyalKillbagItemsChanged},
      inventoryDataController(std::make_unique<InventoryDataController>(
          InventoryDataController::Types{subbag.type, pouch.type, killbag.type})),
      watchData(std::make_shared<WatchablePlayerDatas>()) {}
PvPvEBattleRoyalController::~PvPvEBattleRoyalController() = default;

// --- creation

Task PvPvEBattleRoyalController::Create(PvpRoomDetailInfo roomInfo) {
  const Element* mode = gr().pvPvEBattleRoyalData.Find(roomInfo.any_master_id);
  if (!mode) co_return;
  auto* floor = gr().pvPvEBattleRoyalFieldData.Find(mode->id, OwnField());
  if (!floor) co_return;
  Ref room = SceneObject::Create("PvPvEBattleRoyalController")->Add<PvPvEBattleRoyalController>();
  room->myRoomDetailInfo = roomInfo;
  room->battleRoyalElement = mode;
  room->battleRoyalFieldElement = floor;
  room->lastPlayBGM = SceneManager::bgm_name;  // the field's own plays, also for who comes back late
  if (room->IsMode(Element::Type::Tutorial)) {
    TutorialManager::SendKPI(TutorialManager::KPIProgress::ReachTutorialDungeon);
    PopUpConditionConfig::ResultDispedDungeonNo(0);
    // The match of the first lesson isn't a real one, and has other teachers.
    if (mode->id != DungeonControllerState::dungeonNo)
      room->object().Add<TutorialDungeonGuideManager>()->Init(roomInfo.room_uid);
  }
  if (roomInfo.waitTime_sec > Elapsed(roomInfo)) {
    room->state = PvState::Waiting;
    room->SetCountTime(roomInfo.getTime, roomInfo.waitTime_sec);
  } else {
    room->state = PvState::Playing;
    room->SetCountTime(roomInfo.getTime, WholeTime(roomInfo));
    room->countDownDisped = true;
    room->preparationsComplete = true;
    NetManager::inst->ClearInfoReqRetryWaitList();
    if (room->IsMode(Element::Type::Tutorial))
      TutorialManager::SendKPI(TutorialManager::KPIProgress::TutorialDungeonReady);
    TutorialDungeonGuideManager::StartDungeon();
  }
  room->SendOpeningRequests();
  co_await Until([room] { return !room || room->recievePlayerDataList; });
  if (!room) co_return;
  if (room->IsPlaying(PlayerController::inst->playerNo)) {
    room->StartTask(room->LoadCircle());
  } else {
    room->LeaveField();
    room->StartTask(room->ResultDisp());
  }
}

void PvPvEBattleRoyalController::SendOpeningRequests() {
  if (IsMode(Element::Type::Solo_Weapon)) {
    TellServer(PvPvEBattleRoyalPlayerDataRequestPacket());
    TellServer(PvPvEBattleRoyalWaveInfoRequestPacket());
    TellServer(RoomTimerInfoRequestPacket());
  } else if (IsMode(Element::Type::Solo_Gold)) {
    TellServer(PvPvEBattleRoyalPlayerDataRequestPacket());
    TellServer(PvPvEBattleRoyalClearConditionDataRequestPacket());
  } else {
    TellServer(PvPvEBattleRoyalCircleDataRequestPacket());
    TellServer(PvPvEBattleRoyalObjectDataRequestPacket());
    TellServer(PvPvEBattleRoyalPlayerDataRequestPacket());
    TellServer(PvPvEBattleRoyalArcanaGetInfoRequestPacket());
    TellServer(PvPvEBattleRoyalEndBossInfoRequestPacket());
    TellServer(MapFillGetRequestPacket());
    if (state == PvState::Waiting) TellServer(PvPvEBattleRoyalPreparationStatusDataRequestPacket());
  }
}

Task PvPvEBattleRoyalController::LoadCircle() {
  using Bundles = ResourceBundleManager;
  auto loaded = co_await Bundles::instance()->LoadResourceBundleObject(circleModel, Bundles::LoadPriority::Normal,
                                                                       Bundles::CacheLifeTime::Transient);
  if (!loaded) co_return;
  circleObject = loaded.asset.Create();
  if (circleObject) circleObject->active(false);
}

void PvPvEBattleRoyalController::OnCreated() {
  DungeonControllerSuperClass::OnCreated();
  nextPlayerDataGetTime = frameClock.realTime + playerDataInterval;
  constexpr auto layer = CanvasManager::Layer::ConditionEffect;
  darknessEffectPanel = &UIUtil::CreateUI<PvPvEBlindEffectPanel>(PvPvEBlindEffectPanel::path, layer)->object();
  safeCircleOutEffectPanel =
      CreateUI("UGUI/PvPvEBattleRoyal/PvPvESafeCircleOutPanel", CanvasManager::instance().GetLayer(layer));
  if (safeCircleOutEffectPanel) safeCircleOutEffectPanel->active(false);
}

void PvPvEBattleRoyalController::OnDestroyed() {
  DungeonControllerSuperClass::OnDestroyed();
  for (auto& panel : {darknessEffectPanel, safeCircleOutEffectPanel, circleObject}) {
    if (panel) Destroy(panel.get());
  }
  if (SoundManager::hasInstance()) SoundManager::instance()->soundConfig->Load();
  ForgetBossTexts();
  if (!EffectManager::existInstance()) return;
  for (auto& [boss, area] : endBossAreaObj) EffectManager::instance()->RemoveEffect(area.get());
}

void PvPvEBattleRoyalController::OnUpdate() {
  DungeonControllerSuperClass::OnUpdate();
  UpdateDamageArea();
  UpdatePlayingBGM();
}

// --- how it differs from other rooms

float PvPvEBattleRoyalController::countDownStartTime() const { return gr().constData.dungeonCountDownStartTime(); }
float PvPvEBattleRoyalController::countDownEmotionStartTime() const {
  return gr().constData.dungeonCountDownEmotionStartTime();
}
bool PvPvEBattleRoyalController::isWarpEmotioningTime() const {
  return state == PvState::Waiting && static_cast<float>(GetCountTime()) <= countDownEmotionStartTime();
}
float PvPvEBattleRoyalController::countDownUIStartTime() const {
  if (!battleRoyalElement || (IsMode(Element::Type::Solo_Weapon) && state != PvState::Playing)) return -1;
  return isSoloDungeon() ? 3 : 5;
}
Vector3 PvPvEBattleRoyalController::CameraAngleOffset() const {
  return isSoloDungeon() ? Vector3() : DungeonControllerSuperClass::CameraAngleOffset();
}
SceneObject* PvPvEBattleRoyalController::GetTutorialFocusObject(FocusObjectType type) {
  return countPanel ? countPanel->GetTutorialFocusObject(type) : nullptr;
}

// --- before the start

void PvPvEBattleRoyalController::WaitingStateExec() {
  CountUICreate();
  CreatePreparationUI();
  float left = GetCountTimeRaw();
  if (left > countDownEmotionStartTime()) return CountDownEffectExec();
  CountDownToStart(left);
  if (countPanel) countPanel->OnUpdatePreparationCompleteCount(0, 0);
  CountDownEffectExec();
}

void PvPvEBattleRoyalController::CreatePreparationUI() {
  if (preparationsComplete || preparing) return;
  preparing = true;
  auto closed = [room = Ref(this)] {
    if (room) room->ClosePreparation();
  };
  if (!isSoloDungeon()) {
    auto* opened = PvPvEBattleRoyalPreparationController::Create(closed, battleRoyalElement, false);
    if (preparing) preparationController = opened;
    return;
  }
  auto* panel = PvPvEBattleRoyalTitlePanel::Create(closed, *battleRoyalElement, *battleRoyalFieldElement);
  if (!panel) return;
  preparationController = panel;
  CreateDialog(DialogType::Prepare, [panel = Ref(panel)] { return panel ? &panel->object() : nullptr; });
}

void PvPvEBattleRoyalController::ClosePreparation() {
  preparationController = nullptr;
  preparing = false;
  if (std::exchange(preparationsComplete, true)) return;
  if (IsMode(Element::Type::Tutorial)) TutorialManager::SendKPI(TutorialManager::KPIProgress::TutorialDungeonReady);
}

void PvPvEBattleRoyalController::CountUICreate() {
  if (countObj()) return;
  if (IsMode(Element::Type::Solo_Weapon)) {
    countPanel = PvPvEBattleRoyalSoloTowerCountPanel::Create(this);
  } else if (isSoloDungeon()) {
    countPanel = PvPvEBattleRoyalSoloCountPanel::Create(this);
  } else {
    countPanel = PvPvEBattleRoyalCountPanel::Create(this);
  }
  countPanel->RoomInfoUpdate(myRoomDetailInfo);
  countPanel->UpdatePlayerDatas(players);
  if (towerWaveInfoPacket) countPanel->OnUpdateTowerWave(*towerWaveInfoPacket);
  countPanel->OnUpdateClearCondition(clearCondition);
  if (UIManager::inst && UIManager::inst->mainUI) UIManager::inst->mainUI->RegistPvpPanel(countObj());
}

void PvPvEBattleRoyalController::RoomInfoUpdate(const PvpRoomDetailInfo& info) {
  DungeonControllerSuperClass::RoomInfoUpdate(info);
  if (state == PvState::Playing) SetCountTime(info.getTime, WholeTime(info));
  // The waiting time only ever gets shorter.
  if (state == PvState::Waiting && countRemainSec > info.waitTime_sec) SetCountTime(info.getTime, info.waitTime_sec);
  if (countPanel) countPanel->RoomInfoUpdate(info);
}

// --- the match

void PvPvEBattleRoyalController::PlayingStateExec() {
  if (!preparationsComplete) {
    Ref open = std::exchange(preparationController, nullptr);
    ClosePreparation();
    if (open) open->Close();
  }
  CountUICreate();
  if (nextPlayerDataGetTime < frameClock.realTime) {
    TellServer(PvPvEBattleRoyalPlayerDataRequestPacket());
    nextPlayerDataGetTime = frameClock.realTime + playerDataInterval;
  }
  for (MatchBag* bag : {&subbag, &pouch, &killbag}) {
    if (bag->IsDue()) Reload(*bag);
  }
}

void PvPvEBattleRoyalController::BattleStartUICreate() {
  if (!std::exchange(countDownDisped, true)) DungeonControllerSuperClass::BattleStartUICreate();
}

void PvPvEBattleRoyalController::StartPlaying() {
  state = PvState::Playing;
  SetCountTime(frameClock.realTime, myRoomDetailInfo.duration_sec);
  BattleStartUICreate();
  CountUICreate();
  if (countPanel) countPanel->OnUpdatePreparationCompleteCount(0, 0);
  ShortCutManager::m_inst->ClearCoolTimeInfo();
  ForgetHits(*PlayerController::inst);
  GameSystem::inst->attackCollisionManager->Dispose();
  for (auto& other : OPCManager::inst->opcList()) {
    if (other) ForgetHits(*other);
  }
  NetManager::inst->ClearInfoReqRetryWaitList();
  SceneManager::invalidGamePlay(false);
  TutorialDungeonGuideManager::StartDungeon();
}

void PvPvEBattleRoyalController::ResponseNotify(PvpNotifyType type) {
  if (type == PvpNotifyType_CountDownStart) SetCountTime(frameClock.realTime, countDownStartTime());
  if (type == PvpNotifyType_Finish) OnPlayerFinish(false);
  if (type == PvpNotifyType_Start) StartPlaying();
  if (countPanel) countPanel->ResponseNotify(type);
}

// --- music

std::string PvPvEBattleRoyalController::GetInitialBgmNameOrNull(float remainTime) {
  std::string name;
  for (auto& [seconds, music] : gr().constData.dungeonBGMOverrides()) {
    if (seconds >= remainTime) name = music;
  }
  return name;
}

std::string PvPvEBattleRoyalController::GetInitialBgmNameOrNull(const PvpRoomDetailInfo& roomDetail) {
  if (roomDetail.waitTime_sec > Elapsed(roomDetail)) return {};
  return GetInitialBgmNameOrNull(static_cast<float>(WholeTime(roomDetail) - Elapsed(roomDetail)));
}

std::string PvPvEBattleRoyalController::AddUniqueBgmNamesToList(std::vector<std::string>& list,
                                                                const PvpRoomDetailInfo& roomDetail) {
  auto add = [&](const std::string& name) {
    if (!name.empty() && !std::ranges::count(list, name)) list.push_back(name);
  };
  double left = WholeTime(roomDetail) - Elapsed(roomDetail);
  for (auto& [seconds, music] : gr().constData.dungeonBGMOverrides()) {
    if (seconds < left) add(music);
  }
  add(gr().constData.resulBGM_Win());
  add(gr().constData.resulBGM_Lose());
  std::string first = GetInitialBgmNameOrNull(roomDetail);
  add(first);
  return first;
}

void PvPvEBattleRoyalController::UpdatePlayingBGM() {
  if (!SceneManager::currentField() || !isPlayingOrWatching()) return;
  std::string name = GetInitialBgmNameOrNull(GetCountTimeRaw());
  if (name.empty()) name = SceneManager::bgm_name;
  if (!name.empty() && name != std::exchange(lastPlayBGM, name)) SoundManager::instance()->BgmCrossFade(name);
}
