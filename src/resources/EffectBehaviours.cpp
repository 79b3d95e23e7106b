/*
 * Gives spawned effects their behaviour: facing a camera, following the player, moving, scrolling
 * textures, spawning copies, showing late and ending themselves. The components mostly work alone
 * and are driven by the engine's callbacks: the created or started step fetches what the update
 * step then uses. Widgets ties fields to the names that templates fill, and
 * RegisterEffectBehaviours makes the types and the readers of their values known.
 * EffectMaterialPropertyController applies a list of EffectMaterialProperty, and its instances
 * share one static flag that spreads their work over two frames.
 */
#include "resources/EffectBehaviours.h"

#include "app/GameSystem.h"
#include "core/Collections.h"
#include "core/CommonUtilBase.h"
#include "engine/Bundle.h"
#include "engine/BundleTypes.h"
#include "engine/Camera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "resources/SceneRendering.h"
#include "resources/SceneTimeline.h"
#include "resources/SoundManager.h"
#include "resources/SyncTimeAnimation.h"
#include "resources/TemplateEntries.h"

namespace {

/// Turns the object so that it faces the point. One that is there already keeps its turn.
void LookAt(SceneObject& object, Vector3 point, Vector3 up = {0, 1, 0}) {
  Vector3 way = point - object.position();
  // The squared limit of 1e-10 is a distance of 0.00001. A shorter way has no usable direction,
  // which happens to the billboards below when the axis they drop was the whole way.
  if (way.squaredLength() > 1e-10f) object.rotation(Quaternion::LookRotation(way.normalized(), up));
}

// fmod keeps the sign: 2.5 gives 0.5 and -1.25 gives -0.25. Only whole turns of the picture are
// dropped, so the offset stays small however long the game runs.
Vector2 Wrapped(Vector2 value) { return {std::fmod(value.x, 1.f), std::fmod(value.y, 1.f)}; }

}  // namespace

void EventTime::Widgets(Template& t) { t.value(eventElements, "eventElements"); }

// isActive starts as false, so a dead player would look like no change; true makes Follow set the
// children once in any case.
void PlayerPursuit::OnCreated() { Follow(true); }

void PlayerPursuit::Follow(bool first) {
  auto& player = PlayerController::inst;
  if (!player) return;
  bool now = !player->isDead || (GameSystem::inst && GameSystem::isPvPWatching());
  object().position(player->object().position());
  // The position is set on each call, the children only on a change. They are walked as a copy,
  // since switching one on can run code that changes the list.
  if (std::exchange(isActive, now) == now && !first) return;
  for (SceneObject* child : std::vector(object().children())) child->active(now);
}

void SkinnedMeshShape::StartOn(Renderer* surface) {
  if (!surface) return;
  for (auto& system : particles) {
    if (system) system->surface = surface, system->shape = ParticleSystem::Shape::Surface;
  }
}
void SkinnedMeshShape::Widgets(Template& t) { t.list(particles, "particles"); }

void SkinnedMeshToMeshFilter::SetSkinnedMeshRenderer(SkinnedMeshRenderer* skinnedMesh) {
  // A source is taken only while there are filters to fill, and null never clears an earlier one.
  // Without a source, OnLateUpdate removes this component once bakeTime is over.
  if (skinnedMesh && !meshFilters.empty()) skinnedMeshRenderer = skinnedMesh;
}
void SkinnedMeshToMeshFilter::SetMeshRenderer(MeshRenderer* mesh) {
  if (mesh && !meshFilters.empty()) meshRenderer = mesh;
}
void SkinnedMeshToMeshFilter::OnLateUpdate() {
  if (bakedMesh || frameClock.gameTime < startTime + bakeTime) return;
  if (!skinnedMeshRenderer && !meshRenderer) return Destroy(this);
  // The skinned mesh wins when both are set. It is baked in its present pose, while a plain mesh
  // is shared as it is.
  bakedMesh = skinnedMeshRenderer ? skinnedMeshRenderer->Bake() : meshRenderer->mesh;
  Renderer& body = skinnedMeshRenderer ? static_cast<Renderer&>(*skinnedMeshRenderer) : *meshRenderer;
  for (auto& filter : meshFilters) {
    if (!filter) continue;
    filter->mesh = bakedMesh;
    filter->object().position(body.object().position());
    filter->object().rotation(body.object().rotation());
  }
}
void SkinnedMeshToMeshFilter::OnDestroyed() {
  if (!bakedMesh) return;
  for (auto& filter : meshFilters) {
    if (filter) filter->mesh = nullptr;
  }
}
void SkinnedMeshToMeshFilter::Widgets(Template& t) {
  t.list(meshFilters, "meshFilters"), t.value(bakeTime, "bakeTime");
}

