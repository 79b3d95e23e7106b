/*
 * Looks after what is seen of a character apart from its motions: transparency, outline, shadow,
 * water, effects and the panel over its head. OnLateUpdate joins the fading of the dead with that
 * of the hiding and writes the result into the materials. Shadow, ripple and splash are objects
 * made when needed and moved by their update methods, which take a height from the caller. The
 * panel is made by IsInHpBarViewDist, and the methods that refresh it do nothing before that.
 */
#include "api/Friends.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "avatar/AvatarObjectInfo.h"
#include "avatar/KestroShaders.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/GuideLineObject.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/TargetCameraWork.h"
#include "hud/OverheadPanelRoot.h"
#include "resources/EffectManager.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr float halfTransparent = 0.2f;
constexpr double splashTimeMax = 0.5, sampleTime = 0.1;

void DestroyIfAny(Ref<SceneObject>& object) {
  if (object) Destroy(object.get());
}

}  // namespace

// --- seen or not

void FieldPlayerController::RenderChange(bool isRender) {
  CommonUtilBase::RenderChange(&object(), isRender);
  isRendering = isRender;
  // Showing the whole object can bring back the weapons too, which are not to be seen during an
  // emotion.
  if (isRender && !isSheathe && isEmotioning()) WeaponDispChange(false);
}

bool FieldPlayerController::IsModelRender() const { return viewModelRenderer && viewModelRenderer->enabled(); }

void FieldPlayerController::OnLateUpdate() {
  // HiddingAlpha uses the local player without a check of its own, so this test has to stay in
  // front of it.
  if (!PlayerController::inst || IsNPC()) return;
  hiddingAlpha = HiddingAlpha();
  // The two multiply: an ally who hides at 0.2 and is half faded by death is drawn at 0.1.
  LateUpdateAlpha(deadFadeAlpha * hiddingAlpha);
}

/// Allies see who hides; enemies only see a glimpse now and then.
float FieldPlayerController::HiddingAlpha() {
  float full = buffStatus.hiddingFullTransparentTime, half = buffStatus.hiddingHalfTransparentTime;
  // Also keeps a half of 0 away from the division below. The time goes back to 0, so the next
  // hiding begins unseen.
  if (!isHiding() || half <= 0) {
    buffStatus.hiddingTime = 0;
    return 1;
  }
  if (teamType == PlayerController::inst->teamType) return halfTransparent;
  buffStatus.hiddingTime += frameClock.realDelta;
  // One round is the unseen time and then the glimpse. With full 3 and half 1 the alpha is 0 up to
  // second 3, rises to 0.2 at 3.5, is back to 0.1 at 3.75 and reaches 0 at 4, where the next round
  // begins.
  auto time = static_cast<float>(std::fmod(buffStatus.hiddingTime, full + half));
  if (time < full) return 0;
  float middle = half / 2;
  return (1 - std::abs((time - full - middle) / middle)) * halfTransparent;
}

void FieldPlayerController::LateUpdateAlpha(float alpha) {
  alpha = Clamp01(alpha);
  bool transparent = alpha < 1;
  // Nothing is written while the character stays opaque. In the frame where it becomes opaque
  // again appliedTransparent is still true, so the alpha of 1 gets through once; without that it
  // would stay faint.
  if (!transparent && !appliedTransparent) return;
  appliedTransparent = transparent;
  for (auto* renderer : object().GetAllBelow<Renderer>(Inactive::Include)) {
    for (auto& material : renderer->materials()) material->Set(KestroShaders::distanceAlphaId, alpha);
  }
  if (!avatarObject) return;
  for (auto& [id, effect] : avatarObject->arcanaEffectList) {
    // Acts only on a change. These effects are stopped at an alpha of 0.9 just as at 0.2, and run
    // again when the character is fully opaque.
    if (!effect || effect->stopped() == transparent) continue;
    effect->stopped(transparent);
    effect->SetState(!transparent && effect->emitting());
  }
}

// --- its outline behind walls

std::optional<Color> FieldPlayerController::SilhouetteColor() const {
  ConstData& consts = gr().constData;
  if (invincible()) return {};
  if (isMonsterModel()) {
    return monster && monster->enableSilhouette ? std::optional(consts.silhouetteColorMob()) : std::nullopt;
  }
  PlayerController* player = PlayerController::inst;
  bool isAlly = player && GameSystem::inst && teamType == player->teamType && GameSystem::isPvPvEDungeonPlaying();
  // The colours for player and party apply in a PvPvE dungeon only; elsewhere even the local
  // player gets the one for others.
  if (!isAlly) return consts.silhouetteColorOther();
  return IsOPC() ? consts.silhouetteColorPartyMember() : consts.silhouetteColorPlayer();
}

