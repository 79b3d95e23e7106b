/*
 * Puts the managers on one object that outlives scene changes, and answers questions about the
 * current field from its table rows and the running room. OnCreated has to come first, because it
 * fills the static references that Reset and other methods use unchecked. The field, its status
 * row and the moving-floor flag are static as well, so those questions need no instance. Map
 * animations are set by the server's clock when they are registered and again after a pause.
 */
#include "field/SceneManager.h"

#include "api/CommonUtil.h"
#include "api/Items.h"
#include "app/GameSystem.h"
#include "app/Services.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "battleroyale/SelectableObjectManager.h"
#include "core/CommonUtilBase.h"
#include "core/KestroLayerMask.h"
#include "core/wordings/items.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Camera.h"
#include "engine/Input.h"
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
#include "net/NetManager.h"
#include "progress/AchievementManager.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "resources/SyncTimeAnimation.h"
#include "resources/UISoundManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "rooms/MatchingManager.h"
#include "settings/ControlConfig.h"
#include "settings/GraphicConfig.h"
#include "settings/SoundConfig.h"
#include "settings/UIConfig.h"
#include "social/FriendManager.h"
#include "social/PartyManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"

struct SceneManager::Options {
  GraphicConfig graphic;
  MainUIConfig mainUI;
  UISoundConfig uiSound;
  ControlConfig control;
  UIConfig ui;
  EtcConfig etc;
};

SceneManager::SceneManager() : SceneManager(std::make_unique<Options>()) {}
// The references bind through `own` before `options` takes it over. That order comes from the
// class, where `options` is declared after them, and must stay so. Moving the pointer leaves the
// Options object where it is, so the references stay valid.
SceneManager::SceneManager(std::unique_ptr<Options> own)
    : graphicConfig(own->graphic),
      mainUIConfig(own->mainUI),
      uiSoundConfig(own->uiSound),
      controlConfig(own->control),
      uiConfig(own->ui),
      etcConfig(own->etc),
      options(std::move(own)) {}
// Defined here because destroying the unique_ptr needs the complete Options type, which the header
// only declares.
SceneManager::~SceneManager() = default;

// These are bound to the variables themselves, not to their present contents, so they show
// whatever `inst` holds later.
Ref<NetManager>& SceneManager::netManager = NetManager::inst;
Ref<FieldPlayerManager>& SceneManager::fieldPlayerManager = FieldPlayerManager::inst;
Ref<OPCManager>& SceneManager::opcManager = OPCManager::inst;
Ref<TutorialManager>& SceneManager::tutorialManager = TutorialManager::inst;

void SceneManager::OnCreated() {
  object().SurviveScenes();
  inst = this;
  object().Add<FieldPlayerManager>();
  mobManager = object().Add<MobManager>();
  object().Add<OPCManager>();
  npcManager = object().Add<NPCManager>();
  effectManager = EffectManager::instance();
  effectManager->object().parent(&object());
  portalManager = object().Add<PortalManager>();
  soundManager = SoundManager::instance();
  object().Add<NetManager>();
  objectManager = object().Add<ObjectManager>();
  serverTimeManager = object().Add<ServerTimeManager>();
  uiSoundManager = object().Add<UISoundManager>();
  fieldObjectManager = std::make_shared<FieldObjectManager>();
  mobDropManager = object().Add<MobDropManager>();
  battleRoyalObjectManager = object().Add<PvPvEBattleRoyalObjectManager>();
  selectableObjectManager = object().Add<SelectableObjectManager>();
  tweenMessageManager = object().Add<TweenMessageManager>();
  object().Add<TutorialManager>();
  achievementManager = object().Add<AchievementManager>();
  friendManager = object().Add<FriendManager>();
  object().Add<PartyManager>();
  // Both managers are told of each chosen object, the drops first.
  selectableObjectManager->onAction.Add(this, [](ISelectableObject* chosen) {
    mobDropManager->OnAction(chosen);
    battleRoyalObjectManager->OnAction(chosen);
  });
  Input::paused.Add(this, [this](bool isPause) { SyncAnimationPause(isPause); });
}

void SceneManager::currentField(const FieldElement* value) {
  // Field and status row are both replaced before the event, so listeners already see the new
  // pair. Null clears both.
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
  // Listeners hear of the lost field here, when characters, effects and portals have been reset
  // but drops and battle objects have not. The moving-floor flag and the list of map animations
  // are not touched by Reset; they have calls of their own.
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
  Services::UnloadResources(true);
}

// --- the current field

int32_t SceneManager::currentFieldMobDrawMax() {
  // A field's own limit counts from 1 up; anything lower falls back to the general constant.
  return field && field->mobDrawNMax >= 1 ? field->mobDrawNMax : gr().constData.mobDispMaxCount();
}
float SceneManager::gravity() {
  // Used without a status row and also when the row says 0, so a field can't ask for zero gravity.
  constexpr float usual = 21;
  return fieldStatus && fieldStatus->field_gravity != 0 ? fieldStatus->field_gravity : usual;
}
bool SceneManager::isInstanceField() {
  constexpr int32_t firstInstanceField = 30000;
  return field && field->field_no >= firstInstanceField;
}
bool SceneManager::isExFriendHitField() { return field && GameSystem::dungeonController; }
bool SceneManager::isFixedCamera() {
  DungeonControllerSuperClass* room = GameSystem::dungeonController;
  return (field && field->isHomeOrLobby()) || (room && (room->enablePreparationCamera() || room->enableResultCamera()));
}
bool SceneManager::IsOptimizeCharaMove() { return !hasMoveFloor && !(field && field->is_dual_floor); }
bool SceneManager::InspectionChangeNotifyEnable() const { return uiConfig.powerChangeNotify && NotifyEnable(); }