void activateWithDelay::OnUpdate() {
  delayTime += frameClock.gameDelta;
  // delayTime runs on after the delay, so the target is switched on again in each later frame,
  // even if something else hid it.
  if (delayTime > delay && activateThis) CommonUtilBase::SetActiveRecursively(activateThis.get(), true);
}
void activateWithDelay::Widgets(Template& t) { t.optional(activateThis, "activateThis"), t.value(delay, "delay"); }

void ApplyScaleToChildren::SetScale(float scale) {
  // Multiplies, so calls build on each other: SetScale(2) twice makes four times the size.
  object().localScale(object().localScale() * scale);
  std::string_view rest = ignoredAxes;
  for (auto& child : ignoreChildren) {
    // With "y xz" the first child takes "y" and leaves "xz"; the min covers the last word, which
    // has no space after it. A missing child still uses up its word, and a child beyond the last
    // word has no ignored axis.
    std::string_view axes = rest.substr(0, rest.find(' '));
    rest.remove_prefix(std::min(axes.size() + 1, rest.size()));
    if (!child) continue;
    // An ignored axis is divided by the scale the parent just got: at 2, "xz" multiplies the child
    // by 0.5, 1, 0.5, which cancels the growth on x and z.
    auto kept = [&](char axis) { return axes.find(axis) == axes.npos ? 1 : 1 / scale; };
    child->localScale(child->localScale() * Vector3{kept('x'), kept('y'), kept('z')});
  }
}
void ApplyScaleToChildren::Widgets(Template& t) {
  t.list(ignoreChildren, "ignoreChildren"), t.value(ignoredAxes, "ignoredAxes");
}

void BillBoardObject::OnLateUpdate() {
  Camera* camera = TargetCamera();
  if (!camera) return;
  Vector3 eye = camera->object().position();
  // At its own height the way to the camera is level, so only the turn about the vertical axis is
  // left.
  if (m_yRotation) eye.y = object().position().y;
  LookAt(object(), eye);
}
void BillBoardObject::Widgets(Template& t) { t.value(m_yRotation, "m_yRotation"); }

Task CustomBillBoardObject::OnStarted() {
  if (!m_billBoardObject) m_billBoardObject = &object();
  // The main camera is looked up only here. If there is none yet, OnUpdate does nothing until
  // m_targetCameraObject is set.
  if (!m_targetCameraObject && Camera::main()) m_targetCameraObject = &Camera::main()->object();
  return {};
}

void CustomBillBoardObject::OnUpdate() {
  if (!m_billBoardObject || !m_targetCameraObject) return;
  SceneObject &board = *m_billBoardObject, &target = *m_targetCameraObject;
  Vector3 b = board.position(), t = target.position(), f = target.forward(), up = board.up();
  // The parallel kinds look at a point one step back along the target's forward, so boards at
  // different places face the same way: with f = (0, 0, 1) they look along (0, 0, -1). The X and Y
  // kinds leave out that axis of the way.
  switch (m_billBoardType) {
    case BillBoardType::Parallel:
      return LookAt(board, b - f, up);
    case BillBoardType::ParallelSyncUp:
      return LookAt(board, b - f, target.up());
    case BillBoardType::ParallelX:
      return LookAt(board, {b.x, b.y - f.y, b.z - f.z}, up);
    case BillBoardType::ParallelY:
      return LookAt(board, {b.x - f.x, b.y, b.z - f.z}, up);
    case BillBoardType::LookAt:
      return LookAt(board, t, up);
    // LookRotation puts z on the target's up and y towards the target. The constant is a half turn
    // about the diagonal between y and z, which swaps the two, so the board's up follows the
    // target's up.
    case BillBoardType::LookAtSyncUp:
      // The face points at the target, however the camera is tilted.
      return board.rotation(Quaternion::LookRotation(target.up(), (t - b).normalized()) *
                            Quaternion{0, -0.7071068f, -0.7071068f, 0});
    case BillBoardType::LookAtAxisX:
      return LookAt(board, {b.x, t.y, t.z}, up);
    case BillBoardType::LookAtAxisY:
      return LookAt(board, {t.x, b.y, t.z}, up);
  }
}
void CustomBillBoardObject::Widgets(Template& t) {
  t.optional(m_billBoardObject, "m_billBoardObject"), t.optional(m_targetCameraObject, "m_targetCameraObject");
  t.value(m_billBoardType, "m_billBoardType");
}

