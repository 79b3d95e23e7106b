#include "field/SceneManager.h"

#include "api/Items.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "battleroyale/SelectableObjectManager.h"
#include "core/KestroLayerMask.h"
#include "core/StringTable.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Camera.h"
#include "field/FieldObjectManager.h"
#include "field/FieldPlayerManager.h"
#include "field/MobDropManager.h"
#include "field/MobManager.h"
#include "field/NPCManager.h"
#include "field/OPCManager.h"
#include "field/ObjectManager.h"
#include "field/PlayerController.h"
#include "hud/PortalManager.h"
#include "hud/TweenMessageManager.h"
#include "progress/AchievementManager.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "resources/SyncTimeAnimation.h"
#include "resources/UISoundManager.h"
#include "rooms/MatchingManager.h"
#include "social/FriendManager.h"
#include "social/PartyManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

constexpr float usualGravity = 21, wideScreen = 16 / 9.f;
constexpr int32_t firstInstanceField = 30000;

}  // namespace

void SceneManager::OnCreated() {
  object().SurviveScenes();
  inst = this;
  fieldPlayerManager = object().Add<FieldPlayerManager>();
  mobManager = object().Add<MobManager>();
  opcManager = object().Add<OPCManager>();
  npcManager = object().Add<NPCManager>();
  effectManager = EffectManager::instance();
  effectManager->object().parent(&object());
  portalManager = object().Add<PortalManager>();
  soundManager = SoundManager::instance();
  netManager = object().Add<NetManager>();
  objectManager = object().Add<ObjectManager>();
  serverTimeManager = object().Add<ServerTimeManager>();
  uiSoundManager = object().Add<UISoundManager>();
  fieldObjectManager = std::make_shared<FieldObjectManager>();
  mobDropManager = object().Add<MobDropManager>();
  battleRoyalObjectManager = object().Add<PvPvEBattleRoyalObjectManager>();
  selectableObjectManager = object().Add<SelectableObjectManager>();
  tweenMessageManager = object().Add<TweenMessageManager>();
  tutorialManager = object().Add<TutorialManager>();
  achievementManager = object().Add<AchievementManager>();
  friendManager = object().Add<FriendManager>();
  object().Add<PartyManager>();
  selectableObjectManager->onAction.Add(this, [](ISelectableObject* chosen) {
    mobDropManager->OnAction(chosen);
    battleRoyalObjectManager->OnAction(chosen);
  });
}

void SceneManager::currentField(const FieldElement* value) {
  field = value;
  fieldStatus = value ? gr().fieldStatusData.Find(value->field_no) : nullptr;
  onCurrentFieldChanged(value);
}

void SceneManager::Reset() {
  fieldPlayerManager->Reset();
  npcManager->Reset();
  effectManager->Reset();
  portalManager->Reset();
  objectManager->Reset();
  currentField(nullptr);
  bgm_name.clear();
  ambient_sound.clear();
  serverTimeManager->Reset();
  if (InformTextWindow::existInstance()) InformTextWindow::ClearAllText();
  soundManager->ResetSeCache();
  mobDropManager->Reset();
  battleRoyalObjectManager->Reset(false);
  tweenMessageManager->Reset(false);
  achievementManager->Reset();
  ResourceBundleManager::instance()->ResetCache();
  GameSystem::inst->Reset();
  NotBuilt("freeing what the field had loaded");
}

const SoundConfig& SceneManager::soundConfig() const { return *soundManager->soundConfig; }

void SceneManager::OnUpdate() {
  if (frameClock.realTime < nextObjectCheck) return;
  nextObjectCheck = frameClock.realTime + 1;
  fieldObjectManager->UpdateTimes();
}

// --- what the current field is like

bool SceneManager::NotifyEnable() { return !TutorialManager::enable() && !MatchingManager::latestMatchingNow(); }

float SceneManager::invincibleFieldInTime() {
  ConstData& consts = gr().constData;
  if (!GameSystem::dungeonController) return consts.invincibleFieldIn;
  return OPCManager::IsPvpField() ? consts.invinciblePvpFieldIn : consts.invincibleDungeonFieldIn;
}

