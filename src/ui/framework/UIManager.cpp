#include "ui/framework/UIManager.h"

#include "api/Maps.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "battleroyale/LobbyController.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Input.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/HomeUI.h"
#include "hud/MainUI.h"
#include "hud/OverheadPanelRoot.h"
#include "net/AskServer.h"
#include "net/messages/BattleRoyalMatch.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "rooms/MatchingManager.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/UIEffects.h"
#include "ui/widgets/dialogs/PauseFilter.h"

void UIManager::OnCreated() {
  inst = this;
  object().SurviveScenes();
  tapEffect = TapEffect::Create();
  pauseFilter = PauseFilter::Create([] { visibleForPause(!visibleForPause()); });
  pauseFilter->object().active(false);
  if (PadInput::inst) {
    PadInput::inst->pauseFilterAction = Bound<bool>(this, [](bool added) {
      if (!added) visibleForPause(false);
    });
  }
}

void UIManager::OnUpdate() {
  UpdateMenuSelect();
  UpdateTapEffect();
  bool playing = mainUI && IsOnline();
  if (playing && PadInput::GetButtonUp(PadInput::ActionType::Pause)) visibleForPause(!visibleForPause());
}

// --- the main UI

void UIManager::CreateMainUI(const FieldElement* field) {
  if (mainUI) {
    mainUI->UnregistEvent();
    Destroy(&mainUI->object());
  }
  bool atHome = !field || field->isHomeOrLobby();
  mainUI = atHome ? static_cast<IMainUI*>(HomeUI::Create()) : MainUI::Create();
  mainUI->RegistEvent();
  SetMainUIVisible();
}

void UIManager::SetMainUIVisible() {
  if (!inst) return;
  bool seen = _mainUIVisible && _visibleForScreenshot && _visibleForPause;
  if (Ref<IMainUI> ui = inst->mainUI) {
    if (seen != ui->active() && ShortCutManager::m_inst) ShortCutManager::m_inst->AllButtonCancel();
    ui->active(seen);
    if (!seen) inst->SetMainUIMenuSelectMode(false);
  }
  inst->onMainUIVisiblityChanged(seen);
}

void UIManager::visibleForScreenshot(bool value) {
  _visibleForScreenshot = value;
  constexpr int32_t allButEffectsAndCopyright = 0x7fff7ff7;
  CanvasManager::instance().SetLayerVisible(allButEffectsAndCopyright, value);
}

void UIManager::visibleForPause(bool value) {
  _visibleForPause = value;
  if (inst && inst->pauseFilter) inst->pauseFilter->object().active(!value);
  SetMainUIVisible();
}

void UIManager::fullScreenUINotification(bool value) {
  if (std::exchange(_fullScreenUINotification, value) == value) return;
  if (GameSystem::dungeonController) TellServer(PvPvEBattleRoyalNoticeUIOpenRequestPacket{value});
}

bool UIManager::MainUIFocused() {
  UIPanel* focused = CanvasManager::instance().focusedUIPanel();
  return _mainUIVisible && focused && focused->object().Get<IMainUI>();
}

bool UIManager::MainUIPlays() { return MainUIFocused() && inst->mainUI->controlPadEnable(); }

void UIManager::SetMainUIMenuSelectMode(bool enable) {
  if (!mainUI) return;
  EventSystem::current().Select(enable ? mainUI->GetFirstFocusObject() : nullptr);
  mainUI->controlPadEnable(!enable);
}

void UIManager::UpdateMenuSelect() {
  if (!mainUI) return;
  bool plays = mainUI->controlPadEnable(), focused = MainUIFocused();
  if (!plays && focused && PadInput::inst->isTouchMode() && dynamic_cast<MainUI*>(mainUI.get())) {
    return SetMainUIMenuSelectMode(false);  // who has put the keys aside in the field wants to fight on
  }
  if (focused && !SceneManager::invalidInput && PadInput::GetButtonUp(PadInput::ActionType::Menu)) {
    SetMainUIMenuSelectMode(plays);
  } else if (focused && plays == (EventSystem::current().selected() != nullptr)) {
    SetMainUIMenuSelectMode(!plays);  // a touch changes nothing of the mode
  }
}

void UIManager::UpdateTapEffect() {
  if (!tapEffect) return;
  for (const Touch& touch : Input::touches()) {
    if (touch.phase == Touch::Phase::Began) return tapEffect->Emit(touch.position);
  }
  if (Input::Pressed(Key::Mouse0)) tapEffect->Emit(Input::mouse());
}

// --- its parts

bool UIManager::menuActive() { return inst->mainUI->menuActive(); }
void UIManager::menuActive(bool value) {
  inst->mainUI->menuActive(value);
  inst->mainUI->CheckMenuButtonEnable();
}
bool UIManager::chatActive() { return inst->mainUI->chatActive(); }
void UIManager::chatActive(bool value) { inst->mainUI->chatActive(value); }
bool UIManager::statusActive() { return inst->mainUI->statusActive(); }
void UIManager::statusActive(bool value) { inst->mainUI->statusActive(value); }
bool UIManager::skillActive() { return inst->mainUI->skillActive(); }
void UIManager::skillActive(bool value) { inst->mainUI->skillActive(value); }
bool UIManager::stickActive() { return inst->mainUI->stickActive(); }
void UIManager::stickActive(bool value) { inst->mainUI->stickActive(value); }
bool UIManager::touchScreenActive() { return inst->mainUI->touchScreenActive(); }
void UIManager::touchScreenActive(bool value) { inst->mainUI->touchScreenActive(value); }
bool UIManager::dungeonPanelActive() { return inst->mainUI->dungeonPanelActive(); }
void UIManager::dungeonPanelActive(bool value) { inst->mainUI->dungeonPanelActive(value); }

