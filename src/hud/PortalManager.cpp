#include "hud/PortalManager.h"

#include "app/GameSystem.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelRoot.h"
#include "progress/AchievementManager.h"
#include "resources/EffectManager.h"
#include "rooms/MatchingManager.h"
#include "social/PartyManager.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr const char *releasedEffectName = "pe_portal2_up", *lockedEffectName = "pe_portal2_down";

DateTime ServerTime() { return SceneManager::serverTimeManager->SeverTimeInSeconds(); }

bool IsItsTime(const FieldPortalElement& element) {
  DateTime now = ServerTime();
  return !element.isDispTimeLimit() || (element.dispStartDate <= now && now <= element.dispEndDate);
}

}  // namespace

// --- one portal

void PortalController::OnCreated() {
  auto follow = [this](MatchingManager::MatchingState state) {
    enabledByMatching = state == MatchingManager::MatchingState::Idle;
  };
  MatchingManager& matching = *GameSystem::inst->matchingManager;
  matching.onChangedMatchingState.Add(this, follow);
  follow(matching.latestMatchingState());
}

void PortalController::OnUpdate() {
  bool expires = DispEndDate && (portalType != PortalType::CHALLENGE || ToFloorId > 0);
  if (expires && ServerTime() > *DispEndDate) SceneManager::portalManager->Remove(this);
}

void PortalController::SetText(const std::string& text) {
  auto* root = UIManager::inst ? UIManager::inst->overheadRoot.get() : nullptr;
  if (!overheadPanel && !text.empty() && root) overheadPanel = root->AddPanelPortal(this);
  if (overheadPanel) overheadPanel->portalName(text);
}

bool PortalController::LeadsToSoloField() const {
  const FieldElement* field = gr().fieldData.Find(toFieldNo);
  return field && field->isSoloOnly;
}

void PortalController::UnlockCheck() {
  if (enabledByAchieve) return;
  for (size_t i = 0; i < UnlockAchieveIDs.size(); ++i) {
    UnlockAchieveStates[i] = AchievementManager::ContainsCleared(UnlockAchieveIDs[i]);
  }
  ShowLock();
}

void PortalController::OnClearAchievement(int32_t achieve_id) {
  if (enabledByAchieve) return;
  for (size_t i = 0; i < UnlockAchieveIDs.size(); ++i) {
    if (UnlockAchieveIDs[i] == achieve_id) UnlockAchieveStates[i] = true;
  }
  ShowLock();
}

void PortalController::ShowLock() {
  enabledByAchieve = std::ranges::count(UnlockAchieveStates, false) == 0;
  SetPortalEffect(enabledByAchieve ? releaseEffect : notReleasedEffect);
}

void PortalController::SetPortalDisable(bool disable) {
  SetPortalEffect(disable ? lockedEffectName : releasedEffectName);
}

void PortalController::SetPortalEffect(const std::string& eff_name) {
  if (eff_name != effectName) ShowEffect(eff_name, EffectManager::GetPortalObject(eff_name));
}

void PortalController::SetPortalEffect(PortalLooksType looks) {
  std::string id = EffectManager::GetPortalEffectID(static_cast<int32_t>(looks));
  if (id != effectName) ShowEffect(id, EffectManager::GetSystemEffectObjectByID(id));
}

void PortalController::ShowEffect(const std::string& newName, SceneObject* effect) {
  if (effectObject) Destroy(effectObject);
  effectObject = effect;
  if (!effect) return;
  effect->parent(&object());
  effect->localPosition({});
  effectName = newName;
}

// --- making them

void PortalManager::OnCreated() {
  Scenes::loaded.Add(this,
                     [this](const std::string&) { std::erase_if(portalList, [](auto& portal) { return !portal; }); });
}

PortalController* PortalManager::AddNewPortal(Vector3 position, PortalDestination to, int32_t portalId,
                                              PortalLooksType looks, PortalType type) {
  SceneObject* object = SceneObject::Create(fmt::format("portal({}:{})", to.field, to.entrance));
  object->position(position);
  auto* portal = object->Add<PortalController>();
  portal->portal_id = portalId;
  portal->portalType = type;
  portal->locksType = looks;
  portal->toFieldNo = to.field;
  portal->toEntransNo = to.entrance;
  portal->sendPosition = to.position;
  portal->SetPortalEffect(looks);
  if (portal->LeadsToSoloField() && PartyManager::inst) {
    portal->enabledByParty = !PartyManager::inst->isPartyPlaying();
    PartyManager::inst->onChangedIsPartyPlaying.Add(portal,
                                                    [portal](bool inParty) { portal->enabledByParty = !inParty; });
  }
  portalList.push_back(portal);
  onAdd(portal);
  return portal;
}

