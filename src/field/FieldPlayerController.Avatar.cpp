/*
 * Gives a character its model, replaces it, and handles the time it spends as a monster. A request
 * waits in reserveAvatarInfo until UpdateSetAvatarTask moves it to generatingAvatarInfo and starts
 * SetAvatarTask, which happens for one character at a time. SetAvatar takes over a finished model:
 * it unloads the old one, finds bones and animation anew and carries on the motion. StashAvatar
 * sets a model aside with its weapon data, and EndSummonerTransformTask puts it back, or has a new
 * one built if there is none.
 */
#include "field/FieldPlayerController.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "avatar/AvatarUtil.h"
#include "avatar/SalonWindowManager.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/AnimationClipManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "resources/EffectManager.h"

namespace {

int buildingAvatars = 0;  // of all characters; only one is built at a time

void Unload(const std::shared_ptr<AvatarObjectInfo>& avatar) {
  if (!avatar || !avatar->mainObject) return;
  AvatarUtil::UnloadAvatar(avatar->mainObject);
  Destroy(avatar->mainObject.get());
}

}  // namespace

bool FieldPlayerController::isFixedAvatarPlayer() const {
  return fixedAvatarType == FixedAvatarType::Pvp_Player || fixedAvatarType == FixedAvatarType::Transform_Player;
}
bool FieldPlayerController::isFixedAvatarMonster() const {
  return fixedAvatarType == FixedAvatarType::Pvp_Monster || fixedAvatarType == FixedAvatarType::Transform_Monster;
}

const AvatarDisplay* FieldPlayerController::avatarDisplay() const {
  return avatarObject ? avatarObject->avatarDisplay.get() : nullptr;
}

// The one being built goes before the one that waits. The pointer leads into the member itself, so
// it must not be kept once that member is emptied or replaced.
const FieldPlayerController::AvatarInfo* FieldPlayerController::NextAvatar() const {
  return generatingAvatarInfo ? &*generatingAvatarInfo : reserveAvatarInfo ? &*reserveAvatarInfo : nullptr;
}
const AvatarDisplay* FieldPlayerController::UsingAvatarDisplay() const {
  return NextAvatar() ? &NextAvatar()->avaDisp : avatarDisplay();
}
GraphicConfig::QualityType FieldPlayerController::UsingGraphicsQuality() const {
  return NextAvatar() ? NextAvatar()->gQuality : currentGraphicQuality;
}

// --- a new model

void FieldPlayerController::SetAvatar(std::shared_ptr<AvatarObjectInfo> new_avatar, GraphicConfig::QualityType gQuality,
                                      FixedAvatarType fixedType) {
  // Read first, because charAnim belongs to the old model, which is unloaded next. What a monster
  // model was playing is not carried over.
  auto [motion, time] = isMonsterModel() ? std::pair<std::string, float>() : PlayingMotion();
  // The same avatar may be set again, and its model must then survive.
  if (avatarObject != new_avatar) Unload(avatarObject);
  rightWeapon = leftWeapon = nullptr;

  avatarObject = std::move(new_avatar);
  fixedAvatarType = fixedType;
  SceneObject& model = *avatarObject->mainObject;
  model.parent(&object());
  if (fixedType != FixedAvatarType::Transform_Monster) {
    model.localPosition({});
    model.localRotation({});
  }
  ApplyAvatarScale();
  BindModel(model);
  // A model of low quality uses the first renderer found below it, even an inactive one; others
  // use the one on the hips. BindModel has to run before this, since body() depends on the bone
  // that it finds.
  auto* shown = gQuality == GraphicConfig::QualityType::Low ? model.GetBelow<Renderer>(Inactive::Include)
                                                            : body().Get<Renderer>();
  viewModelRenderer = shown;
  SetSilhouetteColor();
  AvatarUtil::UpdateAttributeEffect(avatarObject, elementAttributes);
  InitWeaponTrans();
  if (isFixedAvatarMonster()) FindOrCreateMasterBone();

  // Goes on where the old model was: 0.4 seconds into "run" stays 0.4 seconds into "run". Without
  // a motion, or if the new model cannot get the clip, it lies dead or stands by.
  if (!motion.empty() && AnimPlayWrapper(motion, !isFixedAvatarMonster())) {
    if (auto* state = charAnim->Find(motion)) state->time = time;
  } else {
    AnimPlayWrapper(GetSysMotion(isDead ? ActionAnimationType::DeadDown : ActionAnimationType::Standby));
  }
  // The flag still says sheathed from the old model, so it is switched off and on again to have
  // the weapons of the new one put away.
  if (isSheathe) {
    SheatheWeapon(false);
    SheatheWeapon(true);
  } else {
    SheatheCancel();
  }
  currentGraphicQuality = gQuality;
  object().localScale({1, 1, 1});
}

