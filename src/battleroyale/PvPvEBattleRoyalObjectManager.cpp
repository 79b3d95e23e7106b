#include "battleroyale/PvPvEBattleRoyalObjectManager.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/TutorialDungeonGuideManager.h"
#include "core/Collections.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ConstData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/MobManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelRoot.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "skills/ShortCutManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

constexpr size_t execMax = 5;  // so many new objects in a frame
using Guide = TutorialDungeonGuideManager;

}  // namespace

struct PvPvEBattleRoyalObjectManager::Moment {
  PvController::PvState pvState = PvController::PvState::Playing;
  float playTimeSec = 0, remainTimeSec = 0;
  FieldPlayerController& player;
  bool canInteract;
  ObjectController* nearest = nullptr;  // that the player could act on
};

void PvPvEBattleRoyalObjectManager::OnCreated() {
  auto reach = gr().constData.GetValue("Minimap_SonarSearchDist", std::vector<float>{300, 35});
  if (!reach.empty()) SonarSearchDist_Minimap = reach[0];
  if (reach.size() > 1) SonarSearchDist_MapSqr = reach[1] * reach[1];
  interactEmotionNo = gr().constData.GetValue("InteractEmotionNo", 2007);
}

SceneObject& PvPvEBattleRoyalObjectManager::spawnBattleRoyalObjRoot() {
  if (!root) root = SceneObject::Create("spawnBattleRoyalObjRoot");
  return *root;
}

void PvPvEBattleRoyalObjectManager::OnUpdate() {
  if (!GameSystem::inst || !PlayerController::inst) return;
  UpdateExistObject();
  for (size_t i = 0; i < execMax && !dataQueue.empty(); ++i) {
    auto [data, requested] = std::move(dataQueue.front());
    dataQueue.pop_front();
    UpdateObject(data, requested);
  }
  UpdateNearestSonar();
}

// --- objects come and go

void PvPvEBattleRoyalObjectManager::UpdateObjects(std::vector<Data> datas, bool requested) {
  Vector3 player = PlayerController::inst->object().position();
  if (datas.size() > execMax) {
    std::ranges::stable_sort(datas, {}, [&](const Data& data) { return (data.pop_pos - player).squaredLength(); });
  }
  size_t now = dataQueue.empty() ? std::min(datas.size(), execMax + 1) : 0;
  for (size_t i = 0; i < now; ++i) UpdateObject(datas[i], requested);
  for (size_t i = now; i < datas.size(); ++i) dataQueue.emplace_back(std::move(datas[i]), requested);
}

/// How this player sees the object; nothing when it isn't there for this player.
std::optional<uint8_t> PvPvEBattleRoyalObjectManager::VariantFor(const Data& data) const {
  const PlayerController& player = *PlayerController::inst;
  bool isListed = std::ranges::count(data.cant_interact_character_no_array, player.playerNo) > 0;
  if (isListed != data.interact_character_no_array_is_whitelist) return {};
  auto own = static_cast<int32_t>(player.teamType);
  int32_t variant = data.interact_bonus_team_type == 0 ? 0 : data.interact_bonus_team_type == own ? 1 : 2;
  int32_t owner = data.dead_box_owner_character_no;
  if (owner && owner != player.playerNo && GameSystem::dungeonController) {
    variant += GameSystem::dungeonController->GetTeamType(owner) == own ? 100 : 200;
  }
  return static_cast<uint8_t>(variant);
}