Task DelayStartObject::OnStarted() {
  elapsedTime = 0;
  if (TargetObject) TargetObject->active(false);
  return {};
}
void DelayStartObject::OnFixedUpdate() {
  if (!TargetObject) return;
  // With a DelayTime of 0.05 and steps of 0.02, the time reaches 0.06 in the third step and the
  // fourth shows the target. The time does not start over, so a target hidden after that comes
  // back in the next step.
  if (!TargetObject->active() && DelayTime > elapsedTime) {
    elapsedTime += frameClock.fixedStep;
  } else {
    TargetObject->active(true);
  }
}
void DelayStartObject::Widgets(Template& t) {
  t.optional(TargetObject, "TargetObject"), t.value(DelayTime, "DelayTime");
}

void DeadTime::Widgets(Template& t) { t.value(deadTime, "deadTime"); }

Task destroyThisTimed::OnStarted() {
  DestroyAfter(&object(), destroyTime);
  return {};
}
void destroyThisTimed::Widgets(Template& t) { t.value(destroyTime, "destroyTime"); }

// --- surfaces of effects

void EffectMaterialProperty::Apply() {
  static const int32_t tint = Material::Id("_TintColor"), laid = Material::Id("_BaseMap_ST"),
                       power = Material::Id("_DistortionPower"), scroll = Material::Id("_DistortionScrollSpeed");
  if (!targetRenderer) return;
  Material& material = targetRenderer->material();
  // The material's own tint is read once and kept. Later calls vary only its alpha, so a tint set
  // by other code in between is overwritten.
  if (!tintColor) tintColor = material.GetColor(tint);
  material.Set(laid, tilingOffset);
  material.Set(tint, tintColor->WithAlpha(tintColorAlpha));
  if (!material.keywords.contains("_DISTORTION_ON")) return;
  material.Set(power, distortionPower);
  material.Set(scroll, Vector4{scrollSpeed.x, scrollSpeed.y, 0, 0});
}
void EffectMaterialProperty::Widgets(Template& t) {
  t.optional(targetRenderer, "targetRenderer"), t.value(tilingOffset, "tilingOffset");
  t.value(tintColorAlpha, "tintColorAlpha"), t.value(distortionPower, "distortionPower");
  t.value(scrollSpeed, "scrollSpeed");
}

void EffectMaterialPropertyController::OnCreated() {
  // On the high preset, or without a scene, updateNow stays empty and each frame applies. The
  // preset is read only here, so a later change does not reach controllers that exist already.
  if (!SceneManager::inst || SceneManager::inst->graphicConfig.preset() == GraphicConfig::PresetType::High) return;
  // Neighbours get opposite phases: with the flag at false the first gets true and the second
  // false, so one works in the frames the other skips.
  updateNow = !std::exchange(halfUpdateFlg, !halfUpdateFlg);
}
void EffectMaterialPropertyController::OnLateUpdate() {
  // The first test asks whether there is a phase at all, the second flips it and reads the new
  // value. One that starts with true skips its first frame and applies in the second.
  if (updateNow && !(*updateNow = !*updateNow)) return;
  for (auto& property : properties) {
    if (property) property->Apply();
  }
}
void EffectMaterialPropertyController::Widgets(Template& t) { t.list(properties, "properties"); }