PortalController* PortalManager::AddNewPortal(const FieldPortalElement& portalEle) {
  if (IsItsTime(portalEle)) return CreateFrom(portalEle);
  reserve_potalList.push_back(&portalEle);
  return nullptr;
}

PortalController* PortalManager::CreateFrom(const FieldPortalElement& portalEle) {
  auto* portal = AddNewPortal(portalEle.position, {portalEle.to_field_no, portalEle.to_spwan_no}, portalEle.portal_id);
  portal->collidedDist = portalEle.collided_dist;
  portal->releaseEffect = portalEle.effect_file_name;
  portal->notReleasedEffect = portalEle.no_release_effect_file_name;
  portal->SetPortalEffect(portalEle.effect_file_name);
  std::ranges::copy_if(portalEle.triggerAchieve, std::back_inserter(portal->UnlockAchieveIDs),
                       [](int32_t id) { return id > 0; });
  portal->UnlockAchieveStates.assign(portal->UnlockAchieveIDs.size(), false);
  portal->enabledByAchieve = portal->UnlockAchieveIDs.empty();
  SceneManager::achievementManager->onClear.Add(portal, &PortalController::OnClearAchievement);
  portal->UnlockCheck();
  portal->SetText(portalEle.disp_name);
  portal->DispNameTall = portalEle.disp_name_tall;
  portal->IsMinimapEnable = portalEle.is_minimap_enable;
  if (portalEle.isDispTimeLimit()) portal->DispEndDate = portalEle.dispEndDate;
  return portal;
}

/// Nobody is to stand in a portal that appears.
void PortalManager::OnUpdate() {
  if (reserve_potalList.empty() || !PlayerController::inst) return;
  constexpr float clearance = 2;
  Vector3 player = PlayerController::inst->object().position();
  std::erase_if(reserve_potalList, [&](auto* element) {
    bool appears = IsItsTime(*element) && Distance(element->position, player) > clearance;
    if (appears) CreateFrom(*element);
    return appears;
  });
}

// --- finding and removing them

PortalController* PortalManager::GetCollidedPortal(Vector3 pos) const {
  for (auto& portal : portalList) {
    if (portal && Distance(portal->object().position(), pos) <= portal->collidedDist) return portal;
  }
  return nullptr;
}

PortalController* PortalManager::GetNear(Vector3 pos, float radius) const {
  for (auto& portal : portalList) {
    if (portal && Distance(portal->object().position(), pos) <= radius) return portal;
  }
  return nullptr;
}

PortalController* PortalManager::FromPortalId(int32_t portal_id) const {
  for (auto& portal : portalList) {
    if (portal && portal->portal_id == portal_id) return portal;
  }
  return nullptr;
}

void PortalManager::Remove(PortalController* portal) {
  if (!portal) return;
  std::erase_if(portalList, [portal](auto& known) { return known == portal; });
  Destroy(&portal->object());
}

void PortalManager::Reset() {
  for (auto& portal : std::exchange(portalList, {})) {
    if (portal) Destroy(&portal->object());
  }
  reserve_potalList.clear();
  isMobFieldInPlaced = hasArrived = false;
}

// --- what the server changes

void PortalManager::ChangeNearPortal(Vector3 pos, PortalLooksType looks) {
  constexpr float near = 5;
  PortalController* old = GetNear(pos, near);
  if (!old || old->locksType == looks) return;
  AddNewPortal(old->object().position(), {old->toFieldNo, old->toEntransNo}, 0, looks);
  Remove(old);
}

void PortalManager::SetPortalDisableNear(Vector3 pos, float radius, bool disable) {
  PortalController* portal = GetNear(pos, radius);
  if (!portal) portal = AddNewPortal(pos);
  portal->SetPortalDisable(disable);
}

void PortalManager::SetPortalFloorIdNear(Vector3 pos, float radius, int32_t floor_id) {
  PortalController* portal = GetNear(pos, radius);
  if (!portal || portal->portalType != PortalType::CHALLENGE) {
    PortalController* old = portal;
    portal = AddNewPortal(old ? old->object().position() : pos, {0, old ? old->toEntransNo : 0}, 0,
                          old ? old->locksType : PortalLooksType::Entrance, PortalType::CHALLENGE);
    portal->SetPortalDisable(true);
    Remove(old);
  }
  portal->ToFloorId = floor_id;
}

void PortalManager::PortalUnlockCheck() {
  for (auto& portal : portalList) {
    if (portal) portal->UnlockCheck();
  }
}
