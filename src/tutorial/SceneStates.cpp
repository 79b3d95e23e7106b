#include "tutorial/SceneStates.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/tutorial.h"
#include "field/GuideLineObject.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "resources/EffectManager.h"
#include "resources/UISoundManager.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

namespace {

constexpr float lookSpeed = 5, returnSpeed = 10, glideSpeed = 10;  // of the camera
constexpr float arrowHideDistance = 8, arrowTurnDistance = 0.32f;

template <class T>
SceneObject* Talk(const std::string& text) {
  if (text.empty()) return nullptr;
  T* talk = T::Create();
  talk->SetMessageInfo(Voice(text));
  return &talk->object();
}

SceneObject* ShowTitle(const std::string& text) {
  if (text.empty()) return nullptr;
  auto* title = UIUtil::CreateUI<Widget>("UGUI/Tutorial/TutorialTitlePanel", CanvasManager::Layer::SceneUI);
  SceneObject& panel = title->object();
  panel.GetBelow<Label>()->text(text);
  TweenAlpha::Begin(panel, 1, 0, 0.5f, 2.5f)->finished.Add(&panel, [&panel] { Destroy(&panel); });
  return &panel;
}

SceneObject* Finger(FocusObjectType type) {
  auto* finger = TutorialGuideCreate::CreateTapGuide(CanvasManager::instance().GetTutorialFocusObject(type));
  return finger ? &finger->object() : nullptr;
}

Task Fade(bool in) {
  IFadeView& fade = IFadeView::instance();
  bool isClear = fade.isIdle() || fade.isFadeIn();
  if (in && !isClear) fade.FadeIn(1);
  if (!in && isClear) fade.FadeOut(1);
  co_await Until([view = Ref(&fade)] { return !view || !view->isFading(); });
}

Task CloseMenu() {
  for (; GameSystem::nowWindowManager; co_await NextFrame()) {
    if (!GameSystem::nowWindowManager->canClose()) continue;
    GameSystem::nowWindowManager->CloseAll();
    GameSystem::nowWindowManager = nullptr;
  }
}

}  // namespace

PlayableState::PlayableState() : ActionState([] { SceneManager::invalidGamePlay(false); }) {}
UnplayableState::UnplayableState()
    : ActionState([] {
        PlayerController::inst->StopSkill(FieldPlayerController::StopSkillType::DeleteCollisionReserved);
        PlayerController::inst->DoIdling();
        SceneManager::invalidInput = true;
      }) {}
FinishEffectState::FinishEffectState()
    : WaitState(2, [] {
        PlayerController::inst->StartTutorialClear();
        UISoundManager::PlaySound(UISoundManager::SoundType::QuestClear);
      }) {}
PortalEffectState::PortalEffectState(Vector3 pos)
    : WaitState(4, [pos] {
        using Objects = PvPvEBattleRoyalObjectManager;
        CommonUtilBase::StartTask(
            Objects::CreateObjectDirectionEffect(pos, GameConstants::EffectPortalCompasTextID, 4));
      }) {}
FadeInState::FadeInState() : WaitTaskState([] { return Fade(true); }) {}
FadeOutState::FadeOutState() : WaitTaskState([] { return Fade(false); }) {}
CloseWindowState::CloseWindowState() : WaitTaskState(CloseMenu) {}

// --- words

std::string Voice(const std::string& text) { return fmt::format("<name={}>{}", Say(Text::TutorialVoice), text); }

MessageState::MessageState(std::string text)
    : ObjectLifeTimeState([text] { return Talk<PagedMessageWindowControl>(text); }) {}
MessageState3::MessageState3(std::string text)
    : ObjectState([text] { return Talk<PagedMessageWindowControl3>(text); }) {}
TitleState::TitleState(std::string text) : ObjectLifeTimeState([text] { return ShowTitle(text); }) {}

// --- hands

TapFingerState::TapFingerState(FocusObjectType type) : ObjectState([type] { return Finger(type); }) {}

LifeTimeTapFingerState::LifeTimeTapFingerState(FocusObjectType type, TutorialStatePtr lifeTimeState)
    : ObjectLifeTimeState([type] { return Finger(type); }), lifeTimeState(std::move(lifeTimeState)) {}
