/*
 * Makes the NPCs of a field, gives them models, finds the one under a tap and decides about once a
 * second which are shown. Creation takes two steps: CreateEmptyNPC puts a disabled object into the
 * shared list `people`, then InitEmptyNPCTask enables it and waits for a bundle model or a
 * generated avatar before it runs the callback. An NPC can be destroyed while a load is awaited,
 * so its Ref is tested again before the result is attached. OnUpdate clears dead Refs from the
 * list and sets visibility by distance and time.
 */
#include "field/NPCManager.h"

#include "avatar/avatargen.h"
#include "core/Collections.h"
#include "core/KestroLayerMask.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "field/AnimationClipManager.h"
#include "field/CreateCharacter.h"
#include "field/FieldPlayerManager.h"
#include "field/MobManager.h"
#include "field/NPCController.h"
#include "field/SceneManager.h"
#include "items/ItemUtil.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"

namespace {

// An NPC that is an object gets a wider tap radius: an adjustRadius of 20 becomes 50 for it.
constexpr float checkInterval = 1, objectTapFactor = 2.5f;

}  // namespace

NPCController* NPCManager::CreateEmptyNPC(const NPCElement* element) {
  // Null here is not an error: InitEmptyNPCTask accepts it and passes null on to the callback.
  if (!element || !element->isPermitLocale()) return nullptr;
  auto* object = SceneObject::Create("NPC" + element->name, SceneRoot(spownNpcRoot, "SpownNpcRoot"));
  object->layer = KestroLayerMask::RECEIVE_LIGHT;
  auto* npc = object->Add<NPCController>();
  npc->npcElement(element);
  // Listeners of onAdd get the NPC while it is still disabled and has no model.
  npc->enabled(false);
  people.push_back(npc);
  onAdd(npc);
  return npc;
}

Task NPCManager::InitEmptyNPCTask(Function<void(NPCController*)> callback, Ref<NPCController> npc) {
  if (npc) {
    npc->enabled(true);
    npc->Init();
    npc->SetVisible(false);
    auto quality = SceneManager::inst->graphicConfig.quality_Npc;
    // At Low or below, a custom person becomes a LOD model too, so it takes the shared default
    // path and skips avatar generation. Object NPCs keep their own model.
    npc->isLodModel = quality <= GraphicConfig::QualityType::Low && !npc->isObjNPC();
    bool isCustom = !npc->isLodModel && npc->npcElement()->is_custom_npc();
    if (isCustom) {
      co_await BuildCustomModel(npc);
    } else {
      co_await LoadModel(npc);
    }
    // Destroyed during the load: the task ends without running the callback.
    if (!npc) co_return;
    npc->charAnim = npc->object().GetBelow<Animation>(Inactive::Include);
    npc->SetVisible(false);
  }
  callback(npc);
}

Task NPCManager::LoadModel(Ref<NPCController> npc) {
  const NPCElement& element = *npc->npcElement();
  // A custom NPC gets here only as a LOD model, which uses the default path, so its empty
  // modelPath does no harm.
  if (element.modelPath.empty() && !element.is_custom_npc()) co_return;
  std::string path = npc->isLodModel ? std::string(DEFAULT_NPC_MODEL_PATH)
                                     : element.modelPath + SceneManager::inst->graphicConfig.LowNpcSuffix();
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
      path, true, ResourceBundleManager::CacheLifeTime::Transient);
  if (!npc || !loaded) co_return;
  loaded.asset.Create(&npc->object());
  npc->avatarObject = std::make_shared<AvatarObjectInfo>(&npc->object());
}

/// It looks like a player's character, and stands as one.
Task NPCManager::BuildCustomModel(Ref<NPCController> npc) {
  auto* custom = npc->npcElement()->custom_element();
  if (!custom) co_return;
  const AvatarDisplay& look = custom->avatarDisplay;
  auto avatar = co_await avatargen::AvatarGenerateStart(
      look, &npc->object(), SceneManager::inst->graphicConfig.UseNpcLowQuality(), false, false);
  SceneObject* model = avatar ? avatar->mainObject.get() : nullptr;
  if (!npc) {
    // The model is put under the NPC only further down, so here it is destroyed separately.
    if (model) Destroy(model);
    co_return;
  }
  if (model) {
    model->parent(&npc->object());
    int32_t category = ItemUtil::GetWeaponCategoryNo(look.rightweapon_id_org);
    bool isArmed = category != ItemUtil::bareHands;
    // Bare hands search under ALL_WEAPON_CATEGORY for "cm_standby"; an armed avatar searches under
    // its own category for "standby".
    auto* motion =
        gr().sysMotionData.Find(static_cast<uint8_t>(look.sex_no),
                                static_cast<uint8_t>(isArmed ? category : SysmotionData::ALL_WEAPON_CATEGORY), 0,
                                isArmed ? "standby" : "cm_standby");
    auto clip = motion ? AnimationClipManager::instance()->GetClip(motion->motion_name) : nullptr;
    if (clip) {
      auto* animation = model->GetOrAdd<Animation>();
      animation->AddClip(clip);
      animation->Play(clip->name);
    }
    model->active(true);
  }
  npc->InitCustomNPC();
}

TaskHandle<void> NPCManager::AddNewNPCStart(Function<void(NPCController*)> callback, const NPCElement* element) {
  return StartTask(InitEmptyNPCTask(std::move(callback), CreateEmptyNPC(element)));
}

// Nothing calls it yet.
Task NPCManager::AddNPCTask(Function<void(NPCController*)> callback, const NPCElement* element) {
  if (!element) {
    callback(nullptr);
    co_return;
  }
  if (auto* effect = gr().effectData.Find(element->resident_effect_id)) {
    co_await EffectManager::instance()->LoadEffectResource(effect, true);
  }
  co_await AddNewNPCStart(callback, element);
}

NPCController* NPCManager::GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist, float adjustRadius,
                                                          const Function<bool(NPCController&)>& condition) const {
  // Bodies win over names: the name above a head counts only when no body was picked.
  auto* body = PickOnScreen(
      people, scPos, limDist,
      [&](NPCController& npc) { return npc.isObjNPC() ? adjustRadius * objectTapFactor : adjustRadius; }, condition);
  if (body) return body;
  return FindWhere(people, [&](auto& npc) {
    return npc && npc->IsNameAt(scPos) && SquaredDistanceToPlayer(*npc) <= limDist * limDist &&
           (!condition || condition(*npc));
  });
}

void NPCManager::Reset() {
  // The list is emptied before the first Destroy, so code run by a destruction sees no
  // half-cleared list.
  for (auto& npc : std::exchange(people, {})) {
    if (npc) Destroy(&npc->object());
  }
}

// --- who is seen, looked at once a second

void NPCManager::OnUpdate() {
  checkTime += frameClock.realDelta;
  if (checkTime <= checkInterval) return;
  // The excess is dropped: 1.02 restarts at 0, not at 0.02.
  checkTime = 0;
  // Must come before the loop, which dereferences each Ref untested.
  std::erase_if(people, [](auto& npc) { return !npc; });
  for (auto& npc : people) {
    npc->toPlayerDistSqr(SquaredDistanceToPlayer(*npc));
    bool isNear = npc->toPlayerDistSqr() <= MobManager::drawMonsterDistance * MobManager::drawMonsterDistance;
    bool isSeen = isNear && npc->IsForceDisp();
    if (isSeen != npc->isRendering) npc->SetVisible(isSeen);
    // Comes after the visibility test, so a change to what IsForceDisp returns takes effect at the
    // next check.
    npc->CheckDispAtLevelAndTime();
  }
}
