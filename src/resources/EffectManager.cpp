/*
 * Loads effect templates, keeps them and puts copies of them into the scene. Normal effects go
 * through LoadTemplate into a resident or a transient cache; Spawn makes a hidden copy, which
 * OnUpdate shows and later ends by its times. GetEffectObject and MakeEffect do not wait: for an
 * effect not loaded yet they start the load and return nothing, while StartEffect waits for it.
 * System effects have a table of their own, keyed by path, and must be loaded ahead; their copies
 * are not tracked, so whoever asks for one has to end it. StartUIEffect uses these and draws them
 * with a camera above the user interface.
 */
#include "resources/EffectManager.h"

#include "api/Maps.h"
#include "app/GameConstants.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "core/KestroLayerMask.h"
#include "core/Wordings.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "engine/Animation.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "resources/EffectBehaviours.h"
#include "resources/ResourceBundleManager.h"
#include "ui/framework/CanvasManager.h"

namespace {

using Quality = GraphicConfig::QualityType;
using LifeTime = ResourceBundleManager::CacheLifeTime;

const EffectElement* Record(const std::string& effectId) {
  // An empty id quietly means no effect; only an unknown one is logged.
  auto* record = effectId.empty() ? nullptr : gr().effectData.Find(effectId);
  if (!record && !effectId.empty()) LogError("there is no effect \"{}\"", effectId);
  return record;
}

Quality EffectQuality() {
  return SceneManager::inst ? Quality(SceneManager::inst->graphicConfig.quality_Effect) : Quality::High;
}

std::string BundlePath(const std::string& effectPath) {
  // An empty path must stay empty, as the loaders take that for nothing to load; with the prefix
  // it would look like a real one.
  return effectPath.empty() ? "" : GameConstants::RESOURCE_PATH_EFFECT + effectPath;
}

void ApplyOverWriteColor(const EffectElement& element, SceneObject& effect) {
  if (!element.overwriteColor) return;
  auto [r, g, b, a] = *element.overwriteColor;
  EffectController::SetElementColor(effect.GetAllBelow<Renderer>(Inactive::Include),
                                    Color{r / 255.f, g / 255.f, b / 255.f, a / 255.f});
}

/// Draws the effects that lie on the user interface, above it.
Camera& EffectCamera() {
  CanvasManager& ui = CanvasManager::instance();
  static Ref<Camera> camera;
  if (!camera) {
    camera = SceneObject::Create("UIEffectCamera", &ui.object())->Add<Camera>();
    camera->clear = Camera::Clear::Depth;
    camera->orthographic = true;
    camera->nearest = 1;
    camera->farthest = 4000;
    // One above the interface's camera, so it draws later; clearing only the depth keeps what is
    // already on the screen.
    camera->depth = ui.uiCamera().depth + 1;
    camera->cullingMask = 1u << KestroLayerMask::UGUI;
  }
  RectTransform& screen = *ui.canvas().object().rect();
  Vector2 center = screen.area().center();
  // Set on each call, so the camera keeps fitting a canvas that changes its size. The value is
  // half the visible height: 540 for a canvas 1080 high.
  camera->orthographicSize = screen.height() / 2;
  camera->object().position(ui.canvas().object().ToWorld({center.x, center.y, -2000}));
  return *camera;
}

}  // namespace

// --- templates

std::string EffectManager::GetEffectPath(const EffectElement& element, Quality quality) {
  switch (quality) {
    // Low has a path of its own, while middle adds a suffix to the normal one. With an empty low
    // path nothing is loaded at that setting.
    case Quality::Low:
      return element.low_effect_path;
    case Quality::Middle:
      return element.effect_path + GameConstants::LOW_QUALITY_SUFFIX;
    case Quality::High:
      return element.effect_path;
    default:
      return "";
  }
}

void EffectManager::ClearCache() {
  residentCacheList.clear();
  transientCacheList.clear();
}

auto EffectManager::SearchTemplateCache(const std::string& id) -> Cached* {
  auto found = std::ranges::find(residentCacheList, id, &Cached::id);
  if (found != residentCacheList.end()) return &*found;
  found = std::ranges::find(transientCacheList, id, &Cached::id);
  if (found == transientCacheList.end()) return nullptr;
  // A hit moves to the front, so the entries unused for longest gather at the back, where OnUpdate
  // cuts them off. The returned pointer must not be kept across a co_await, since the entry can be
  // removed meanwhile.
  transientCacheList.splice(transientCacheList.begin(), transientCacheList, found);
  return &transientCacheList.front();
}

