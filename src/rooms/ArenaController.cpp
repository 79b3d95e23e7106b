#include "rooms/ArenaController.h"

#include "api/Containers.h"
#include "app/GameSystem.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerManager.h"
#include "field/HomePointReturnControl.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "hud/PvPvEBlindEffectPanel.h"
#include "items/DurabilityDialogs.h"
#include "net/AskServer.h"
#include "net/messages/BattleRoyalItems.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

// --- how it differs from other rooms

float ArenaController::countDownStartTime() const { return gr().constData.arenaCountDownStartTime(); }
float ArenaController::countDownEmotionStartTime() const { return gr().constData.dungeonCountDownEmotionStartTime(); }
bool ArenaController::isWarpEmotioningTime() const {
  return state == PvState::Waiting && static_cast<float>(GetCountTime()) <= countDownEmotionStartTime();
}
SceneObject* ArenaController::GetTutorialFocusObject(FocusObjectType type) {
  return countPanel ? countPanel->GetTutorialFocusObject(type) : nullptr;
}

void ArenaController::OnCreated() {
  DungeonControllerSuperClass::OnCreated();
  nextPlayerDataGetTime = frameClock.realTime + PlayerDataGetInterval;
  darknessEffectPanel =
      &UIUtil::CreateUI<PvPvEBlindEffectPanel>(PvPvEBlindEffectPanel::path, CanvasManager::Layer::ConditionEffect)
           ->object();
  _enablePotionItem = gr().constData.GetValue("Arena_PotionNumMax", 3) > 0;
  if (!_enablePotionItem) return;
  auto items = gr().constData.dungeonShortcutItemNos();
  if (!items.empty()) dummyPouch.push_back({.itemUniqueNo = 1, .itemNo = items[0]});
  NetManager& net = *NetManager::inst;
  net.requestPacketModifer = [this](const AnyRequest& request) { return SendPacketModify(request); };
  net.externalSendBuffer = [this] { return ExtraSendPacket(); };
  net.receivePacketModifer = [this](int32_t type, const PacketPtr& packet) {
    return ReceivePacketModify(type, packet);
  };
  net.externalReceiveBuffer = [this] { return ExtraReceivePacket(); };
}

void ArenaController::OnDestroyed() {
  DungeonControllerSuperClass::OnDestroyed();
  if (darknessEffectPanel) Destroy(darknessEffectPanel.get());
  SoundManager::instance()->soundConfig->Load();
  if (!_enablePotionItem || !NetManager::inst) return;
  NetManager::inst->requestPacketModifer = [](const AnyRequest& request) { return request; };
  NetManager::inst->externalSendBuffer = {};
  NetManager::inst->receivePacketModifer = [](int32_t, const PacketPtr& packet) { return packet; };
  NetManager::inst->externalReceiveBuffer = {};
}

// --- the potion

AnyRequest ArenaController::SendPacketModify(const AnyRequest& request) {
  auto* use = dynamic_cast<const Request<PvPvEBattleRoyalUseItemRequestPacket>*>(&*request);
  if (!use || dummyPouch.empty() || use->message.item_no != dummyPouch[0].itemNo) return request;
  potionUseRequest = true;
  return {};
}

AnyRequest ArenaController::ExtraSendPacket() {
  return std::exchange(potionUseRequest, false) ? PotionRequest() : AnyRequest();
}

PacketPtr ArenaController::ReceivePacketModify(int32_t, const PacketPtr& packet) {
  auto answer = PotionAnswer(packet);
  if (answer && !dummyPouch.empty()) {
    potionUseResponse = answer;
    OnUpdatePotionCount(answer->second);
  }
  return packet;
}

NetManager::ReceivePacketInfo ArenaController::ExtraReceivePacket() {
  auto answer = std::exchange(potionUseResponse, std::nullopt);
  if (!answer) return {};
  using Used = PvPvEBattleRoyalUseItemResponsePacket;
  return {Used::packetId, std::make_shared<Response<Used>>(
                              Used{.result = answer->first == GAMEAPIRESULT_OK ? GAMEAPIRESULT_OK : ServerApiResult(),
                                   .item_no = dummyPouch.empty() ? 0 : dummyPouch[0].itemNo,
                                   .result_item_count = answer->second})};
}

void ArenaController::OnUpdatePotionCount(int32_t count) {
  if (!dummyPouch.empty()) dummyPouch[0].itemCount = count;
}

void ArenaController::ShowPouch() { GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged(dummyPouch); }

// --- before and during the battle

double ArenaController::SecondsLeft(const PvpRoomDetailInfo& roomInfo) {
  return roomInfo.waitTime_sec - (frameClock.realTime - roomInfo.getTime);
}