float SceneManager::invincibleReviveTime() {
  ConstData& consts = gr().constData;
  if (!GameSystem::dungeonController) return consts.invincibleRevive;
  return OPCManager::IsPvpField() ? consts.invinciblePvpRevive : consts.invincibleDungeonRevive;
}

bool SceneManager::isExFriendHitField() { return field && GameSystem::dungeonController; }

bool SceneManager::isFixedCamera() {
  if (field && field->isHomeOrLobby()) return true;
  auto* room = GameSystem::dungeonController.get();
  return room && (room->enablePreparationCamera() || room->enableResultCamera());
}

int32_t SceneManager::currentFieldMobDrawMax() {
  return field && field->mobDrawNMax >= 1 ? field->mobDrawNMax : gr().constData.mobDispMaxCount();
}

float SceneManager::gravity() {
  return fieldStatus && fieldStatus->field_gravity != 0 ? fieldStatus->field_gravity : usualGravity;
}

bool SceneManager::isInstanceField() { return field && field->field_no >= firstInstanceField; }
bool SceneManager::IsOptimizeCharaMove() { return !hasMoveFloor && !(field && field->is_dual_floor); }

// --- its map

void SceneManager::CheckHasMoveFloor(SceneObject* map) {
  if (!hasMoveFloor && CommonUtilBase::HasLayer(map, KestroLayerMask::MOVE_FLOOR)) ApplyHasMoveFloor(true);
}

void SceneManager::ApplyHasMoveFloor(bool value) {
  hasMoveFloor = value;
  if (PlayerController::inst) PlayerController::inst->UpdateMoveFloorController(value);
  for (auto* characters : {&opcManager->opcList(), &mobManager->spownMonsterList()}) {
    for (auto& character : *characters) {
      if (character) character->UpdateMoveFloorController(value);
    }
  }
}

void SceneManager::SyncMapAnimation(SceneObject* map) {
  auto* animation = map->GetBelow<SyncTimeAnimation>();
  if (!animation || animation->timeSec <= 0 || animation->animations.empty()) return;
  Sync(*animation);
  syncTimeAnimations.push_back(animation);
}

/// Only the time within the hour counts, so a round that doesn't divide it jumps at the full hour.
void SceneManager::Sync(const SyncTimeAnimation& animation) const {
  auto hour = serverTimeManager->EmulationMoment().time_since_epoch() % std::chrono::hours(1);
  float time = std::fmod(std::chrono::duration<float>(hour).count(), animation.timeSec);
  for (auto& part : animation.animations) {
    if (!part) continue;
    for (auto& state : part->states()) {
      if (state->enabled) state->time = time;
    }
  }
}

void SceneManager::AdjustFOV() {
  Camera* camera = Camera::main();
  if (defaultFOV <= 0 || !camera) return;
  float aspect = camera->pixels().x / camera->pixels().y;
  camera->fieldOfView = defaultFOV;
  if (aspect < wideScreen) {
    camera->fieldOfView =
        2 * std::atan(std::tan(defaultFOV / 2 * degrees) * wideScreen / aspect) / degrees;
  }
}

// --- items

Task SceneManager::ItemUseTask(InventoryListResponsePacket::Bag bag) {
  using Key = StringTable::Key;
  using Result = InventoryUseResponsePacket;
  auto answer = co_await CommonApi::UseItemStart(bag.itemUniqueNo, false, 0);
  auto* item = bag.itemElement();
  int32_t result = answer ? answer->inResult : Result::NG;
  std::string message = StringTable::GetStringTable(result == Result::OK              ? Key::GuildSkillMenuUI11
                                                    : result == Result::NG_NON        ? Key::ItemCheckUI13
                                                    : result == Result::NG_MAX_EXPAND ? Key::ItemCheckUI28
                                                                                      : Key::ItemCheckUI12);
  if (result == Result::OK && item) message = Format(message, item->fullName());
  co_await ShowOk({.title = StringTable::GetStringTable(Key::ItemCheckUI1),
                   .message = message,
                   .bgType = DialogBase::BackgroundType::BlurButton});
  invalidGamePlay(false);
  UIManager::MainUIVisible(true);
}