/// The clip that has played longest, and how long.
std::pair<std::string, float> FieldPlayerController::PlayingMotion() const {
  std::pair<std::string, float> found;
  if (!charAnim) return found;
  for (auto& state : charAnim->states()) {
    // With "walk" at 0.5 and "run" at 2 seconds the result is "run" and 2. A state still at 0 is
    // not found, and the empty name then makes SetAvatar choose a motion itself.
    if (state->enabled && state->time > found.second) found = {state->name, state->time};
  }
  return found;
}

void FieldPlayerController::BindModel(SceneObject& model) {
  charAnim = model.GetBelow<Animation>(Inactive::Include);
  if (charAnim) {
    PlayerController* player = PlayerController::inst;
    bool isAlly = IsOPC() && player && teamType == player->teamType;
    bool always = IsOwnPC() || isAlly || isMonsterModel();
    charAnim->culling = always ? Animation::Culling::AlwaysAnimate : Animation::Culling::WhileVisible;
    charAnim->object().GetOrAdd<AnimationEventHandler>()->Init(this);
  }
  // Must come before the calls of getBone, which look in the map that this fills.
  allTransforms(&model);
  viewModelTrans = getBone(avatargen::boneName_Hips);
  rightWeaponTrans = getBone(avatargen::boneName_RightWeapon);
  leftWeaponTrans = getBone(avatargen::boneName_LeftWeapon);
}

void FieldPlayerController::allTransforms(SceneObject* root) {
  allTransformName.clear();
  // Where several nodes share a name, emplace keeps the one that the walk meets first.
  root->Walk([this](SceneObject& node) { return allTransformName.emplace(node.name(), &node), true; });
}

void FieldPlayerController::ApplyAvatarScale() {
  float scale = avatarScale();
  if (avatarObject && avatarObject->mainObject) avatarObject->mainObject->localScale({scale, scale, scale});
}

/// The bone that carries a monster's own movement.
void FieldPlayerController::FindOrCreateMasterBone() {
  if (!charAnim) return;
  masterMoveTransform = nullptr;
  for (SceneObject* node : charAnim->object().children()) {
    if (node->name() == "master") masterMoveTransform = node;
  }
  if (!masterMoveTransform) masterMoveTransform = SceneObject::Create("master", &charAnim->object());
}

// --- having one built

void FieldPlayerController::ReserveSetAvatarTask(const AvatarDisplay& inAva, int32_t weaponItemNo,
                                                 const ItemAttributeData& attributes,
                                                 GraphicConfig::QualityType gQuality) {
  // No model has been set so far, so a temporary one is shown until the real one is built.
  // SetAvatar then changes the quality, which keeps this from happening again.
  if (currentGraphicQuality == GraphicConfig::QualityType::None) ShowTemporaryModel(inAva);
  // Replaces a request that still waits: of three changes made before a build can start, just the
  // last is built.
  reserveAvatarInfo = {inAva, weaponItemNo, attributes, gQuality};
}

void FieldPlayerController::ShowTemporaryModel(const AvatarDisplay& look) {
  if (auto avatar = avatargen::GetTempAvatarObjectInfo(std::make_shared<AvatarDisplay>(look))) {
    SetAvatar(avatar, GraphicConfig::QualityType::Low, FixedAvatarType::None);
  }
}

