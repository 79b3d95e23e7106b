/*
 * Carries an object of the field from its placement to the end of an interaction. Init sets the
 * place and takes over the server's state; StartInteract, UpdateInteract and FinishInteract or
 * CancelInteract then run the player's progress. Finishing is a request: sounds, effects and bag
 * updates follow when the server has answered with OK. Models load in the background, so the code
 * that sets state also works without one, and SetModel applies the present state when the model
 * arrives.
 */
#include "battleroyale/PvPvEBattleRoyalObjectController.h"

#include "api/BattleRoyal.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "net/AskServer.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"

namespace {

// Asked for the finish effects alone; the sound and the message of ShowFinish come at any quality.
bool ShowsEffects() {
  return SceneManager::inst->graphicConfig.GetEffectQualityType(PlayerController::inst.get()) !=
         GraphicConfig::QualityType::None;
}

}  // namespace

void PvPvEBattleRoyalObjectController::isRendering(bool value) {
  // Acts on changes only, which is why SetModel has to apply the current value itself to a model
  // that arrives later.
  if (std::exchange(rendering, value) != value) ApplyIsRendering(value);
}

void PvPvEBattleRoyalObjectController::SetPlace(Vector3 value) {
  // Kept beside the object's own position, because distances and pins are worked out from it; the
  // two have to be set together.
  place = value;
  object().position(value);
}

// --- placing it

void PvPvEBattleRoyalObjectController::Init(const Element& element, const PvPvEBattleRoyalObjectData& data) {
  using Kind = Element::ObjectType;
  this->element = &element;
  Vector3 at = data.pop_pos;
  // Bodies are put on the ground, while other types stay exactly where the server says. If ground
  // is found, the body is also moved out of a trap when there is a spot for it, and stays put when
  // there is none. Without ground, the nearest ground position is looked for instead.
  if (element.type == Kind::DeadBodyPlayer || element.type == Kind::DeadBodyMob) {
    if (auto ground = CommonUtilBase::GetGroundHeight(at, 1000)) {
      at.y = *ground;
      at = SceneManager::battleRoyalObjectManager->FindTrapOutsidePosition(at).value_or(at);
    } else {
      CommonUtilBase::GetNearGroundPosition(at);
    }
  }
  SetPlace(at);
  // Unless the element fixes its angle, the camera's offset is added: an offset of 45 around the
  // vertical axis and an angle of 90 give 135.
  Vector3 offset = element.isFixAngle ? Vector3() : GameSystem::cameraAngleOffset();
  object().rotation(Quaternion::Euler(offset + Vector3{0, data.angle, 0}));
  // A virtual call: a kind that overrides this overload gets its turn here, with the element and
  // the place already set.
  Init(data);
}

// Drops an interaction that is under way. SetModelState comes last, because the clip depends on
// both the status and isIntaracting.
void PvPvEBattleRoyalObjectController::Init(const PvPvEBattleRoyalObjectData& data) {
  uid = data.object_id;
  status(data.object_status);
  isIntaracting = false;
  interactProgressSec = 0;
  keeperMobSessionNoList = data.keeper_mob_session_no_list;
  SetModelState();
}

// --- acting on it

bool PvPvEBattleRoyalObjectController::isIntaractable() const {
  // One living entry in the keeper list is enough to block it, as are a running interaction, the
  // cool time and any status but Waiting.
  return !isIntaracting && IsCool() && keeperMobSessionNoList.empty() &&
         status() == PvPvEBattleRoyalObjectStatus_Waiting;
}

bool PvPvEBattleRoyalObjectController::HasKey() const {
  auto* match = GameSystem::battleRoyal();
  // One of the two keys will do. Outside a battle royale there is no bag to look in, so the answer
  // is no.
  return match && (match->HasItemInSubbag(element->interactCondition1, 1) ||
                   match->HasItemInSubbag(element->interactCondition2, 1));
}
bool PvPvEBattleRoyalObjectController::hasInteractCondition() const {
  // The lock counts in a PvPvE dungeon only; elsewhere a locked object passes without a key.
  return !isLocked() || !GameSystem::isPvPvEDungeon() || HasKey();
}
bool PvPvEBattleRoyalObjectController::IsInInteractRange(FieldPlayerController*) {
  // Compares squares to save the root: a size of 3 reaches up to and including a squared distance
  // of 9. The distance is that of the last CalcRange; the player passed in is not used here.
  return distanceSqr <= element->collisionSize * element->collisionSize;
}