void PvPvEBattleRoyalObjectManager::UpdateObject(const Data& data, bool requested) {
  auto variant = VariantFor(data);
  if (!variant) return Remove(data.object_id);
  auto* element = gr().pvPvEBattleRoyalObjectData.Find(data.object_master_id, *variant);
  if (!element) return;
  if (ObjectController* known = GetObject(data.object_id)) {
    if (known->element->id == data.object_master_id) {
      known->Init(data);
      return UpdateKeepers(data.object_id, data.keeper_mob_session_no_list);
    }
    Remove(data.object_id);
  }
  if (data.object_status == PvPvEBattleRoyalObjectStatus_Disabled) return;
  SceneObject* place = SceneObject::Create(fmt::format("Object:{}", data.object_id), &spawnBattleRoyalObjRoot());
  ObjectController* created = ObjectController::Create(*place, *element);
  created->Init(*element, data);
  Adopt(*created);
  OnCreateObject(*created);
  UpdateKeepers(data.object_id, data.keeper_mob_session_no_list);
  created->LoadResourceStart();
  if (requested || data.object_status != PvPvEBattleRoyalObjectStatus_Waiting) return;
  if (!element->spawnEffectId.empty()) {
    EffectManager::instance()->MakeEffect(element->spawnEffectId, place->position(), place->rotation(), place);
  }
  if (!element->spawnSe.empty()) SoundManager::instance()->AddSound(element->spawnSe, place->position());
}

void PvPvEBattleRoyalObjectManager::Adopt(ObjectController& object) {
  object.CalcRange(PlayerController::inst->object().position());
  objectList.emplace_back(&object);
  onAdd(&object);
  if (UIManager::inst->overheadRoot) UIManager::inst->overheadRoot->AddPanelBattleRoyalObjectName(&object);
}

void PvPvEBattleRoyalObjectManager::OnCreateObject(const ObjectController& object) {
  auto* match = GameSystem::battleRoyal();
  bool isOver = match && match->GetState() > PvController::PvState::Playing && !match->isWatching();
  if (isOver) return;  // who has left needs no way out
  constexpr int32_t lastExitPortal = 8999;
  if (object.element->type == ObjectType::PortalBlue && object.element->id <= lastExitPortal) {
    DispExitPortalUIEffect();
    Guide::AddEvent(Guide::Type::Portal);
  }
  if (object.element->appearanceNotification) {
    InformTextWindow::ShowText(Say(Text::DPvPvEDungeonUI27, object.element->overheadName), true);
  }
}

void PvPvEBattleRoyalObjectManager::Remove(ObjectController& object) {
  if (&object == candidate.get() && object.isIntaracting) {
    CancelInteract(&object, *PlayerController::inst);
    Select(nullptr);
  }
  if (object.status() == PvPvEBattleRoyalObjectStatus_Disabled && !object.element->disappearEffectId.empty()) {
    EffectManager::instance()->MakeEffect(object.element->disappearEffectId, object.object().position(),
                                          object.object().rotation());
  }
  Destroy(&object.object());
}

void PvPvEBattleRoyalObjectManager::Remove(int32_t uid) {
  ObjectController* object = GetObject(uid);
  if (!object) return;
  Remove(*object);
  UpdateKeepers(uid, {});
  std::erase_if(objectList, [](auto& one) { return !one; });
}

void PvPvEBattleRoyalObjectManager::Reset(bool exDeadBody) {
  for (auto& object : std::vector(objectList)) {
    if (object && (!exDeadBody || object->uid >= 0)) Remove(*object);
  }
  std::erase_if(objectList, [](auto& object) { return !object; });
  objectKeepers.clear();
  keeperMobs.clear();
  for (auto& object : objectList) UpdateKeepers(object->uid, object->keeperMobSessionNoList);
  dataQueue.clear();
}

// --- the frame

bool PvPvEBattleRoyalObjectManager::IsInteractEmotion(const FieldPlayerController& player) const {
  return player.isEmotioning() && player.emotionEle && player.emotionEle->emotion_no == interactEmotionNo;
}

/// The emotion and the work on the object end together.
void PvPvEBattleRoyalObjectManager::CheckEmotion(FieldPlayerController& player) {
  bool playing = IsInteractEmotion(player);
  if (isInteracting() ? playing : !playing || player.isEmotionEnding()) return;
  CancelInteract(candidate.get(), player);
  Select(nullptr);
}