TaskHandle<Asset> EffectManager::LoadEffectResource(const EffectElement* element, bool isResident) {
  if (!element || element->effect_path.empty()) return {};
  return StartTask(LoadTemplate(element, isResident));
}

TaskOf<Asset> EffectManager::LoadTemplate(const EffectElement* element, bool isResident) {
  std::string path = BundlePath(element ? GetEffectPath(*element, EffectQuality()) : "");
  if (path.empty()) co_return Asset();
  // An entry without an effect marks a load under way, put in before the load begins so that two
  // requests share it. This searches again each frame, as the entry may be gone: after a failed
  // load the loop ends and this call tries itself.
  while (Cached* cached = SearchTemplateCache(element->effect_id)) {
    if (cached->effect) co_return cached->effect;
    co_await NextFrame();
  }
  (isResident ? residentCacheList : transientCacheList).push_front({element->effect_id, {}});
  // residentCacheList holds a resident template until ClearCache, and the bundle manager is asked
  // for Transient. Others get Resident in PvP fields and Scene elsewhere.
  LifeTime lifeTime = isResident                 ? LifeTime::Transient
                      : OPCManager::IsPvpField() ? LifeTime::Resident
                                                 : LifeTime::Scene;
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(path, false, lifeTime);
  Cached* cached = SearchTemplateCache(element->effect_id);
  if (!cached) co_return Asset();  // the caches were emptied meanwhile
  if (loaded) {
    cached->effect = loaded.asset;
  } else {
    // A failed entry has to go: left empty, it would keep each later request waiting in the loop
    // above.
    for (Cache* cache : {&residentCacheList, &transientCacheList}) {
      cache->remove_if([&](auto& entry) { return entry.id == element->effect_id; });
    }
  }
  co_return loaded.asset;
}

/// What is there now; otherwise it will be another time.
Asset EffectManager::LoadEffectPrehabTry(const EffectElement& element) {
  if (Cached* cached = SearchTemplateCache(element.effect_id); cached && cached->effect) return cached->effect;
  std::string path = BundlePath(GetEffectPath(element, EffectQuality()));
  if (path.empty()) return {};
  // Finds what the bundle manager still holds, even when it has left the caches here.
  Asset effect = ResourceBundleManager::instance()->LoadResourceBundleObjectFromCache(path);
  if (!effect) LoadEffectResource(&element, false);
  return effect;
}

void EffectManager::LoadEffectsBySkillItem(const SkillItemElement* skillItem, FieldPlayerController* ownerFpc,
                                           std::string elementFooter) {
  LoadEffectsBySkillIds(CommonApi::SkillItemsToSkills({skillItem}, false), ownerFpc, std::move(elementFooter));
}

void EffectManager::LoadEffectsBySkillIds(const std::vector<std::string>& skillIds, FieldPlayerController* ownerFpc,
                                          std::string elementFooter) {
  if (!ownerFpc) return;
  auto& player = PlayerController::inst;
  // A team left at its default counts as an ally, and so does one equal to the local player's.
  // Without a player only the first can hold.
  bool ally = ownerFpc->teamType == TeamType{} || (player && ownerFpc->teamType == player->teamType);
  auto skills = SkillElement::GetSkillElementsAddDeriveSkills(skillIds);
  // Nothing waits for these loads here. As residents they are not touched by the trimming in
  // OnUpdate.
  for (auto* effect : SkillElement::GetEffectsBySkills(skills, elementFooter, ally)) LoadEffectResource(effect, true);
}

// --- spawned effects

SceneObject& EffectManager::spownEffectRoot() {
  if (!effectRoot) effectRoot = SceneObject::Create("SpownEffectRoot");
  return *effectRoot;
}

EffectController* EffectManager::Spawn(const EffectElement& element, const Asset& effect) {
  SceneObject* copy = effect.Create(&spownEffectRoot());
  if (!copy) return nullptr;
  // Hidden first, since the caller sets place and times only after this returns. OnUpdate shows it
  // once startTime has passed since the stamp below.
  copy->active(false);
  auto* controller = copy->Add<EffectController>();
  controller->stayStartTime = frameClock.realTime;
  spownEffectList.push_back(controller);
  ApplyOverWriteColor(element, *copy);
  return controller;
}