bool SceneManager::NotifyEnable() { return !TutorialManager::enable() && !MatchingManager::latestMatchingNow(); }

float SceneManager::invincibleFieldInTime() {
  // The room is asked about first: without one the general constant holds, even on a PvP field.
  // invincibleReviveTime chooses in the same way.
  auto& constants = gr().constData;
  if (!GameSystem::dungeonController) return constants.invincibleFieldIn();
  return OPCManager::IsPvpField() ? constants.invinciblePvpFieldIn() : constants.invincibleDungeonFieldIn();
}
float SceneManager::invincibleReviveTime() {
  auto& constants = gr().constData;
  if (!GameSystem::dungeonController) return constants.invincibleRevive();
  return OPCManager::IsPvpField() ? constants.invinciblePvpRevive() : constants.invincibleDungeonRevive();
}

void SceneManager::AdjustFOV() {
  Camera* camera = Camera::main();
  if (defaultFOV <= 0 || !camera) return;
  constexpr float wide = 16 / 9.f;
  Vector2 size = camera->pixels();
  // How much narrower than 16:9 the screen is, and 1 for wider ones. At 1600x1200 it is 1.33,
  // which turns a default of 60 degrees into about 75. The result is computed from defaultFOV and
  // not from the camera's present angle, so repeated calls don't add up.
  float narrow = std::max(1.f, wide * size.y / size.x);
  camera->fieldOfView = 2 * std::atan(std::tan(defaultFOV / 2 * degrees) * narrow) / degrees;
}

// --- moving floors

void SceneManager::CheckHasMoveFloor(const SceneObject& object) {
  // The first moving floor settles it, and later objects skip the layer test until
  // ResetHasMoveFloor.
  if (hasMoveFloor || !CommonUtilBase::HasLayer(&object, KestroLayerMask::MOVE_FLOOR)) return;
  ApplyHasMoveFloor(hasMoveFloor = true);
}
void SceneManager::ResetHasMoveFloor() { ApplyHasMoveFloor(hasMoveFloor = false); }

void SceneManager::ApplyHasMoveFloor(bool has) {
  // Reaches only the characters that exist at this moment; the player may not be there yet.
  if (PlayerController::inst) PlayerController::inst->UpdateMoveFloorController(has);
  for (auto& player : opcManager->opcList()) player->UpdateMoveFloorController(has);
  for (auto& monster : mobManager->spownMonsterList()) monster->UpdateMoveFloorController(has);
}

// --- animations by the server's clock

namespace {

void Seek(const SyncTimeAnimation& animated, float time) {
  for (auto& animation : animated.animations) CommonUtil::SeekToAnimation(animation, time);
}

}  // namespace

float SceneManager::GetSyncTime(ServerTimeManager::Moment moment, float length) {
  // Only the time within the hour is used. Its milliseconds stay below 3,600,000, which a float
  // holds exactly, while a full date would lose precision. At 10:02:05.500 a 10-second animation
  // gets 125.5 modulo 10, so 5.5. The length must be above 0.
  auto inHour = moment - std::chrono::floor<std::chrono::hours>(moment);
  return std::fmod(static_cast<float>(inHour.count()) / 1000, length);
}

void SceneManager::SyncMapAnimation(SceneObject& mapObject) {
  auto* animated = mapObject.GetBelow<SyncTimeAnimation>();
  // Nothing without a positive length gets into the list, so the seek after a pause can divide by
  // it as well.
  if (!animated || animated->timeSec <= 0 || animated->animations.empty()) return;
  Seek(*animated, GetSyncTime(serverTimeManager->EmulationMoment(), animated->timeSec));
  syncTimeAnimations.push_back(animated);
}

/// The server's clock runs on while the program sleeps, but the animations stood still.
void SceneManager::SyncAnimationPause(bool isPause) {
  // Going to sleep needs nothing; the work is done on waking.
  if (isPause) return;
  for (auto& animated : syncTimeAnimations) {
    // Entries whose animation is gone are passed over, and stay listed until ForgetMapAnimations.
    if (animated) Seek(*animated, GetSyncTime(serverTimeManager->EmulationMoment(), animated->timeSec));
  }
}

void SceneManager::OnUpdate() {
  if (frameClock.realTime < nextObjectCheck) return;
  // Counted from now and not from the missed moment, so a long frame leads to one update and not
  // to several in a row.
  nextObjectCheck = frameClock.realTime + 1;
  fieldObjectManager->UpdateTimes();
}

// --- items

// Nothing calls it yet.
Task SceneManager::ItemUseTask(InventoryListResponsePacket::Bag bag) {
  using Result = InventoryUseResponsePacket;
  // `bag` is taken by value because the coroutine still reads it after this wait, when a caller's
  // object might be gone.
  auto answer = co_await CommonApi::UseItemStart(bag.itemUniqueNo, false, 0);
  auto* item = bag.itemElement();
  // No answer at all counts as NG, which ends in the last of the four texts.
  int32_t result = answer ? answer->inResult : Result::NG;
  std::string message = Say(result == Result::OK              ? Text::GuildSkillMenuUI11
                            : result == Result::NG_NON        ? Text::ItemCheckUI13
                            : result == Result::NG_MAX_EXPAND ? Text::ItemCheckUI28
                                                              : Text::ItemCheckUI12);
  // Only the success text takes the item's name, and it stays unformatted if the item isn't found.
  if (result == Result::OK && item) message = Format(message, item->fullName());
  co_await ShowOk(
      {.title = Say(Text::ItemCheckUI1), .message = message, .bgType = DialogBase::BackgroundType::BlurButton});
  // Reached once the dialog's wait is over, after failure as well as success, so play and input
  // are freed either way.
  invalidGamePlay(false);
  UIManager::MainUIVisible(true);
}