void FieldPlayerController::ShowSilhouette(std::optional<Color> color) {
  for (auto* renderer : object().GetAllBelow<Renderer>(Inactive::Include)) {
    if (dynamic_cast<ParticleSystem*>(renderer)) continue;
    for (auto& material : renderer->materials()) {
      if (color) {
        material->passes.insert("Silhouette");
        material->Set(KestroShaders::silhouetteColorId, *color);
      } else {
        material->passes.erase("Silhouette");
      }
    }
  }
}

void FieldPlayerController::SetSilhouetteColor() { ShowSilhouette(SilhouetteColor()); }
void FieldPlayerController::ResetSilhouetteColor() { ShowSilhouette({}); }

// --- its shadow

void FieldPlayerController::InitShadowObject() {
  if (isObjNPC() || ShadowObj) return;
  if (IsMob() && monster) {
    // A shadow effect that is not found leaves the monster without a shadow. The scale multiplies
    // that of the effect itself: 0.5 with a shadowEffectScale of 3 gives 1.5.
    ShadowObj = EffectManager::GetSystemEffectObjectByID(monster->shadowEffectId, &object());
    if (ShadowObj) ShadowObj->localScale(ShadowObj->localScale() * monster->shadowEffectScale);
  } else {
    ShadowObj = EffectManager::SetShadowObject(&object());
  }
}

void FieldPlayerController::ChangeShadowObject() {
  // The old one has to go first, since InitShadowObject makes nothing while there is one.
  DestroyIfAny(ShadowObj);
  InitShadowObject();
}

void FieldPlayerController::UpdateShadowPosition(float inY) {
  if (!ShadowObj) return;
  ShadowObj->active(isRendering && !isHiding() && !is_camera_man());
  if (!ShadowObj->activeSelf()) return;
  Vector3 place = body().position();
  // The shadow is not put above the body: with the ground at 2 and the hips at 1.5 it lies at 1.5.
  ShadowObj->position({place.x, std::min(inY, place.y), place.z});
}

// --- in water

std::optional<Vector3> FieldPlayerController::GetWaterHeight() const {
  if (!SceneManager::hasWater || !isRendering || !SceneManager::inst->graphicConfig.GetDrawSplashEffect(this))
    return {};
  Vector3 place = body().position();
  auto height = CommonUtilBase::GetWaterHeight(place, tall);
  if (!height) return {};
  return Vector3{place.x, *height, place.z};
}

void FieldPlayerController::UpdateWaterEffect(float groundY) {
  auto water = GetWaterHeight();
  // Water counts only where the ground does not rise above it: with the surface at 1.2, ground at
  // 1 is in water and a bridge at 1.5 is not.
  isOnWater = water && groundY <= water->y;
  double splashAge = frameClock.realTime - splashTime;
  if (!isOnWater) {
    DestroyIfAny(waterRippleObj);
    // The ripple goes at once, but a splash may finish its half second after the character has
    // left the water.
    if (splashAge > splashTimeMax) DestroyIfAny(waterSplashObj);
  } else {
    if (!waterRippleObj) waterRippleObj = EffectManager::GetWaterRippleObject();
    if (!waterRippleObj) return;
    waterRippleObj->parent(&object());
    waterRippleObj->position(*water);
    if (IsFastInWater()) return Splash(*water);
    if (waterSplashObj && splashAge > splashTimeMax) waterSplashObj->active(false);
  }
  if (!waterSplashObj || !waterSplashObj->activeSelf()) return;
  splashPlace.y -= static_cast<float>(splashAge);  // it sinks back
  // The splash is a child of the character, so its place and rotation are set again on each
  // update; otherwise it would move along instead of staying where it rose.
  waterSplashObj->position(splashPlace);
  waterSplashObj->rotation(splashRotation);
}

/// Faster than a unit a second, looked at from time to time.
bool FieldPlayerController::IsFastInWater() {
  double passed = frameClock.realTime - lastBodyTime;
  if (passed <= sampleTime) return false;
  Vector3 place = body().position();
  // Distance and time are compared as squares: 0.3 units in 0.2 seconds is 0.09 against 0.04 and
  // so fast, 0.1 units is not. The exchange also stores the place for the next sample; between
  // samples the answer is false.
  bool fast = (place - std::exchange(lastBodyPlace, place)).squaredLength() > passed * passed;
  lastBodyTime = frameClock.realTime;
  return fast;
}

void FieldPlayerController::Splash(Vector3 place) {
  if (!waterSplashObj) waterSplashObj = EffectManager::GetWaterSplashObject();
  if (!waterSplashObj) return;
  waterSplashObj->parent(&object());
  waterSplashObj->active(true);
  waterSplashObj->position(splashPlace = place);
  waterSplashObj->rotation(splashRotation = object().rotation());
  splashTime = frameClock.realTime;
}

// --- effects