void EmissionRotationAdjustment::OnCreated() {
  ps = object().Get<ParticleSystem>();
  if (!ps) return enabled(false);
  ps->turn = {};
}
void EmissionRotationAdjustment::OnUpdate() {
  if (!ps) return;
  for (auto& particle : ps->particles) {
    Vector3 way = particle.velocity.normalized();
    // Turns up onto the way, about the axis perpendicular to both: a velocity along x gives the
    // axis (0, 0, -1) and 90 degrees. Straight up or down there is no such axis, so x stands in,
    // with 0 or 180 degrees.
    Vector3 axis = Cross({0, 1, 0}, way);
    float angle = Angle({0, 1, 0}, way);
    particle.turn = Quaternion::AngleAxis(angle, axis.squaredLength() > 0 ? axis : Vector3{1, 0, 0}).angles();
    particle.turned = true;
  }
}

void FuelCellGlowLookAt::OnUpdate() {
  auto* renderer = object().Get<Renderer>();
  if (renderer && renderer->isVisible() && Camera::main()) LookAt(object(), Camera::main()->object().position());
}

// --- movement and particles

void moveThis::OnUpdate() {
  Vector3 speed{translationSpeedX, translationSpeedY, translationSpeedZ};
  // The local rotation turns the speed, so the object moves along its own axes and not its
  // parent's.
  object().localPosition(object().localPosition() + object().localRotation() * speed * frameClock.gameDelta);
}
void moveThis::Widgets(Template& t) {
  t.value(translationSpeedX, "translationSpeedX"), t.value(translationSpeedY, "translationSpeedY");
  t.value(translationSpeedZ, "translationSpeedZ");
}

void ParticleController::OnCreated() { Collect(object(), 0); }

/// What lies below a particle system belongs to it.
void ParticleController::Collect(SceneObject& parent, int level) {
  // Level 0 looks at the direct children, so systems down to ten levels below are found and deeper
  // ones are left out. A system on this object itself is not listed.
  if (level >= NestLimit) return;
  for (SceneObject* child : parent.children()) {
    if (auto* system = child->Get<ParticleSystem>()) {
      ParticleSystemTable.push_back(system);
    } else {
      Collect(*child, level + 1);
    }
  }
}
void ParticleController::OnUpdate() {
  // A system that is gone counts as dead. With an empty table nothing is alive, so AutoDestroy
  // ends the object in the first update.
  bool isAlive = std::ranges::any_of(ParticleSystemTable, [](auto& system) { return system && system->isAlive(); });
  if (AutoDestroy && !isAlive) Destroy(&object());
}
void ParticleController::Widgets(Template& t) { t.value(AutoDestroy, "AutoDestroy"); }

Task ParticleScale::OnStarted() {
  if (auto* system = object().Get<ParticleSystem>()) {
    system->size *= particleScale;
    system->speed *= particleScale;
    system->spin *= particleScale;
  }
  return {};
}
void ParticleScale::Widgets(Template& t) { t.value(particleScale, "particleScale"); }

void ParticleStartTime::OnEnabled() {
  StartTask([this]() -> Task {
    co_await GameSeconds(m_waitTime_Second);
    if (auto* system = object().Get<ParticleSystem>()) system->Play();
  });
}
void ParticleStartTime::Widgets(Template& t) { t.value(m_waitTime_Second, "m_waitTime_Second"); }

void TemplateGenerator::OnUpdate() {
  float trigger = overThisTime / static_cast<float>(thisManyTimes);
  timeCounter += frameClock.gameDelta;
  if (timeCounter <= trigger || effectCounter > thisManyTimes) return;
  Spawn();
  ++effectCounter;
  // Keeps what is left over: with a trigger of 0.33, a first frame of 0.4 seconds leaves 0.07 for
  // the next copy. There is one copy a frame at most, so a long frame is made up for in the
  // following ones.
  timeCounter -= trigger;
}