EffectController* EffectManager::GetEffectObject(const std::string& effectId) {
  return GetEffectObject(Record(effectId));
}
EffectController* EffectManager::GetEffectObject(const EffectElement* element) {
  Asset effect = element ? LoadEffectPrehabTry(*element) : Asset();
  return effect ? Spawn(*element, effect) : nullptr;
}
EffectController* EffectManager::GetEffectObject(const std::string& effectId, float stayTime, float startTime,
                                                 float speed) {
  return GetEffectObject(Record(effectId), stayTime, startTime, speed);
}

EffectController* EffectManager::GetEffectObject(const EffectElement* element, float stayTime, float startTime,
                                                 float speed) {
  EffectController* effect = GetEffectObject(element);
  if (!effect) return nullptr;
  effect->startTime = startTime;
  effect->stayTime = stayTime;
  if (speed == 1) return effect;
  for (Animation* animation : effect->object().GetAllBelow<Animation>(Inactive::Include)) {
    // Animation states take the speed as it is, while particle systems multiply their own: 0.5
    // becomes 1 at speed 2. stayTime is not adjusted to it.
    for (auto& state : animation->states()) state->speed = speed;
  }
  for (auto* particles : effect->object().GetAllBelow<ParticleSystem>(Inactive::Include)) {
    particles->simulationSpeed *= speed;
  }
  return effect;
}

EffectController* EffectManager::MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation,
                                            float stayTime, float startTime, float speed, SceneObject* target) {
  return MakeEffect(Record(effectId), pos, rotation, stayTime, startTime, speed, target);
}

EffectController* EffectManager::MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation,
                                            float stayTime, float startTime, float speed, SceneObject* target) {
  EffectController* effect = GetEffectObject(element, stayTime, startTime, speed);
  if (!effect) return nullptr;
  SceneObject& object = effect->object();
  object.position(pos);
  object.rotation(rotation * object.rotation());
  // With a target, EffectController::OnUpdate replaces pos by the target's position plus
  // bind_offset, so a lasting offset has to be set on the returned controller.
  effect->bind_target = target;
  return effect;
}

EffectController* EffectManager::MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation,
                                            float stayTime, float startTime, float speed, SceneObject* target,
                                            FieldPlayerController* targetController) {
  return MakeEffect(Record(effectId), pos, rotation, stayTime, startTime, speed, target, targetController);
}

EffectController* EffectManager::MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation,
                                            float stayTime, float startTime, float speed, SceneObject* target,
                                            FieldPlayerController* targetController) {
  EffectController* effect = MakeEffect(element, pos, rotation, stayTime, startTime, speed, target);
  // Null is not the same as using the overload without this argument: the effect then ends in its
  // first update.
  if (effect) effect->SetTargetController(targetController);
  return effect;
}

TaskHandle<Ref<EffectController>> EffectManager::StartEffect(std::string effectId, float stayTime, float startTime) {
  auto* element = Record(effectId);
  if (!element || element->effect_path.empty()) return {};
  return StartTask(Start(element, stayTime, startTime));
}

TaskOf<Ref<EffectController>> EffectManager::Start(const EffectElement* element, float stayTime, float startTime) {
  // The times count from Spawn, so the wait for the load does not use them up.
  Asset effect = co_await LoadTemplate(element, false);
  EffectController* controller = effect ? Spawn(*element, effect) : nullptr;
  if (controller) controller->startTime = startTime, controller->stayTime = stayTime;
  co_return Ref<EffectController>(controller);
}

void EffectManager::RemoveEffect(EffectController* effect) {
  if (!effect) return;
  auto entry = std::ranges::find_if(spownEffectList, [effect](auto& known) { return known == effect; });
  if (entry == spownEffectList.end()) return;
  spownEffectList.erase(entry);
  Destroy(&effect->object());
}