void PvPvEBattleRoyalObjectController::StartInteract(FieldPlayerController& owner) {
  isIntaracting = true;
  // Has to be known before SetModelState, which plays the "interacting" clip at this speed.
  interactingSpeed = owner.GetInteractSpeed(static_cast<int32_t>(element->type));
  SetModelState();
  interactProgressSec = 0;
  // Progress does not wait for the answer; it can at most be cut short by it.
  StartTask(AskToStart(owner.object().position()));
}

Task PvPvEBattleRoyalObjectController::AskToStart(Vector3 from) {
  auto answer = co_await Exchange<PvPvEBattleRoyalObjectInteractStartResponsePacket>(
      PvPvEBattleRoyalObjectInteractStartRequestPacket{uid, from.x, from.z});
  // Without a valid answer the interaction takes its normal time. isIntaracting is asked again
  // because the player may have cancelled during the wait.
  if (!answer || answer->result != GAMEAPIRESULT_OK || !answer->interact_skip || !isIntaracting) co_return;
  // Filling up the progress makes isFinishInteract true, so a skip ends the same way as a full
  // wait.
  interactProgressSec = std::max(interactProgressSec, interactMaxTimeSec());
}

void PvPvEBattleRoyalObjectController::UpdateInteract(float deltaTime) {
  float step = interactingSpeed * deltaTime;
  // One update adds at most a quarter of the whole time, so a long frame cannot complete the
  // interaction at a stroke: with 2 seconds to go through at speed 1, a frame of 1.5 seconds adds
  // 0.5. A time of 0 has no such limit, since it would hold every step at 0.
  interactProgressSec += interactMaxTimeSec() > 0 ? std::min(step, interactMaxTimeSec() / 4) : step;
}

void PvPvEBattleRoyalObjectController::CancelInteract() {
  // Cleared before SetModelState, or the model would go on with its "interacting" clip.
  isIntaracting = false;
  SetModelState();
  interactProgressSec = 0;
  Cool(1);
  TellServer(PvPvEBattleRoyalObjectInteractCancelRequestPacket());
}

void PvPvEBattleRoyalObjectController::FinishInteract() {
  // Makes isFinishInteract false at once, so the same progress is not handed in twice while the
  // answer is on its way. The cool time then holds off a new start for a second.
  isIntaracting = false;
  StartTask(AskToFinish());
  Cool(1);
}

Task PvPvEBattleRoyalObjectController::AskToFinish() {
  auto answer = co_await CommonApi::PvPvEBattleRoyalObjectInteractRequest(uid);
  // A missing answer becomes a default packet, so kinds that override the result handler have one
  // path for both cases.
  OnInteractFinishResult(answer ? *answer : PvPvEBattleRoyalObjectInteractResponsePacket());
}

void PvPvEBattleRoyalObjectController::OnInteractFinishResult(const PvPvEBattleRoyalObjectInteractResponsePacket& res) {
  if (res.result != GAMEAPIRESULT_OK) return;
  // An item number other than 0 means that something was used up, so the bag is asked for again.
  // An item that the table lacks gives a toast with an empty name.
  if (auto* match = GameSystem::battleRoyal(); match && res.used_item_no) {
    match->UpdateSubbagRequset();
    const ItemElement* item = gr().itemData.Find(res.used_item_no);
    Toast(Text::DInteractUI2, item ? item->fullName() : std::string());
  }
  OnInteractFinish(PlayerController::inst->teamType, true);
}

void PvPvEBattleRoyalObjectController::OnInteractFinish(TeamType interactorTeamType, bool isOwnPCInteract) {
  lastInteractTeamType = interactorTeamType;
  lastIsOwnPCInteract = isOwnPCInteract;
  ShowFinish(isOwnPCInteract);
  // Asks for bags after the player's own interaction with a player's body; a mob's body does not
  // come this way.
  if (isOwnPCInteract && GameSystem::battleRoyal() && element->type == Element::ObjectType::DeadBodyPlayer)
    TakeFromBody();
}

void PvPvEBattleRoyalObjectController::ShowFinish(bool isOwnPCInteract) {
  if (!element->interactFinishSEPath.empty()) {
    SoundManager::instance()->AddSound(element->interactFinishSEPath, object().position());
  }
  EffectManager& effects = *EffectManager::instance();
  if (ShowsEffects() && !element->interactFinishEffectId_Object.empty()) {
    effects.MakeEffect(element->interactFinishEffectId_Object, object().position(), object().rotation());
  }
  // Up to here the finish can be heard and seen whoever caused it; the rest belongs to the player
  // who did it.
  if (!isOwnPCInteract) return;
  SceneObject& player = PlayerController::inst->object();
  if (ShowsEffects() && !element->interactFinishEffectId_Player.empty()) {
    effects.MakeEffect(element->interactFinishEffectId_Player, player.position(), Quaternion(), &player);
  }
  if (!element->interactFinishMessage_Player.empty()) InformTextWindow::ShowText(element->interactFinishMessage_Player);
}