void TemplateGenerator::Spawn() {
  if (createThis.empty()) return;
  auto& chosen = OneOf(createThis);
  if (!chosen) return;
  // Random around 0, half the width to each side: a width of 4 gives -2 to 2, and the doubled
  // maxima below give the full angle both ways.
  auto within = [](float width) { return (Random::Value() - 0.5f) * width; };
  // With allUseSameRotation the turn of the first copy is kept for the later ones; otherwise it is
  // drawn anew.
  if (!allUseSameRotation || !rotation) {
    auto [x, y, z, w] = object().rotation();
    rotation = Vector3{x + within(2 * xRotMax), y + within(2 * yRotMax), z + within(2 * zRotMax)};
  }
  SceneObject* copy = chosen->Copy(detachToWorld ? nullptr : &object());
  copy->position(object().position() + Vector3{within(xWidth), within(yWidth), within(zWidth)});
  copy->rotation(object().rotation() * Quaternion::Euler(*rotation));
}
void TemplateGenerator::Widgets(Template& t) {
  t.list(createThis, "createThis"), t.value(thisManyTimes, "thisManyTimes"), t.value(overThisTime, "overThisTime");
  t.value(xWidth, "xWidth"), t.value(yWidth, "yWidth"), t.value(zWidth, "zWidth");
  t.value(xRotMax, "xRotMax"), t.value(yRotMax, "yRotMax"), t.value(zRotMax, "zRotMax");
  t.value(allUseSameRotation, "allUseSameRotation"), t.value(detachToWorld, "detachToWorld");
}

Task rampDownParticle::OnStarted() {
  ps = object().Get<ParticleSystem>();
  if (ps) origEmission = ps->rate, ps->playOnAwake = false;
  return {};
}
void rampDownParticle::OnUpdate() {
  if (!ps) return;
  // Only delayTime runs down, below 0 as well, until the sum is used up: 1 and 0.5 set playOnAwake
  // after 1 second and begin the ramp after 1.5.
  if (delayTime + delayPlusTime > 0) {
    delayTime -= frameClock.gameDelta;
    if (delayTime <= 0) ps->playOnAwake = true;
  }
  if (delayTime + delayPlusTime > 0) return;
  // rampDownTime is both the seconds left and the factor: from 1, the rate is half after half a
  // second and 0 after a whole one. It is worked out from the remembered rate, not from the last
  // one.
  ps->rate = origEmission * rampDownTime;
  rampDownTime = std::max(rampDownTime - frameClock.gameDelta, 0.f);
}
void rampDownParticle::Widgets(Template& t) {
  t.value(delayTime, "delayTime"), t.value(delayPlusTime, "delayPlusTime"), t.value(rampDownTime, "rampDownTime");
}

void RandomRotationStart::OnCreated() {
  auto in = [](Vector2 range) { return Random::Range(range.x, range.y); };
  object().localRotation(object().localRotation() *
                         Quaternion::Euler(in(m_xRotationRange), in(m_yRotationRange), in(m_zRotationRange)));
}
void RandomRotationStart::Widgets(Template& t) {
  t.value(m_xRotationRange, "m_xRotationRange"), t.value(m_yRotationRange, "m_yRotationRange");
  t.value(m_zRotationRange, "m_zRotationRange");
}

void scaleThisTimed::Widgets(Template& t) {
  t.value(scale, "scale"), t.value(delayBeforeBegin, "delayBeforeBegin"), t.value(scaleUpTime, "scaleUpTime");
  t.value(remainScaled, "remainScaled"), t.value(scaleDownTime, "scaleDownTime");
}

bool UVScroller::MaterialScrollData::AddTargetTexture(std::string texturePropertyName) {
  TargetTextureNames.push_back(std::move(texturePropertyName));
  return true;
}
void UVScroller::MaterialScrollData::RemoveAtTargetTexture(size_t index) {
  if (index < TargetTextureNames.size()) TargetTextureNames.erase(TargetTextureNames.begin() + index);
}

void UVScroller::MaterialScrollData::Step() const {
  // The names only decide whether anything moves; offset and scale are set without one.
  bool hasTexture = std::ranges::any_of(TargetTextureNames, [](auto& name) { return !name.empty(); });
  if (!TargetMaterial || !hasTexture) return;
  auto time = static_cast<float>(frameClock.gameTime);
  // Worked out from the whole game time and not added up, so equal speeds stay in step: 0.1 a
  // second gives 2.5 after 25 seconds, wrapped to 0.5.
  if (OffsetAnimeValue.squaredLength() >= 1e-10f) TargetMaterial->textureOffset(Wrapped(OffsetAnimeValue * time));
  if ((ScaleAnimeValue - Vector2{1, 1}).squaredLength() >= 1e-10f) {
    TargetMaterial->textureScale(ScaleAnimeValue * time);
  }
}