// For changes of equipment while another look is on its way: sex, face, hair and colours come from
// that look, the rest from inAva. It is taken by value because it is altered here.
void FieldPlayerController::OverWriteReserveAvatarTask(AvatarDisplay inAva, int32_t weaponItemNo,
                                                       const ItemAttributeData& attributes,
                                                       GraphicConfig::QualityType gQuality) {
  if (NextAvatar()) {
    const AvatarDisplay& look = NextAvatar()->avaDisp;
    inAva.sex_no = look.sex_no;
    inAva.face_id_org = look.face_id_org;
    inAva.hair_id_org = look.hair_id_org;
    inAva.skin_color = look.skin_color;
    inAva.hair_color = look.hair_color;
    inAva.face_color = look.face_color;
  }
  ReserveSetAvatarTask(inAva, weaponItemNo, attributes, gQuality);
}

void FieldPlayerController::UpdateSetAvatarTask() {
  // When one of these tests fails the request simply stays reserved, and a later call tries again.
  // The counter is shared, so a build of one character holds back those of the others.
  if (!reserveAvatarInfo || generatingAvatarInfo || buildingAvatars > 0) return;
  if (SalonWindowManager::IsActive() || !isRendering || isTransformed()) return;
  generatingAvatarInfo = std::exchange(reserveAvatarInfo, {});
  StartTask(SetAvatarTask());
}

Task FieldPlayerController::SetAvatarTask() {
  // Lives in the coroutine, so its destructor runs when the task ends and also when it is stopped
  // halfway. Without it a stopped build would leave buildingAvatars above 0 and no character would
  // get a new model.
  struct Building {
    Ref<FieldPlayerController> character;
    bool isOver = false;
    ~Building() {
      --buildingAvatars;
      if (!character) return;
      auto info = std::exchange(character->generatingAvatarInfo, {});
      // Hidden meanwhile, it is built when it is seen again.
      bool isStopped = !isOver && !character->object().active();
      // A build cut short by hiding goes back in the queue, unless a newer request already waits
      // there; that one must not be overwritten by the older.
      if (isStopped && !character->reserveAvatarInfo) character->reserveAvatarInfo = std::move(info);
    }
  };
  ++buildingAvatars;
  Building building{this};
  const AvatarInfo& info = *generatingAvatarInfo;
  co_await AvatarUtil::SetAvatarTask(this, std::make_shared<AvatarDisplay>(info.avaDisp), info.equipWeaponItemNo,
                                     info.itemAttributeData, info.gQuality, FixedAvatarType::None);
  building.isOver = true;
}

void FieldPlayerController::UpdateGraphicsQuality(GraphicConfig::QualityType gQuality) {
  // The waiting request will be built last, so its quality is the one that will remain.
  const AvatarInfo* latest = reserveAvatarInfo ? &*reserveAvatarInfo : NextAvatar();
  bool isUpToDate = latest ? latest->gQuality == gQuality
                           : currentGraphicQuality == gQuality && !EffectManager::needChangeEffectQuality;
  const AvatarDisplay* look = UsingAvatarDisplay();
  if (!isUpToDate && look) {
    // Copied, since look may point into the reservation or the model that this call can replace.
    ReserveSetAvatarTask(AvatarDisplay(*look), equipWeaponItemNo, itemAttributeData, gQuality);
  }
}

void FieldPlayerController::UpdateGraphicsQualityByOptionSetting() {
  UpdateGraphicsQuality(SceneManager::inst->graphicConfig.GetAvatarQuality(this));
}

// --- being a monster for a while

TaskHandle<void> FieldPlayerController::StartSummonerTransform(int32_t transform_id) {
  return StartSummonerTransform(gr().monsterData.Find(transform_id));
}
TaskHandle<void> FieldPlayerController::StartSummonerTransform(const MonsterElement* element) {
  return element ? StartTask(StartSummonerTransformTask(element)) : TaskHandle<void>();
}
TaskHandle<void> FieldPlayerController::EndSummonerTransform() { return StartTask(EndSummonerTransformTask()); }