void PvPvEBattleRoyalObjectController::TakeFromBody() {
  // Used without a check, as OnInteractFinish calls this only when there is a battle royale.
  auto& match = *GameSystem::battleRoyal();
  IMainUI* mainUI = UIManager::inst->mainUI.get();
  // Depends on the order of the enum: each value up to this one counts as the player's own body. A
  // new value has to be put on the right side of it.
  bool isOwnBody = element->target <= static_cast<uint8_t>(Element::DeadBodyTarget::MyBody_KilledByEnemy);
  if (isOwnBody) {
    match.UpdateSubbagRequset();
    if (mainUI) mainUI->OnPickUpOwnBag(place);
  } else {
    match.UpdateKillbagRequset();
    if (mainUI) mainUI->OnPickUpKillBag(place);
  }
  match.UpdatePouchRequset();
}

// --- how it looks

void PvPvEBattleRoyalObjectController::LoadResourceStart() {
  // The model comes later through a task, while the shadow is made right away, so for a time there
  // may be a shadow alone.
  if (!element->modelPath.empty()) StartTask(LoadModel());
  if (element->shadowEffectId.empty()) return;
  shadowObject = EffectManager::GetSystemEffectObjectByID(element->shadowEffectId, &object());
  if (shadowObject) shadowObject->localScale({element->shadowEffectScale, 1, element->shadowEffectScale});
}

Task PvPvEBattleRoyalObjectController::LoadModel() {
  using Bundles = ResourceBundleManager;
  auto loaded = co_await Bundles::instance()->LoadResourceBundleObject(
      element->modelPath, Bundles::LoadPriority::Normal, Bundles::CacheLifeTime::Scene);
  // When loading fails the object goes on without a model, and PlayClip then simply returns false.
  if (loaded) SetModel(loaded.asset.Create(&object()));
}

void PvPvEBattleRoyalObjectController::SetModel(SceneObject* model) {
  if (modelObject) Destroy(modelObject.get());
  modelObject = model;
  // Searches inactive parts too, so a model that is switched off still yields its animation. Null
  // clears both references.
  modelAnimation = model ? model->GetBelow<Animation>(Inactive::Include) : nullptr;
  SetModelState();
  if (!model) return;
  if (model->parent() != &object()) model->parent(&object());
  // Multiplies the scale that the model brings along: 2 with a modelScale of 1.5 becomes 3.
  model->localScale(model->localScale() * element->modelScale);
  SceneManager::inst->CheckHasMoveFloor(*model);
  SceneManager::inst->SyncMapAnimation(*model);
  // The model has missed earlier changes of isRendering and would otherwise show even when the
  // object is out of range or disabled.
  ApplyIsRendering(rendering);
}

bool PvPvEBattleRoyalObjectController::PlayClip(std::string_view name, float speed) {
  auto* clip = modelAnimation ? modelAnimation->Find(name) : nullptr;
  if (!clip) return false;
  clip->speed = speed;
  return modelAnimation->Play(name);
}
void PvPvEBattleRoyalObjectController::PlayClipFromStart(std::string_view name, float time, float speed) {
  // The second Find cannot fail, since PlayClip has just found the same name.
  if (PlayClip(name, speed)) modelAnimation->Find(name)->time = time;
}

void PvPvEBattleRoyalObjectController::SetModelState() {
  // Disabled leaves the current clip alone. Enabled is the state after use, and whatever is left
  // falls back to "before" unless someone is acting on it.
  if (status() == PvPvEBattleRoyalObjectStatus_Disabled) return;
  if (status() == PvPvEBattleRoyalObjectStatus_Enabled) {
    PlayClip("after");
  } else if (status() == PvPvEBattleRoyalObjectStatus_Waiting && isIntaracting) {
    PlayClip("interacting", interactingSpeed);
  } else {
    PlayClip("before");
  }
}

void PvPvEBattleRoyalObjectController::ApplyIsRendering(bool isRender) {
  for (auto& part : {modelObject, shadowObject}) {
    // Being in range is not enough: a disabled object stays hidden.
    if (part) part->active(isRender && isEnabled());
  }
  if (isRender) SetModelState();
}