// --- what else lies on the screen

void UIManager::CreateOverheadUI() { overheadRoot = OverheadPanelRoot::Create(); }

void UIManager::SetMatchingState(int32_t state) {
  using State = MatchingManager::MatchingState;
  bool found = state == static_cast<int32_t>(State::RoomFound);
  if (found || state == static_cast<int32_t>(State::MatchSearch)) {
    if (!matchingMessage) {
      auto& notices = *CanvasManager::instance().GetLayer(CanvasManager::Layer::Notify);
      for (auto* former : notices.GetAllBelow<MatchingMessage>()) Destroy(&former->object());  // it is just leaving
      matchingMessage = UIUtil::CreateUI<MatchingMessage>("UGUI/Lobby/MatchingMessage", CanvasManager::Layer::Notify);
    }
    matchingMessage->isFoundRoom(found);
  } else if (matchingMessage) {
    matchingMessage->isFoundRoom() ? Destroy(&matchingMessage->object()) : matchingMessage->Cancelled();
    matchingMessage = nullptr;
  }
}

LobbyController* UIManager::lobbyController() {
  return dynamic_cast<LobbyController*>(GameSystem::nowWindowManager.get());
}

void UIManager::SetExistAction(Function<void()> action) {
  existAction = std::move(action);
  onCanExistChanged(canExist());
}

void UIManager::CreateExitButton(Function<void()> action) {
  if (!inst) return;
  inst->SetExistAction(action ? std::move(action) : &CommonApi::ExitRoomStart);
}

void UIManager::DestroyExitButton() {
  if (inst && inst->canExist()) inst->SetExistAction({});
}

// --- what is destroyed when the player leaves

void UIManager::AddDeleteUIObject(SceneObject* object, bool deleteConnectionLost) {
  std::erase_if(DeleteUIList, [](auto& entry) { return !entry.go; });
  DeleteUIList.push_back({object, deleteConnectionLost});
}

void UIManager::RemoveDeleteUIObject(SceneObject* object) {
  std::erase_if(DeleteUIList, [=](auto& entry) { return !entry.go || entry.go == object; });
}

void UIManager::AllDeleteUIObject(bool lostConnection) {
  // Destroying one may add or remove others.
  for (auto& [object, deleteConnectionLost] : std::vector(DeleteUIList)) {
    if (object && (!lostConnection || deleteConnectionLost)) Destroy(object.get());
  }
  std::erase_if(DeleteUIList, [](auto& entry) { return !entry.go; });
}

void UIManager::AllUIDelete() {
  AllDeleteUIObject(false);
  CanvasManager::instance().Reset();
  if (GameSystem::nowWindowManager) Destroy(&GameSystem::nowWindowManager->object());
  fullScreenUINotification(false);
  if (!PlayerController::inst || !PlayerController::inst->isDead) MainUIVisible(true);
  CommonUtilBase::DeleteConnectDialog();
}

// --- the places behind menus

namespace {

struct Pose {
  Vector3 cameraPosition, cameraRotation, playerPosition, playerRotation, memberOffset;
};

Pose HomePose() {
  auto& c = gr().constData;
  return {c.homeCameraPosition(), c.homeCameraAngle(), c.homePlayerPosition(), c.homePlayerAngle(), {}};
}
Pose LobbyPose() {
  auto& c = gr().constData;
  return {c.lobbyCameraPosition(), c.lobbyCameraAngle(), c.lobbyPlayerPosition(), c.lobbyPlayerAngle(),
          c.lobbyPlayerOffset()};
}
Pose PreparationPose() {
  auto& c = gr().constData;
  return {c.pvPvEPreparationCameraPosition(), c.pvPvEPreparationCameraAngle(), c.pvPvEPreparationPlayerPosition(),
          c.pvPvEPreparationPlayerAngle(), c.pvPvEPreparationPlayerOffset()};
}
Pose ResultPose() {
  auto& c = gr().constData;
  return {c.arenaResultCameraPosition(), c.arenaResultCameraAngle(), c.arenaResultPlayerPosition(),
          c.arenaResultPlayerAngle(), c.arenaResultPlayerOffset()};
}

Pose CurrentPose() {
  if (auto& room = GameSystem::dungeonController) {
    if (room->enablePreparationCamera()) return PreparationPose();
    if (room->enableResultCamera()) return ResultPose();
  }
  return UIManager::isMatchingLobby() ? LobbyPose() : HomePose();
}

Vector3 MemberPosition(const Pose& pose, int32_t index) {
  int32_t steps = (index + 1) / 2;
  return pose.playerPosition + pose.memberOffset * static_cast<float>(index % 2 ? steps : -steps);
}

}  // namespace

Vector3 UIManager::cameraPosition() { return CurrentPose().cameraPosition; }
Vector3 UIManager::cameraRotation() { return CurrentPose().cameraRotation; }
Vector3 UIManager::playerPosition() { return CurrentPose().playerPosition; }
Vector3 UIManager::playerRotation() { return CurrentPose().playerRotation; }
Vector3 UIManager::GetLobbyPartyMemberPosition(int32_t index) { return MemberPosition(LobbyPose(), index); }
Vector3 UIManager::GetPrepareTeamMemberPosition(int32_t index) { return MemberPosition(PreparationPose(), index); }
Vector3 UIManager::GetArenaResultTeamMemberPosition(int32_t index) { return MemberPosition(ResultPose(), index); }