void PvPvEBattleRoyalObjectManager::UpdateExistObject() {
  auto* room = GameSystem::dungeonController.get();
  if (objectList.empty() || (!room && !TutorialManager::enable())) return;
  PlayerController& player = *PlayerController::inst;
  Moment moment{.player = player, .canInteract = false};
  if (room) {
    moment.pvState = room->GetState();
    moment.playTimeSec = static_cast<float>(room->roomDetail().duration_sec);
    moment.remainTimeSec = room->GetConsistentTimeRaw();
  }
  CheckEmotion(player);
  moment.canInteract = player.isCanInteract();
  for (auto& object : std::vector(objectList)) {
    if (object && RemoveCheckAndUpdate(*object, moment)) {
      int32_t uid = object->uid;
      Remove(*object);
      UpdateKeepers(uid, {});
    }
  }
  std::erase_if(objectList, [](auto& object) { return !object; });
  if (!isInteracting()) Select(moment.nearest);
}

/// True for an object that has to go.
bool PvPvEBattleRoyalObjectManager::RemoveCheckAndUpdate(ObjectController& object, Moment& moment) {
  if (!object.isEnabled()) return true;
  object.OnUpdate(moment.pvState, moment.playTimeSec, moment.remainTimeSec);
  object.CalcRange(moment.player.object().position());
  object.isRendering(object.IsInRenderingRange());
  bool reached = object.isRendering() && object.IsInInteractRange(&moment.player);
  bool isTrap = object.isIgnorePlayerCanInteract();
  if (SceneManager::invalidGamePlay() || !reached || (!moment.canInteract && !isTrap)) {
    if (object.isIntaracting) {
      CancelInteract(&object, moment.player);
      Select(nullptr);
    }
    return false;
  }
  if (object.isIntaractable()) {
    bool isNearest = !moment.nearest || object.toPlayerDistSqr() < moment.nearest->toPlayerDistSqr();
    if (!isTrap && isNearest) moment.nearest = &object;
  } else if (object.isIntaracting && !object.isFinishInteract()) {
    object.UpdateInteract(frameClock.realDelta);
  }
  if (object.isFinishInteract()) {
    FinishInteract(object, moment.player);
    if (&object == candidate.get()) Select(nullptr);
  }
  return false;
}

void PvPvEBattleRoyalObjectManager::Select(ObjectController* object) {
  if (candidate.get() == object) return;
  candidate = object;
  onSelect(object);
}

// --- acting

bool PvPvEBattleRoyalObjectManager::isCanInteract() const {
  return TutorialManager::enable() || (GameSystem::inst && GameSystem::isPvPPlaying());
}

void PvPvEBattleRoyalObjectManager::OnAction(ISelectableObject* selectable) {
  if (!selectable || selectable->selectableType() != ISelectableObject::Type::InteractObject || !candidate) return;
  if (!candidate->isIntaracting) return StartInteract(*candidate, *PlayerController::inst);
  CancelInteract(candidate.get(), *PlayerController::inst);
  Select(nullptr);
}

void PvPvEBattleRoyalObjectManager::StartInteract(ObjectController& object, FieldPlayerController& player) {
  if (!player.isCanInteract() || !player.isEmotionStartable()) return;
  object.StartInteract(player);
  if (!object.isIntaracting) return;
  Vector3 way = object.position() - player.object().position();
  way.y = 0;
  if (way.squaredLength() > 0) player.object().rotation(Quaternion::LookRotation(way));
  ShortCutManager::m_inst->AllButtonCancel();
  if (object.interactMaxTimeSec() > 0) {
    player.SetEmotionStartFrom(interactEmotionNo, 0);
  } else {
    object.FinishInteract();
  }
}

void PvPvEBattleRoyalObjectManager::CancelInteract(ObjectController* object, FieldPlayerController& player) {
  if (object) object->CancelInteract();
  if (IsInteractEmotion(player)) player.SetEmotionCancelFrom();
}

void PvPvEBattleRoyalObjectManager::FinishInteract(ObjectController& object, FieldPlayerController& player) {
  object.FinishInteract();
  if (object.element->type == ObjectType::Shop) lastInteractShop = object.uid;
  if (object.element->type != ObjectType::TrapSwamp && IsInteractEmotion(player)) player.SetEmotionEndFrom();
}

// --- asking