void ArenaController::RoomInfoUpdate(const PvpRoomDetailInfo& info) {
  DungeonControllerSuperClass::RoomInfoUpdate(info);
  // The waiting time only ever gets shorter.
  if (state == PvState::Waiting && countRemainSec > info.waitTime_sec) SetCountTime(info.getTime, info.waitTime_sec);
  if (countPanel) countPanel->RoomInfoUpdate(info);
}

void ArenaController::CountUICreate() {
  if (countObj()) return;
  countPanel = MakeCountPanel();
  countPanel->RoomInfoUpdate(myRoomDetailInfo);
  if (UIManager::inst && UIManager::inst->mainUI) UIManager::inst->mainUI->RegistPvpPanel(countObj());
}

void ArenaController::BattleStartUICreate() {
  if (!std::exchange(countDownDisped, true)) DungeonControllerSuperClass::BattleStartUICreate();
}

bool ArenaController::CountDown() {
  float left = GetCountTimeRaw();
  if (left <= countDownEmotionStartTime()) CountDownToStart(left);
  return left <= 0;
}

void ArenaController::PlayingStateExec() {
  CountUICreate();
  if (nextPlayerDataGetTime >= frameClock.realTime) return;
  TellServer(PlayerDataRequest());
  nextPlayerDataGetTime = frameClock.realTime + PlayerDataGetInterval;
}

void ArenaController::ResponseNotify(PvpNotifyType in_type) {
  if (in_type == PvpNotifyType_CountDownStart) {
    SetCountTime(frameClock.realTime, countDownStartTime());
  } else if (in_type == PvpNotifyType_Finish) {
    if (isUpToPlaying()) StartTask(PlayerFinishTask());
  } else if (in_type == PvpNotifyType_Start) {
    state = PvState::Playing;
    OnBattleStart();
    CountUICreate();
    PlayerController::inst->SetSilhouetteColor();
    for (auto& other : OPCManager::inst->opcList()) {
      if (!other) continue;
      other->attackCollisionManager->Dispose();
      other->SetSilhouetteColor();
    }
    NetManager::inst->ClearInfoReqRetryWaitList();
    SceneManager::invalidGamePlay(false);
  }
  if (countPanel) countPanel->ResponseNotify(in_type);
}

// --- the end

void ArenaController::OnPlayerFinish(const ArenaResultEventPacket& packet) {
  resultResponse = packet;
  if (isUpToPlaying()) StartTask(PlayerFinishTask());
}

Task ArenaController::PlayerFinishTask() {
  state = PvState::Finish;
  BattleFinishUICreate();
  co_await SlowMotion();
  StartTask(ResultDisp());
}

void ArenaController::LeaveBattle() {
  state = PvState::Result;
  CountUIDelete();
  ClearDialog();
  LeaveField();
}

void ArenaController::SkipToResult() {
  LeaveBattle();
  StartTask(ResultDisp());
}

Task ArenaController::ShowOutcome() {
  QuietenField();
  if (!resultResponse) co_return ExitExec();
  bool win = resultResponse->arena_result == ArenaResultEventPacket::ArenaResult::WIN;
  PoseForResult(win);
  auto listing = CommonApi::GetEquipItemListStart();
  ChangeResultBGM(win);
  co_await Seconds(1.5);
  co_await ShowResult();
  auto equipment = co_await listing;
  auto& durability = resultResponse->new_old_durability_info;
  co_await Gone(Ref(DurabilityReduceController::Create(equipment, durability)));
  co_await Gone(Ref(DurabilityBrokenController::Create(equipment, durability)));
  NetManager::inst->isDamageAnnul(false);
  SceneManager::invalidGamePlay(false);
  ExitExec();
}

void ArenaController::QuietenField() {
  SoundManager::instance()->soundConfig->isMuteSe(true);
  SoundManager::instance()->BgmAmbientSoundFadeOut(1);
  PlayerController& player = *PlayerController::inst;
  if (player.isDead) player.ReviveNoEffect(100);
  player.StartIdling();
  auto& deathDialog = NetManager::inst->returnHomeDialog;
  if (deathDialog) Destroy(&deathDialog->object());
}

void ArenaController::PoseForResult(bool win) {
  auto pose = [&](FieldPlayerController& character, Vector3 place) {
    character.SetMoveImmediate(place, UIManager::playerRotation());
    character.SetEmotionStartFrom(win ? character.arenaWinEmotionNo : character.arenaLoseEmotionNo, 0);
  };
  pose(*PlayerController::inst, UIManager::playerPosition());
  auto team = OPCManager::inst->GetTeamMember();
  for (size_t i = 0; i < team.size(); ++i) {
    if (team[i]->isDead) team[i]->ReviveNoEffect(100);
    team[i]->StartIdling();
    pose(*team[i], UIManager::GetArenaResultTeamMemberPosition(static_cast<int32_t>(i) + 1));
  }
  for (auto& other : OPCManager::List(OPCManager::inst->opcList())) {
    if (other && !std::ranges::count(team, other.get())) OPCManager::inst->Remove(other.get(), true);
  }
}