void LifeTimeTapFingerState::OnStart() {
  ObjectLifeTimeState::OnStart();
  if (!lifeTimeState) isFinish(true);
}
void LifeTimeTapFingerState::OnUpdate() {
  if (lifeTimeState && lifeTimeState->isFinish()) Remove();
  ObjectLifeTimeState::OnUpdate();
}

UIFocusFingerState::UIFocusFingerState(Function<SceneObject*()> target)
    : ObjectState([target = std::move(target)]() -> SceneObject* {
        auto* panel = target ? TutorialFocusCutout::Create(target()) : nullptr;
        return panel ? &panel->object() : nullptr;
      }) {}

void UIFocusFingerState::OnUpdate() {
  if (created) created->active(!created->Get<TutorialFocusCutout>()->isTargetCovered());
}

// --- the camera

CameraMoveState::CameraMoveState(Function<Vector3()> getPos)
    : ObjectState([] {
        SceneObject* look = SceneObject::Create("CameraLook");
        look->position(PlayerController::inst->object().position());
        PlayerController::inst->playerCamera->SetEventTarget(look, lookSpeed, false);
        return look;
      }),
      getPos(std::move(getPos)) {}
void CameraMoveState::OnUpdate() {
  if (!created) return;
  created->position(Lerp(created->position(), getPos(), Clamp01(frameClock.realDelta * glideSpeed)));
}
void CameraMoveState::OnFinish() {
  if (!created) return;
  Remove();
  PlayerController::inst->playerCamera->SetEventTarget(nullptr, returnSpeed, true);
}

// --- the way

GuideLineState::GuideLineState(GuideDestination dest)
    : ObjectState([] { return &SceneObject::Create("GuideLineObject")->Add<GuideLineObject>()->object(); }),
      dest(std::move(dest)) {}
void GuideLineState::OnStart() {
  ObjectState::OnStart();
  OnUpdate();
}
void GuideLineState::OnUpdate() {
  if (!created) return;
  auto to = dest();
  created->active(to.has_value());
  if (to) created->Get<GuideLineObject>()->Init(&PlayerController::inst->object(), *to);
}

void GuideEffectState::OnStart() { loading = EffectManager::instance()->StartEffect(effectId, 10, 0); }

void GuideEffectState::OnUpdate() {
  Ref<EffectController> effect = loading.ended() ? loading.result() : nullptr;
  if (!effect) return;
  effect->autoDestroy = false;
  auto to = dest();
  effect->object().active(to && Place(effect->object(), *to));
}

/// Also when it arrives only later.
void GuideEffectState::OnFinish() {
  CommonUtilBase::StartTask([](TaskHandle<Ref<EffectController>> loading) -> Task {
    Ref<EffectController> effect = co_await loading;
    if (effect && SceneManager::effectManager) EffectManager::instance()->RemoveEffect(effect.get());
  }(std::exchange(loading, {})));
}

bool ArrowGuideState::Place(SceneObject& arrow, Vector3 to) {
  Vector3 from = PlayerController::inst->object().position();
  float distance = Distance(from, to);
  arrow.position(from);
  if (distance > arrowTurnDistance) arrow.rotation(Quaternion::LookRotation({to.x - from.x, 0, to.z - from.z}));
  return distance > arrowHideDistance;
}
bool MarkerPlaceState::Place(SceneObject& marker, Vector3 to) {
  marker.position(to);
  return true;
}

// --- missions

MissionPanelState::MissionPanelState(TutorialMissionPanel::Missions missions)
    : ObjectState([missions = std::move(missions)] {
        auto* panel =
            UIUtil::CreateUI<TutorialMissionPanel>("UGUI/Tutorial/TutorialMissionPanel", CanvasManager::Layer::SceneUI);
        panel->CreateMissions(missions);
        if (auto* hud = UIManager::inst->mainUI.get()) hud->RegistPvpPanel(&panel->object());
        return &panel->object();
      }) {}

MissionDoState::MissionDoState(TutorialMissionPanel::Missions missions, TutorialStatePtr mission,
                               GuideDestination marker, bool withEffect) {
  TutorialSteps steps{std::make_shared<PlayableState>(), std::move(mission), std::make_shared<UnplayableState>()};
  if (withEffect) steps.push_back(std::make_shared<FinishEffectState>());
  coStates = {std::make_shared<MissionPanelState>(std::move(missions)),
              std::make_shared<ArrowGuideState>(std::move(marker)),
              std::make_shared<SequentialState>(std::move(steps))};
}