void EffectManager::OnUpdate() {
  // Works on a copy, because showing an effect can run code that spawns or removes others. For the
  // same reason the effect is tested again after Show.
  for (auto& effect : std::vector(spownEffectList)) {
    if (!effect) continue;
    // Spawned at 10 with startTime 0.5 and stayTime 1, an effect is shown from 10.5 and ends after
    // 11.5. A startTime below 0 still counts: -1 with stayTime 3 ends it 2 seconds after the
    // spawn, unless autoDestroy is off.
    double shownAt = effect->stayStartTime + effect->startTime;
    if (effect->startTime >= 0 && frameClock.realTime >= shownAt) effect->Show();
    if (effect && effect->autoDestroy && frameClock.realTime > shownAt + effect->stayTime) Destroy(&effect->object());
  }
  // Also drops effects that were ended elsewhere, such as those that went with their character.
  std::erase_if(spownEffectList, [](auto& effect) { return !effect; });
  // Without the max, a negative count would become a huge size_t and nothing would be cut. An
  // entry that is still loading can be cut too; LoadTemplate then returns no asset.
  auto most = static_cast<size_t>(std::max(gr().constData.effectCashCount(), 0));
  while (transientCacheList.size() > most) transientCacheList.pop_back();
}

void EffectManager::Reset() {
  for (auto& effect : std::vector(spownEffectList)) {
    if (effect && effect->destroyOnReset) Destroy(&effect->object());
  }
}

void EffectManager::ApplyScale(EffectController* effect, float scale) {
  if (effect) ApplyScale(&effect->object(), scale);
}
void EffectManager::ApplyScale(SceneObject* object, float scale) {
  if (!object) return;
  // The ApplyScaleToChildren found below scales its own object, with its exceptions. Both ways
  // multiply, so repeated calls build on each other.
  if (auto* own = object->GetBelow<ApplyScaleToChildren>(Inactive::Include)) return own->SetScale(scale);
  object->localScale(object->localScale() * scale);
}

// --- system effects

SceneObject* EffectManager::GetSystemEffectObject(const std::string& path, SceneObject* parent) {
  auto& table = instance()->sysEffectPrehabTable;
  auto found = table.find(path);
  SceneObject* copy = found == table.end() ? nullptr : found->second.Create(parent);
  if (!copy) return nullptr;
  copy->active(true);
  for (Animation* animation : copy->GetAllBelow<Animation>(Inactive::Include)) animation->enabled(true);
  return copy;
}

SceneObject* EffectManager::GetSystemEffectObjectByID(const std::string& effectId, SceneObject* parent) {
  auto* element = Record(effectId);
  // The table is keyed by the plain path, without the suffix for lower quality, so effect_path is
  // used directly.
  SceneObject* copy = element ? GetSystemEffectObject(element->effect_path, parent) : nullptr;
  if (copy) ApplyOverWriteColor(*element, *copy);
  return copy;
}

SceneObject* EffectManager::SetChargeObject(SceneObject* parent, int32_t chargeIndex) {
  // 0 gives level 1, 1 gives 2, and everything else, negative numbers too, gives 3.
  int32_t level = chargeIndex == 0 || chargeIndex == 1 ? chargeIndex + 1 : 3;
  return GetSystemEffectObjectByID(fmt::format("CHARGE_LV_{}", level), parent);
}

std::string EffectManager::GetPortalEffectID(int32_t looksType) {
  const char* ids[] = {"PORTAL_S", "PORTAL_F", "PORTAL_UP", "PORTAL_DOWN"};
  // Other looks fall back to the first id. The 4 has to match the length of the list.
  return ids[looksType >= 0 && looksType < 4 ? looksType : 0];
}

SceneObject* EffectManager::GetPortalObject(const std::string& effectFileName) {
  return GetSystemEffectObject("efc_portal/" + effectFileName);
}

TaskHandle<std::string> EffectManager::LoadSystemEffect(std::string path) {
  return instance()->StartTask(instance()->LoadSystem(std::move(path)));
}

TaskHandle<std::string> EffectManager::LoadShadowEffect() {
  auto* shadow = Record("SHADOW");
  return shadow ? LoadSystemEffect(shadow->effect_path) : TaskHandle<std::string>();
}

/// Nothing for one that was asked for before, whatever became of it.
TaskOf<std::string> EffectManager::LoadSystem(std::string path) {
  // The empty entry marks the path as asked for, so it is not loaded twice. It stays after a
  // failure as well, and only clearing the table allows a new try.
  if (!sysEffectPrehabTable.try_emplace(path).second) co_return "";
  // Low takes the suffix here as well, unlike in GetEffectPath.
  std::string suffix = EffectQuality() == Quality::High ? "" : GameConstants::LOW_QUALITY_SUFFIX;
  ResourceBundleManager::LoadedAsset loaded;
  for (int tries = 0; tries < maxTryCount && !loaded; ++tries) {
    loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(BundlePath(path + suffix), false,
                                                                                  LifeTime::Transient);
  }
  sysEffectPrehabTable[path] = loaded.asset;
  co_return loaded.error;
}