PvPvEBattleRoyalObjectController* PvPvEBattleRoyalObjectManager::GetObject(int32_t uid) const {
  return FindWhere(objectList, [=](auto& object) { return object && object->uid == uid; });
}

std::vector<PvPvEBattleRoyalObjectController*> PvPvEBattleRoyalObjectManager::GetObjects(
    const Function<bool(ObjectController&)>& predicate) const {
  std::vector<ObjectController*> found;
  for (auto& object : objectList) {
    if (object && predicate(*object)) found.push_back(object.get());
  }
  return found;
}

PvPvEBattleRoyalObjectController* PvPvEBattleRoyalObjectManager::GetNearObject(ObjectType type, bool isIntaractableOnly,
                                                                               float maxDist) const {
  auto fitting = GetObjects([=](ObjectController& object) {
    return object.element->type == type && (!isIntaractableOnly || object.isIntaracting || object.isIntaractable());
  });
  auto nearest = std::ranges::min_element(fitting, {}, &ObjectController::toPlayerDistSqr);
  return nearest != fitting.end() && std::sqrt((*nearest)->toPlayerDistSqr()) <= maxDist ? *nearest : nullptr;
}

const PvPvEBattleRoyalObjectController* PvPvEBattleRoyalObjectManager::TrapAt(Vector3 pos) const {
  auto traps = GetObjects([=](ObjectController& object) {
    return object.element->isNotInteractableTrap() && Distance(object.position(), pos) < object.element->collisionSize;
  });
  return traps.empty() ? nullptr : traps[0];
}

std::optional<Vector3> PvPvEBattleRoyalObjectManager::FindTrapOutsidePosition(Vector3 pos) const {
  const ObjectController* trap = TrapAt(pos);
  if (!trap) return {};
  Vector3 way = (pos - trap->position()).normalized() * (trap->element->collisionSize + 0.5f);
  way.y = 0;
  for (int i = 0; i < 8; ++i) {
    Vector3 outside = trap->position() + Quaternion::Euler(0, static_cast<float>(i) * 45, 0) * way;
    if (CommonUtilBase::GetGroundHeight(outside, 1000) && !TrapAt(outside)) return outside;
  }
  return {};
}

void PvPvEBattleRoyalObjectManager::UpdateNearestSonar() {
  if (GameSystem::isPvPPlaying() && frameClock.realTime <= nextSonarUpdateTime) return;
  nextSonarUpdateTime = frameClock.realTime + 1;
  if (prevNearestSonar) prevNearestSonar->isNearestSonar = false;
  prevNearestSonar =
      GameSystem::isPvPPlaying() ? GetNearObject(ObjectType::Sonar, true, SonarSearchDist_Minimap) : nullptr;
  if (!prevNearestSonar) return;
  prevNearestSonar->isNearestSonar = true;
  if (prevNearestSonar->toPlayerDistSqr() < 25) Guide::AddEvent(Guide::Type::Sonar);
}

// --- guards

int32_t PvPvEBattleRoyalObjectManager::KeptObject(SeatNo monster) const {
  auto kept = keeperMobs.find(monster);
  return kept == keeperMobs.end() ? 0 : kept->second;
}

void PvPvEBattleRoyalObjectManager::UpdateKeepers(int32_t objectUid, const std::vector<SeatNo>& seats) {
  std::vector<SeatNo> before;
  if (auto known = objectKeepers.find(objectUid); known != objectKeepers.end()) before = known->second;
  if (seats.empty()) {
    objectKeepers.erase(objectUid);
  } else {
    objectKeepers[objectUid] = seats;
  }
  auto change = [&](SeatNo seat, ObjectController* object) {
    auto* monster = SceneManager::mobManager->FindSpownMonsterBySeatId(seat);
    if (monster) monster->SetKeeper(object);
  };
  for (SeatNo seat : before) {
    if (std::ranges::count(seats, seat)) continue;
    keeperMobs.erase(seat);
    change(seat, nullptr);
  }
  for (SeatNo seat : seats) {
    if (std::ranges::count(before, seat)) continue;
    keeperMobs[seat] = objectUid;
    change(seat, GetObject(objectUid));
  }
}
