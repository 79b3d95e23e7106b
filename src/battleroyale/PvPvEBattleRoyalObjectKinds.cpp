#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalTraps.h"
#include "core/KestroLayerMask.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Physics.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/AskServer.h"
#include "resources/EffectManager.h"
#include "resources/UISoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/InformTextWindow.h"

PvPvEBattleRoyalObjectController* PvPvEBattleRoyalObjectController::Create(SceneObject& object,
                                                                           const Element& element) {
  using Kind = Element::ObjectType;
  switch (element.type) {
    case Kind::PortalBlue:
    case Kind::PortalRed:
      return object.Add<PvPvEBattleRoyalObjectController_Portal>();
    case Kind::Door:
      return object.Add<PvPvEBattleRoyalObjectController_Door>();
    case Kind::Door_Auto:
      return object.Add<PvPvEBattleRoyalObjectController_Door_Auto>();
    case Kind::TreasureBox:
      return object.Add<PvPvEBattleRoyalObjectController_TreasureBox>();
    case Kind::Wall:
      return object.Add<PvPvEBattleRoyalObjectController_Wall>();
    case Kind::TrapRockFall:
      return object.Add<PvPvEBattleRoyalObjectController_RockFall>();
    case Kind::TrapSpears:
      return object.Add<PvPvEBattleRoyalObjectController_Spears>();
    case Kind::TrapSwamp:
      return object.Add<PvPvEBattleRoyalObjectController_TrapSwamp>();
    case Kind::Firebar:
      return object.Add<PvPvEBattleRoyalObjectController_Firebar>();
    default:
      return object.Add<PvPvEBattleRoyalObjectController_Normal>();
  }
}

// --- with a circle around it

void PvPvEBattleRoyalObjectController_Normal::Init(const PvPvEBattleRoyalObjectData& data) {
  PvPvEBattleRoyalObjectController::Init(data);
  SetInteractAreaModelState();
  object().layer = KestroLayerMask::TAP_COLLIDER;
  float height = element->overheadHeight;
  object().GetOrAdd<Collider>()->Capsule({0, height / 2, 0}, element->collisionSize / 2, height);
}

void PvPvEBattleRoyalObjectController_Normal::LoadResourceStart() {
  PvPvEBattleRoyalObjectController::LoadResourceStart();
  for (auto& id :
       {element->circleEffectIdUninteract, element->circleEffectIdInteracting, element->circleEffectIdInteracted}) {
    if (id.empty() || std::ranges::count(effects, id, &std::pair<std::string, Ref<SceneObject>>::first)) continue;
    SceneObject* circle = EffectManager::GetSystemEffectObjectByID(id, &object());
    if (circle) circle->localScale(Vector3{1, 1, 1} * element->circleEffectScale);
    effects.emplace_back(id, circle);
  }
  SetInteractAreaModelState();
}

void PvPvEBattleRoyalObjectController_Normal::SetInteractAreaModelState() {
  std::string wanted;
  if (isIntaracting) {
    wanted = element->circleEffectIdInteracting;
  } else if (status() == PvPvEBattleRoyalObjectStatus_Waiting) {
    wanted = element->circleEffectIdUninteract;
  } else if (status() == PvPvEBattleRoyalObjectStatus_Enabled) {
    wanted = element->circleEffectIdInteracted;
  }
  for (auto& [id, circle] : effects) {
    bool shown = isRendering() && id == wanted;
    if (circle && circle->activeSelf() != shown) circle->active(shown);
  }
}

void PvPvEBattleRoyalObjectController_Normal::ApplyIsRendering(bool isRender) {
  PvPvEBattleRoyalObjectController::ApplyIsRendering(isRender);
  SetInteractAreaModelState();
}

void PvPvEBattleRoyalObjectController_Normal::StartInteract(FieldPlayerController& owner) {
  if (isLocked()) {
    if (!GameSystem::isPvPvEDungeon()) return;
    if (!HasKey()) {
      Cool(1);
      UISoundManager::PlaySound(UISoundManager::SoundType::Interact_Locked);
      const ItemElement* key =
          gr().itemData.Find(element->interactCondition1 ? element->interactCondition1 : element->interactCondition2);
      return InformTextWindow::ShowText(Say(Text::DInteractUI1, key ? key->fullName() : std::string()), true);
    }
  }
  PvPvEBattleRoyalObjectController::StartInteract(owner);
  SetInteractAreaModelState();
}
void PvPvEBattleRoyalObjectController_Normal::CancelInteract() {
  PvPvEBattleRoyalObjectController::CancelInteract();
  SetInteractAreaModelState();
}
void PvPvEBattleRoyalObjectController_Normal::FinishInteract() {
  PvPvEBattleRoyalObjectController::FinishInteract();
  SetInteractAreaModelState();
}

