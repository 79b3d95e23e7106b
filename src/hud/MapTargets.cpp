#include "hud/MapTargets.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "field/FieldObjectManager.h"
#include "field/MobDropManager.h"
#include "field/NPCController.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/PortalManager.h"
#include "rooms/ArenaRoomController.h"

using FindType = MinimapFillManager::FindType;

namespace {

constexpr const char* playerIcon = "mmap_icon3";
constexpr Color white{1, 1, 1, 1}, green{0, 1, 0, 1}, red{1, 0, 0, 1};

bool IsAlly(TeamType team) { return team == PlayerController::inst->teamType; }

}  // namespace

// --- players

int32_t TargetOPC::id() const { return static_cast<int32_t>(controller->seatId); }
Vector3 TargetOPC::position() const { return controller->object().position(); }

bool TargetOPC::visible() const {
  if (controller->isHiding() || controller->isTransformed() || controller->isDead) return false;
  return controller->eventstaff_type != 0 || IsAlly(controller->teamType) || inRadarBuff;
}

MapTarget::Looks TargetOPC::looks() const {
  bool ally = IsAlly(controller->teamType);
  bool isFriend = GameSystem::isPvPvEDungeon() ? ally : controller->isPartyMember();
  return {ally ? IconKind::OPC : IconKind::ENEMY, playerIcon, isFriend ? green : ally ? white : red};
}

void TargetTeam::Update(bool, bool) {
  if (!weaponIcon.empty()) return;
  int32_t category = 0;
  if (auto* match = GameSystem::battleRoyal()) category = match->WeaponCategory(controller->playerNo);
  auto* arena = dynamic_cast<ArenaRoomController*>(GameSystem::dungeonController.get());
  if (arena) category = arena->WeaponCategory(controller->playerNo);
  if (auto* element = gr().weaponCategoryData.Find(category)) weaponIcon = element->iconName;
}

MapTarget::Looks TargetTeam::looks() const {
  return weaponIcon.empty() ? Looks{IconKind::OPC, playerIcon} : Looks{IconKind::TEAM, weaponIcon};
}

MapTarget::Looks TargetRaderOPC::looks() const {
  const FieldElement* field = SceneManager::currentField();
  bool ally = IsAlly(controller.teamType), atHome = !field || field->isHomeOrLobby();
  return {!ally ? IconKind::ENEMY : atHome ? IconKind::OPC : IconKind::TEAM, playerIcon, ally ? green : red};
}

// --- monsters

TargetMOB::TargetMOB(FieldPlayerController* character) : controller(character) { Update(false, false); }
int32_t TargetMOB::id() const { return static_cast<int32_t>(controller->seatId); }
Vector3 TargetMOB::position() const { return controller->object().position(); }
bool TargetMOB::visible() const { return findType != FindType::None && !controller->isDead; }

void TargetMOB::Update(bool inRadarBuff, bool) {
  findType = GameSystem::inst->minimapFillManager->CheckFindType(*controller, inRadarBuff);
}

MapTarget::Looks TargetMOB::looks() const {
  const MonsterElement* monster = controller->monster;
  if (findType == FindType::None || !monster) return {};
  if (findType == FindType::Sonar) return {IconKind::UNOPEN, monster->iconPath_Unopened};
  if (monster->iconType != MonsterElement::IconType::END_BOSS) {
    return {IsAlly(controller->teamType) ? IconKind::TEAM : IconKind::ENEMY, monster->iconPath_Opened};
  }
  auto* match = GameSystem::battleRoyal();
  bool isTargeted = match && match->IsTargeting(controller->seatId);
  return isTargeted ? Looks{IconKind::ENDBOSS_TARGETED, "mmap_mission3"}
                    : Looks{IconKind::ENDBOSS_NONTARGETED, "mmap_mission2"};
}

// --- what stands on the field

int32_t TargetNPC::id() const { return controller->npcElement()->npcNo; }
Vector3 TargetNPC::position() const { return controller->object().position(); }
bool TargetNPC::visible() const { return controller->IsForceDisp(); }
MapTarget::Looks TargetNPC::looks() const { return {IconKind::NPC, controller->npcElement()->iconName}; }

int32_t TargetPortal::id() const { return controller->portal_id; }
Vector3 TargetPortal::position() const { return controller->object().position(); }
bool TargetPortal::visible() const { return controller->IsMinimapEnable && controller->UnlockPortal(); }

int32_t TargetFieldObject::id() const { return controller->element->id; }
Vector3 TargetFieldObject::position() const { return controller->object().position(); }
MapTarget::Looks TargetFieldObject::looks() const { return {IconKind::FIELD_OBJECT, controller->element->icon_name}; }

TargetMobDrop::TargetMobDrop(const MobDropObject& drop) : uid(drop.uid), gameObject(drop.gameObject) {}

// --- things of a battle royale

TargetBattleRoyalObject::TargetBattleRoyalObject(PvPvEBattleRoyalObjectController* object) : controller(object) {
  bool isWall = object->element->type == PvPvEBattleRoyalObjectElement::ObjectType::Wall;
  if (isWall) wallAngle = object->object().localRotation().angles().y;
  Update(false, false);
}

int32_t TargetBattleRoyalObject::id() const { return controller->uid; }
Vector3 TargetBattleRoyalObject::position() const { return controller->position(); }
bool TargetBattleRoyalObject::enable() const { return controller && controller->isEnabled(); }
bool TargetBattleRoyalObject::visible() const { return findType != FindType::None && controller->visibleInMinimap(); }
bool TargetBattleRoyalObject::visibleOutside() const { return controller->isNearestSonar; }

void TargetBattleRoyalObject::Update(bool inRadarBuff, bool isMinimap) {
  float reach = SceneManager::battleRoyalObjectManager->SonarSearchDist_MapSqr;
  bool isFound = controller->isNearestSonar && (isMinimap || controller->toPlayerDistSqr() <= reach);
  findType = isFound ? FindType::Player : GameSystem::inst->minimapFillManager->CheckFindType(*controller, inRadarBuff);
}

MapTarget::Looks TargetBattleRoyalObject::looks() const {
  auto& element = *controller->element;
  if (findType == FindType::None) return {};
  if (findType == FindType::Sonar) return {IconKind::UNOPEN, element.minimapIcon_Unopened};
  if (controller->status() != PvPvEBattleRoyalObjectStatus::PvPvEBattleRoyalObjectStatus_Enabled) {
    return {IconKind::BATTLEROYAL_OBJECT, element.minimapIcon};
  }
  if (controller->lastIsOwnPCInteract || !IsAlly(controller->lastInteractTeamType)) {
    return {IconKind::BATTLEROYAL_OBJECT_INTARACTED, element.minimapIcon_Interacted};
  }
  return {IconKind::BATTLEROYAL_OBJECT_INTARACTED_ALLY, element.minimapIcon_Interacted_Ally};
}