void FieldPlayerController::OccurEffect(EffectController* effObj, bool syncPos) {
  if (!effObj) return;
  if (syncPos) {
    effObj->object().position(object().position());
    effObj->object().rotation(Quaternion::Euler(effObj->object().rotation().angles() + object().rotation().angles()));
  }
  auto* skin = dynamic_cast<SkinnedMeshRenderer*>(viewModelRenderer.get());
  if (!skin) return;
  if (auto* shape = effObj->object().GetBelow<SkinnedMeshShape>(Inactive::Include)) shape->SetSkinnedMeshRenderer(skin);
  if (auto* copier = effObj->object().GetBelow<SkinnedMeshToMeshFilter>(Inactive::Include))
    copier->SetSkinnedMeshRenderer(skin);
}

void FieldPlayerController::ShowUiOperationEffect(bool show) {
  if (!show) return RemoveEffect(uiOperationEffect);
  if (uiOperationEffect) return;
  uiOperationEffect = EffectManager::instance()->GetEffectObject("UI_THINK");
  if (!uiOperationEffect) return;
  uiOperationEffect->SetTargetController(this);
  uiOperationEffect->object().parent(&object());
  uiOperationEffect->object().localPosition({});
  uiOperationEffect->object().localRotation({});
  // It has to last until ShowUiOperationEffect(false) removes it, however long the player takes.
  uiOperationEffect->autoDestroy = false;
  uiOperationEffect->Show();
}

void FieldPlayerController::DispWarpEffect(Vector3 from, Vector3 to) {
  if (!IsMob() || !monster || !monster->dispWarpEffect) return;
  auto show = [this](const std::string& id, Vector3 place, float scale) {
    if (!id.empty()) {
      EffectManager::ApplyScale(EffectManager::instance()->MakeEffect(id, place, object().rotation()), scale);
    }
  };
  show(monster->spawnEffectId, to, monster->spawnEffectScale);
  show(monster->systemKillEffectId, from, monster->systemKillEffectScale);
}

void FieldPlayerController::SetPickUpEffect() {
  EffectManager::instance()->MakeEffect(GameConstants::EffectPickUpItemID, object().position(), object().rotation());
}

void FieldPlayerController::UpdateKeeper() {
  auto& objects = SceneManager::battleRoyalObjectManager;
  // SetKeeper takes null as well and then removes the lead. With another object it keeps the lead
  // and points it there.
  if (objects) SetKeeper(objects->GetObject(objects->KeptObject(seatId)));
}

void FieldPlayerController::SetKeeper(PvPvEBattleRoyalObjectController* obj) {
  if (!obj) return DestroyIfAny(keeperLeadObj);
  if (!keeperLeadObj) keeperLeadObj = SceneObject::Create("LeadObject", &object());
  keeperLeadObj->GetOrAdd<LeadObject>()->Init(&body(), *obj);
}

// --- the panel over its head

void FieldPlayerController::IsInHpBarViewDist(bool isIn) {
  if (!isIn || overheadPanel || !PlayerController::inst) return;
  auto* targets = PlayerController::inst->TargetCameraWork();
  auto* root = UIManager::inst ? UIManager::inst->overheadRoot.get() : nullptr;
  // Only the character that the local player has as target gets a panel here. Leaving the distance
  // does not remove it, as a false isIn just returns.
  if (!root || !targets || targets->anyTarget() != this) return;
  overheadPanel = root->AddPanelOPC(this);
  if (overheadPanel) overheadPanel->InitAll();
}

void FieldPlayerController::LifeBarUpdate(bool nameUpdate, bool iconUpdate) {
  if (!overheadPanel) return;
  if (nameUpdate) overheadPanel->InitLifebar();
  if (iconUpdate) overheadPanel->InitIcon();
  // Without either flag just the shown values are refreshed; name and icon are set up again on
  // request.
  if (!nameUpdate && !iconUpdate) overheadPanel->UpdateDisplay();
}

TaskHandle<void> FieldPlayerController::GuildInfoUpdate() {
  return StartTask([this]() -> Task {
    if (auto profile = co_await CommonApi::GetCharacterProfileStart(playerNo)) {
      guildName = profile->info.guild_name;
      guildNo = profile->info.guild_no;
      guildJoinedTime = profile->info.guild_join_date;
    }
    // Runs even if the profile did not come; the guild fields then keep their former values.
    LifeBarUpdate(true, true);
  });
}

void FieldPlayerController::UpdateKillCountIcon() {
  if (overheadPanel) overheadPanel->KillIconUpdate();
}
void FieldPlayerController::UpdateToggleIcon(std::optional<bool> isOn) {
  if (overheadPanel) overheadPanel->ToggleBoxUpdate(isOn);
}
void FieldPlayerController::UpdateHasKeyIcon() {
  if (overheadPanel) overheadPanel->HasKeyUpdate();
}
void FieldPlayerController::UpdateEndBossRanking() {
  if (overheadPanel) overheadPanel->AddEndBossRank();
}