// --- doors, boxes, portals

bool PvPvEBattleRoyalObjectController_Door::isIntaractable() const {
  return !isIntaracting && IsCool() && status() != PvPvEBattleRoyalObjectStatus_Disabled;
}
bool PvPvEBattleRoyalObjectController_Door::isLocked() const {
  return status() == PvPvEBattleRoyalObjectStatus_DoorLocked && element->requireKeyItem();
}
bool PvPvEBattleRoyalObjectController_Door::enableAutoInteract() const {
  return !isLocked() && status() == PvPvEBattleRoyalObjectStatus_Waiting;
}
void PvPvEBattleRoyalObjectController_Door::FinishInteract() {
  PvPvEBattleRoyalObjectController_Normal::FinishInteract();
  Cool(element->coolTimeSec);
}
void PvPvEBattleRoyalObjectController_Door::SetModelState() {
  if (!modelAnimation || isIntaracting) return;
  const char* clip = status() == PvPvEBattleRoyalObjectStatus_Waiting   ? "before"
                     : status() == PvPvEBattleRoyalObjectStatus_Enabled ? "after"
                                                                        : "locked";
  if (modelAnimation->Find(clip)) modelAnimation->Play(clip);
}
void PvPvEBattleRoyalObjectController_Door::SetInteractAreaModelState() {
  if (!isIntaracting) PvPvEBattleRoyalObjectController_Normal::SetInteractAreaModelState();
}

bool PvPvEBattleRoyalObjectController_TreasureBox::isLocked() const {
  return status() == PvPvEBattleRoyalObjectStatus_Waiting && element->requireKeyItem();
}

void PvPvEBattleRoyalObjectController_Portal::UpdateInteract(float deltaTime) {
  bool frozen = TutorialManager::enable() && TutorialManager::isStopInteractProgress;
  PvPvEBattleRoyalObjectController_Normal::UpdateInteract(frozen ? 0 : deltaTime);
}

// --- a teammate who is down

Vector3 PvPvEBattleRoyalObjectController_PartyRevive::BodyPlace() const {
  return targetFPC->viewModelTrans ? targetFPC->viewModelTrans->position() : targetFPC->object().position();
}

void PvPvEBattleRoyalObjectController_PartyRevive::Init(const Element& element, FieldPlayerController& fpc) {
  this->element = &element;
  targetFPC = &fpc;
  SetPlace(BodyPlace());
  object().rotation(fpc.object().rotation());
  uid = -fpc.playerNo;
  status(PvPvEBattleRoyalObjectStatus_Waiting);
  const FieldElement* field = SceneManager::currentField();
  coolTimeEnd = fpc.lastDeadTime + (field ? field->reviveWaitTime : 0);
  SetModelState();
}

void PvPvEBattleRoyalObjectController_PartyRevive::OnUpdate(PvController::PvState, float, float) {
  if (targetFPC) SetPlace(BodyPlace());
}

bool PvPvEBattleRoyalObjectController_PartyRevive::isEnabled() const { return targetFPC && targetFPC->isRescuable(); }

std::string PvPvEBattleRoyalObjectController_PartyRevive::overheadName() const {
  if (!targetFPC) return {};
  auto left = static_cast<int32_t>(std::floor(coolTimeEnd - frameClock.realTime));
  return targetFPC->playerName + "\n" + (left < 0 ? Say(Text::DPvPvEDungeonUI4) : Say(Text::DPvPvEDungeonUI25, left));
}

void PvPvEBattleRoyalObjectController_PartyRevive::StartInteract(FieldPlayerController& owner) {
  isIntaracting = true;
  interactingSpeed = owner.GetInteractSpeed(static_cast<int32_t>(element->type));
  SetModelState();
  interactProgressSec = 0;
  SetInteractAreaModelState();
}
void PvPvEBattleRoyalObjectController_PartyRevive::CancelInteract() {
  isIntaracting = false;
  SetModelState();
  interactProgressSec = 0;
  SetInteractAreaModelState();
}
void PvPvEBattleRoyalObjectController_PartyRevive::FinishInteract() {
  isIntaracting = false;
  status(PvPvEBattleRoyalObjectStatus_Enabled);
  SetInteractAreaModelState();
  if (isEnabled()) {
    TellServer(PvPvEBattleRoyalReviveTeamMemberRequestPacket{targetFPC->playerNo});
  }
}