TaskOf<std::string> EffectManager::LoadSystemEffects(std::vector<const EffectElement*> elements, Progress progress) {
  std::vector<TaskHandle<std::string>> loads;
  // The loads run side by side. Paths asked for before end without an error and count as done,
  // even if their first load still runs.
  for (auto* element : elements) loads.push_back(LoadSystemEffect(element->effect_path));
  auto all = static_cast<int32_t>(loads.size());
  for (;;) {
    auto done = static_cast<int32_t>(std::ranges::count_if(loads, [](auto& load) { return load.ended(); }));
    if (done == all) break;
    progress(all, done);
    co_await NextFrame();
  }
  // An empty list gets here too, so the end is reported in each case, and before the errors are
  // looked at.
  progress(1, 1);
  for (auto& load : loads) {
    if (std::string error = load.result(); !error.empty()) co_return error;
  }
  co_return "";
}

TaskHandle<std::string> EffectManager::BackgroundLoadSystemEffectStart(Progress progress) {
  return instance()->StartTask(instance()->LoadSystemEffects(gr().effectData.GetSystemEffects(), std::move(progress)));
}
TaskHandle<std::string> EffectManager::BackgroundLoadFirstLoadEffectStart(Progress progress) {
  return instance()->StartTask(
      instance()->LoadSystemEffects(gr().effectData.GetFirstLoadElements(), std::move(progress)));
}
TaskHandle<std::string> EffectManager::BackgroundLoadAfterLoadEffectStart(Progress progress) {
  return instance()->StartTask(
      instance()->LoadSystemEffects(gr().effectData.GetAfterLoadElements(), std::move(progress)));
}

Task EffectManager::ChangeSystemEffectQualityTask() {
  // Without this, LoadSystem would take each path as already asked for and load nothing. Copies in
  // the scene keep their old look.
  instance()->sysEffectPrehabTable.clear();
  std::string error = co_await LoadShadowEffect();
  if (error.empty()) error = co_await BackgroundLoadSystemEffectStart();
  if (error.empty()) {
    needChangeEffectQuality = false;
    co_return;
  }
  // The old templates were dropped at the start, so after a failure there is no set to go back to,
  // and the game quits once the message is closed.
  co_await CommonApiBase::MessageBoxTask(Say(Text::SystemUI4) + "\n\n" + Say(Text::SystemUI1) + "\n" +
                                         Say(Text::SystemUI5));
  co_await Services::ApplicationQuit(true);
}

// --- on the user interface

bool EffectManager::StartUIEffect(const std::string& effectId, float durationTime_s) {
  // The 0 keeps the inner call from setting an end. The end is then set in any case, so a duration
  // of 0 does not let the effect stay, as it does in the other overload.
  SceneObject* effect = StartUIEffect(effectId, 0, 0, 1);
  if (effect) DestroyAfter(effect, durationTime_s);
  return effect;
}

SceneObject* EffectManager::StartUIEffect(const std::string& effectId, float durationTime_s, float rot, float scale,
                                          int32_t sortingOrder, SceneObject* parent) {
  SceneObject* effect = GetSystemEffectObjectByID(effectId);
  if (!effect) return nullptr;
  effect->parent(parent ? parent : CanvasManager::instance().GetLayer(CanvasManager::Layer::UIEffect));
  // The effect camera draws this layer only.
  effect->SetLayerBelow(KestroLayerMask::UGUI);
  effect->localRotation(Quaternion::Euler(0, 0, rot));
  effect->localScale({scale, scale, 1});
  // Without this, billboards would turn to the main camera instead of the one that draws them.
  for (auto* billboard : effect->GetAllBelow<BillBoardObject>()) billboard->TargetCamera(&EffectCamera());
  // Makes the camera, or fits it to the canvas, even when the effect has no billboards.
  EffectCamera();
  // 0 leaves the template's own orders alone; another value gives the renderers one common order,
  // and their order among each other is lost.
  if (sortingOrder) SetSortingLayer(effect, sortingOrder);
  if (durationTime_s > 0) DestroyAfter(effect, durationTime_s);
  return effect;
}

void EffectManager::SetSortingLayer(SceneObject* obj, int32_t sortingOrder) {
  for (Renderer* renderer : obj->GetAllBelow<Renderer>()) renderer->sortingOrder = sortingOrder;
}