void UVScroller::OnCreated() {
  for (auto& data : m_MaterialScrollDatas) {
    if (!data.TargetMaterial) data.TargetMaterial = OwnMaterial(object(), data.material);
  }
  auto* renderer = object().Get<Renderer>();
  if (!MaterialInstantiate || !renderer) return;
  // Copied before materials() is called, because the search needs the shared materials as they
  // were before the renderer got its own. Slot i is the same material in both lists.
  auto shared = renderer->sharedMaterials;
  auto& own = renderer->materials();
  for (size_t i = 0; i < own.size(); ++i) {
    auto data = std::ranges::find(m_MaterialScrollDatas, shared[i], &MaterialScrollData::TargetMaterial);
    if (data != m_MaterialScrollDatas.end()) data->TargetMaterial = own[i];
  }
}
void UVScroller::OnUpdate() {
  for (auto& data : m_MaterialScrollDatas) data.Step();
}
void UVScroller::Widgets(Template& t) {
  t.value(m_MaterialScrollDatas, "m_MaterialScrollDatas"), t.value(MaterialInstantiate, "m_MateriaInstantiate");
}

void ZeroScaleAction::OnCreated() {
  // Overwrites whatever was there, so SetScaleObject and SetAction have to be called after
  // creation.
  m_ScaleObject = object().parent();
  m_Action = [](SceneObject* target, bool isZero) { target->active(!isZero); };
}
void ZeroScaleAction::OnUpdate() {
  // The length over all three axes counts: 0.0003 on each gives about 0.00052 and is not zero yet.
  // A scale object that is gone counts as grown.
  bool isZero = m_ScaleObject && m_ScaleObject->localScale().squaredLength() <= m_ZeroValue * m_ZeroValue;
  if (!m_Action || isZero == m_LastZeroFlag) return;
  m_LastZeroFlag = isZero;
  // A copy, so that an action may add targets. One added while the scale is zero hears nothing
  // until the next change.
  for (auto& target : std::vector(m_TargetObjectList)) {
    if (target) m_Action(target.get(), isZero);
  }
}

void SyncTimeAnimation::Widgets(Template& t) { t.value(timeSec, "timeSec"), t.list(animations, "animations"); }

// --- templates name them

namespace {

/// "Flash 0.2 Length 0.7"
bool ReadEvents(std::vector<EventTime::Element>& events, std::string_view text) {
  while (!text.empty()) {
    // For "Flash 0.2 Length 0.7" the name ends at 5 and the time at 9, so 10 characters go and
    // "Length 0.7" is left.
    size_t name = std::min(text.find(' '), text.size()), end = std::min(text.find(' ', name + 1), text.size());
    // A name without a time fails the whole text, though the events before it are already in the
    // list. An empty text succeeds and gives none.
    if (name == text.size()) return false;
    auto& event = events.emplace_back(std::string(text.substr(0, name)));
    if (!engine::ReadValue(event.time, text.substr(name + 1, end - name - 1))) return false;
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return true;
}

}  // namespace

/// "river _MainTex 0 0.1": the material, the picture, how far it moves in a second
static void Read(UVScroller::MaterialScrollData& data, EntryWords& words) {
  // The material is still only a name here; UVScroller::OnCreated looks it up.
  words(data.material)(data.TargetTextureNames.emplace_back())(data.OffsetAnimeValue);
}

void RegisterEffectBehaviours() {
  RegisterInBundles<EventTime, PlayerPursuit, SkinnedMeshShape, SkinnedMeshToMeshFilter, activateWithDelay,
                    ApplyScaleToChildren, BillBoardObject, CustomBillBoardObject, DelayStartObject, DeadTime,
                    destroyThisTimed, EffectMaterialProperty, EffectMaterialPropertyController,
                    EmissionRotationAdjustment, FuelCellGlowLookAt, moveThis, ParticleController, ParticleScale,
                    ParticleStartTime, TemplateGenerator, rampDownParticle, RandomRotationStart, scaleThisTimed,
                    UVScroller, SyncTimeAnimation, SoundSetting, SpWater, MirrorReflection, SceneLightProbes,
                    ShadowSetting, MiniMapTexture>();
  // Both lists are written as text of their own form, and these readers let Widgets take them with
  // t.value.
  Bundle::RegisterValue<std::vector<EventTime::Element>>(&ReadEvents);
  Bundle::RegisterValue(&ReadEntries<UVScroller::MaterialScrollData>);
  RegisterSceneTimeline();
}