Task FieldPlayerController::StartSummonerTransformTask(const MonsterElement* element) {
  transformedId = element->monster_no;
  StatusValueIconSet(BuffIconElement::Target::TRANSFORM, 1);
  if (PlayerController::inst && teamType == PlayerController::inst->teamType) {
    if (!TransformEffObj) TransformEffObj = MakeEffect(GameConstants::EffectTransformID, 3600);
    MakeEffect(GameConstants::EffectTransformStartID, 10);
  }
  co_await AvatarUtil::SetFixedTransformMonsterTask(this, element);
  StopSkill(StopSkillType::NotDeleteCollision);
  DoIdling();
  ResetInputType();
  co_await NextFrame();
}

Task FieldPlayerController::EndSummonerTransformTask() {
  transformedId = 0;
  StatusValueIconSet(BuffIconElement::Target::TRANSFORM, 0);
  RemoveEffect(TransformEffObj);
  // A stashed model is put back at once. Otherwise the look of the present avatar is built again,
  // which takes time, and the monster data below is kept until that is done.
  if (stashAvatar->Has()) {
    stashAvatar->Pop(*this);
  } else if (avatarObject) {
    co_await AvatarUtil::SetAvatarTask(this, avatarObject->avatarDisplay, equipWeaponItemNo, itemAttributeData,
                                       UsingGraphicsQuality(), FixedAvatarType::None);
  }
  monster = nullptr;
  monsterStatus = nullptr;
  // Without monster data damage_areaS writes slot 0 alone. Further areas of the monster would stay
  // behind at their last place and could still be hit.
  damage_area_dataS.resize(1);
  ConstantData = {};
  tall = playerTall;
  object().localScale({1, 1, 1});
  // Follows the clearing of monster, because InitShadowObject would otherwise choose the monster's
  // shadow for a mob.
  ChangeShadowObject();
  LifeBarUpdate(true, true);
  if (isDead) {
    AnimPlayWrapper(GetSysMotion(ActionAnimationType::DeadDown));
  } else {
    StopSkill(StopSkillType::DeleteCollisionAll);
    DoIdling();
  }
}

void StashAvatar::Stash(FieldPlayerController& target) {
  Clear();
  equipWeaponItemNo = target.equipWeaponItemNo;
  itemAttributeData = target.itemAttributeData;
  if (!target.avatarObject) return;
  target.SheatheCancel();
  // The target is left without an avatar, so the next SetAvatar finds nothing to unload and this
  // model survives, hidden. SheatheCancel comes earlier because it needs the model in place.
  prev_avatar = std::exchange(target.avatarObject, nullptr);
  if (prev_avatar->mainObject) prev_avatar->mainObject->active(false);
}

void StashAvatar::Pop(FieldPlayerController& target) {
  target.SetDefaultSkill(equipWeaponItemNo, itemAttributeData);
  // Taken out of the stash before it is handed over, so that Clear at the end does not unload the
  // model now in use.
  if (auto avatar = std::exchange(prev_avatar, nullptr); avatar && avatar->mainObject) {
    avatar->mainObject->active(true);
    target.SetAvatar(avatar);
  }
  Clear();
}

void StashAvatar::Clear() {
  Unload(std::exchange(prev_avatar, nullptr));
  equipWeaponItemNo = 0;
  itemAttributeData = {};
}

// Changes what the character will turn back into while it is still a monster. The new model is
// hidden until Pop; a null avatar leaves the stash as it was.
void StashAvatar::Overwrite(std::shared_ptr<AvatarObjectInfo> avatar, int32_t weaponItemNo,
                            const ItemAttributeData& overrideData) {
  if (!avatar) return;
  Unload(prev_avatar);
  prev_avatar = std::move(avatar);
  if (prev_avatar->mainObject) prev_avatar->mainObject->active(false);
  equipWeaponItemNo = weaponItemNo;
  itemAttributeData = overrideData;
}
