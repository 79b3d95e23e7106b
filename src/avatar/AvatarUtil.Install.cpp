/*
 * Turns equipment, table entries or monsters into a model and installs it on a player. The avatar
 * overloads narrow down to one that generates the model, checks that the request is still the
 * newest, and then installs or stashes it; monsters follow a similar path with a cached mesh. Both
 * paths share the target's avatarGenerateIndex, so a later request of either kind replaces an
 * earlier one. The rest frees what a model holds and keeps the list of arcana effects on the
 * weapon in step with the wanted elements.
 */
#include "avatar/AvatarUtil.h"
#include "core/KestroLayerMask.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "equipment/EquipEnumConverter.h"
#include "field/MobManager.h"
#include "field/SceneManager.h"
#include "items/ItemUtil.h"
#include "resources/EffectManager.h"

namespace {

using Bags = AvatarUtil::Bags;

/// As long as it may be used.
const InventoryListResponsePacket::Bag* ValidItem(int64_t itemUID, const Bags& bag) {
  // The result points into the bag, so it holds as long as the bag lives unchanged. A number of 0
  // stands for an empty slot and gives null even if an entry had it. Without a server clock a
  // default DateTime is used for the check.
  auto found = std::ranges::find(bag, itemUID, &InventoryListResponsePacket::Bag::itemUniqueNo);
  if (itemUID == 0 || found == bag.end()) return nullptr;
  DateTime now = SceneManager::serverTimeManager ? SceneManager::serverTimeManager->EmulationTime() : DateTime();
  return found->IsValidityItem(now) ? &*found : nullptr;
}

}  // namespace

// --- from equipment to a look

Task AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, EquipListResponsePacket equipment, Bags bag) {
  // Starts from the look already worn, so that what equipment doesn't decide, such as face and
  // hair, is kept.
  auto look = std::make_shared<AvatarDisplay>(target->avatarDisplay() ? *target->avatarDisplay() : AvatarDisplay());
  co_await SetAvatarTask(target, look, equipment, bag, target->UsingGraphicsQuality());
}

Task AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, EquipListResponsePacket equipment,
                               Bags bag, Quality quality) {
  constexpr EquipSite sites[] = {
      EquipSite::Head,       EquipSite::Tops,       EquipSite::Bottoms,    EquipSite::RightHand,  EquipSite::LeftHand,
      EquipSite::Accessory1, EquipSite::Accessory2, EquipSite::Accessory3, EquipSite::Accessory4, EquipSite::Accessory5,
      EquipSite::Accessory6, EquipSite::Accessory7, EquipSite::Accessory8};
  std::vector<AvatarObjectColorInfo> colors;
  int32_t weaponItemNo = 0;
  for (EquipSite site : sites) {
    // Avatar items take the place of equipment; equipped accessories are never seen.
    auto avatarPart = EquipEnumConverter::EquipSiteToAvatarParts(site);
    auto* worn = avatarPart ? ValidItem(equipment.avatarItemList[*avatarPart], bag) : nullptr;
    auto equipPart = EquipEnumConverter::EquipSiteToEquipParts(site);
    // Relies on the order of EquipSite: sites after Bottoms get no equipped item here.
    bool mayShow = site <= EquipSite::Bottoms && equipPart;
    auto* equipped = mayShow ? ValidItem(equipment.inEquipItemList[*equipPart], bag) : nullptr;
    int32_t equippedNo = equipped ? equipped->itemNo : 0;
    // The number of the equipped weapon, not of the avatar item that covers it. Skills follow from
    // this one, while the look may show another weapon.
    if (site == EquipSite::RightHand) weaponItemNo = equippedNo;
    // The avatar item wins if it is available for this sex, otherwise the equipped number is used;
    // 0 for both leaves the site with 0.
    look->SetEquipItemId(GetEquipId(worn ? worn->itemNo : 0, equippedNo, look->sex_no), site);
    if (auto own = worn ? AvatarColorDataToColor32s(worn->avatarColorData) : std::nullopt) {
      colors.push_back({*EquipEnumConverter::EquipSiteToAvatarObjectInfoPart(site), *own});
    }
  }
  // Replaces the list copied with the old look, so colours of items taken off don't linger.
  look->colorList = colors;
  // Attributes come from the equipped weapon too; without a valid one they are left at their
  // defaults.
  auto* weapon = ValidItem(equipment.inEquipItemList[EquipParts::RIGHT], bag);
  co_await SetAvatarTask(target, look, weaponItemNo, weapon ? weapon->itemAttributeData : ItemAttributeData(), quality,
                         FixedAvatarType::None);
}

// --- building and installing

Task AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, Quality quality,
                               FixedAvatarType fixedType) {
  // Without an equipment list, the weapon in the look also serves as the equipped one, and the
  // target keeps its attributes.
  co_await SetAvatarTask(target, look, look->rightweapon_id_org, target->itemAttributeData, quality, fixedType);
}

Task AvatarUtil::SetPreviewAvatarTask(Ref<FieldPlayerController> target, Look look) {
  // Changes the caller's look itself, as it is shared; pass a copy if the original must stay
  // unmarked.
  look->isPrevModel = true;
  co_await SetAvatarTask(target, look, 0, target->itemAttributeData, Quality::High, FixedAvatarType::None);
}

Task AvatarUtil::SetAvatarTask(Ref<FieldPlayerController> target, Look look, int32_t equipWeaponItemNo,
                               ItemAttributeData attributes, Quality quality, FixedAvatarType fixedType) {
  // Works as a ticket, drawn before the wait. If request A draws 5 and B then draws 6, A finds 6
  // when it resumes and gives up, even if its model was finished later than B's.
  int32_t build = ++target->avatarGenerateIndex;
  bool isStaff = target->eventstaff_type != 0;
  avatargen::Info model;
  // At low quality nothing is generated and the temporary model below is used, except for event
  // staff, who get a full model at any quality.
  if (isStaff || quality > Quality::Low) {
    bool isBestEffects = SceneManager::inst && SceneManager::inst->graphicConfig.quality_Effect == Quality::High;
    model = co_await avatargen::AvatarGenerateStart(*look, &target->object(), quality != Quality::High, !isStaff,
                                                    isBestEffects && target->IsPC() && target->IsLevelMax);
  }
  // The newest request wins.
  if (!target || !target->object().active() || target->avatarGenerateIndex != build) {
    // The generated model has not been installed anywhere, so it has to be freed here. Its
    // renderers are reached through the object, hence unloading comes before destroying.
    if (model && model->mainObject) {
      UnloadAvatar(model->mainObject);
      Destroy(model->mainObject.get());
    }
    co_return;
  }
  // Covers both low quality and a generation that returned nothing.
  if (!model) model = avatargen::GetTempAvatarObjectInfo(look);
  target->SetDefaultSkill(equipWeaponItemNo, attributes);
  target->rightAvatarWeaponType = static_cast<uint8_t>(ItemUtil::GetWeaponCategoryNo(look->rightweapon_id_org));
  bool isFixed = fixedType != FixedAvatarType::None;
  if (target->isFixedAvatar() && !isFixed) {  // shown again once the other looks are over
    // A fixed avatar stays in view; the new ordinary look goes into the stash in place of the one
    // waiting there.
    target->stashAvatar->Overwrite(model, equipWeaponItemNo, attributes);
    co_return;
  }
  // Stashes just on the change from an ordinary look to a fixed one. Going from one fixed look to
  // another would otherwise put the first fixed look over the ordinary one.
  if (isFixed && !target->isFixedAvatar()) target->stashAvatar->Stash(*target);
  target->SetAvatar(model, quality, fixedType);
}

namespace {

Task SetFixedAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element,
                        AvatarUtil::FixedAvatarType fixedType) {
  // Works on a copy, so that nothing done to the look reaches the table's element.
  co_await AvatarUtil::SetAvatarTask(target, std::make_shared<AvatarDisplay>(element->avatarDisplay),
                                     target->UsingGraphicsQuality(), fixedType);
}

}  // namespace

Task AvatarUtil::SetFixedPvpAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element) {
  return SetFixedAvatarTask(target, element, FixedAvatarType::Pvp_Player);
}
Task AvatarUtil::SetFixedTransformAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element) {
  return SetFixedAvatarTask(target, element, FixedAvatarType::Transform_Player);
}
Task AvatarUtil::SetFixedPvpMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster) {
  return SetMonsterAvatarTask(target, monster, FixedAvatarType::Pvp_Monster);
}
Task AvatarUtil::SetFixedTransformMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster) {
  return SetMonsterAvatarTask(target, monster, FixedAvatarType::Transform_Monster);
}

Task AvatarUtil::SetMonsterAvatarTask(Ref<FieldPlayerController> target, const MonsterElement* monster,
                                      FixedAvatarType fixedType) {
  // Draws from the same counter as the avatar builds, so a monster request also makes an avatar
  // build in progress give up.
  int32_t build = ++target->avatarGenerateIndex;
  auto& monsters = *SceneManager::mobManager;
  Asset mesh = monsters.GetMonsterMesh(monster->msh_name);
  // A cached mesh is used without waiting. After a miss it is loaded and looked up again; if it
  // still isn't there, the target keeps its present model.
  if (!mesh) {
    co_await monsters.LoadMonsterResourceToCache(monster->msh_name);
    mesh = monsters.GetMonsterMesh(monster->msh_name);
  }
  // Tested before the model is created, so unlike in SetAvatarTask there is nothing to free on
  // leaving.
  if (!mesh || !target || !target->object().active() || target->avatarGenerateIndex != build) co_return;
  target->EmotionInit();
  // As with fixed avatars, an ordinary look is stashed once and not overwritten by a second
  // transformation.
  if (!target->isFixedAvatar()) target->stashAvatar->Stash(*target);
  SceneObject* model = mesh.Create();
  // The monster's model carries a copy of the character's look, or an empty one if there is none.
  auto look = std::make_shared<AvatarDisplay>(target->avatarDisplay() ? *target->avatarDisplay() : AvatarDisplay());
  target->SetAvatar(std::make_shared<AvatarObjectInfo>(model, look),
                    SceneManager::inst->graphicConfig.GetAvatarQuality(target.get()), fixedType);
  target->monster = monster;
  if (auto* field = SceneManager::currentField()) {
    target->monsterStatus = gr().fieldMonsterStatusData.Find(monster, field->field_no);
  }
  // One table value serves for both, so walking and running are equally fast.
  target->ConstantData.walkSpeed = target->ConstantData.runSpeed = monster->status_mspd;
  target->tall = monster->tall;
  target->LifeBarUpdate(true, true);
  float scale = monster->model_scale;
  // 0 in the table means no scale of its own; applied, it would shrink the model to nothing.
  if (scale != 0) target->object().localScale({scale, scale, scale});
  // Inactive renderers are included, so parts that are switched on later are lit in the same way.
  for (Renderer* renderer : model->GetAllBelow<Renderer>(Inactive::Include)) {
    renderer->renderingLayers = KestroLayerMask::RENDERING_RECEIVE_LIGHT;
  }
  FieldPlayerController::SetModelColor(*monster, *model);
  target->SetMonsterAura(*monster, *model);
  target->ChangeShadowObject();
}

// --- freeing

void AvatarUtil::UnloadAvatar(SceneObject* target) {
  // Releases what belongs to this model alone and leaves the object itself to the caller. Meshes
  // with a name are kept, as they were not merged for it.
  if (!target) return;
  for (Renderer* renderer : target->GetAllBelow<Renderer>(Inactive::Include)) {
    auto* body = dynamic_cast<SkinnedMeshRenderer*>(renderer);
    if (body && body->mesh && body->mesh->name.empty()) body->mesh = nullptr;  // it was merged for this model
    DestroyInstancedMaterials(renderer);
  }
}

void AvatarUtil::DestroyInstancedMaterials(Renderer* render) {
  if (!render) return;
  auto isOwn = [](auto& material) { return material && material->name.ends_with("(Instance)"); };
  // All or nothing: a single shared or null material in the list keeps the whole list. With two
  // materials of which one ends in "(Instance)", nothing is cleared.
  if (std::ranges::all_of(render->sharedMaterials, isOwn)) render->sharedMaterials.clear();
}

// --- the glow of a weapon's arcana

void AvatarUtil::UpdateAttributeEffect(
    const avatargen::Info& info, const std::vector<const PvPvEBattleRoyalArcanaEffectElement*>& elementAttributes) {
  if (!info) return;
  // Takes the old list out, so that what is left in it after the loop is no longer wanted. With 1
  // and 2 shown and 2 and 3 wanted, 2 moves back, 1 is destroyed and 3 is started.
  auto before = std::exchange(info->arcanaEffectList, {});
  std::vector<const PvPvEBattleRoyalArcanaEffectElement*> added;
  for (auto* element : elementAttributes) {
    auto known = std::ranges::find(before, element->id, [](auto& entry) { return entry.first; });
    if (known == before.end()) {
      added.push_back(element);
    } else {
      info->arcanaEffectList.push_back(*known);
      before.erase(known);
    }
  }
  for (auto& [id, effect] : before) {
    // Null while the effect is still being started; AddArcanaEffect then finds its entry gone and
    // removes the effect itself.
    if (effect) Destroy(&effect->object());
  }
  // The number of effects may have changed, so those kept get their new index and count at once.
  SetArcanaEffectFade(*info);
  for (auto* element : added) EffectManager::instance()->StartTask(AddArcanaEffect(info, element));
}

Task AvatarUtil::AddArcanaEffect(avatargen::Info info, const PvPvEBattleRoyalArcanaEffectElement* element) {
  auto* category = ItemUtil::GetWeaponCategoryElement_Item(info->avatarDisplay->rightweapon_id_org);
  if (!category || category->arcanaEffectIdBase.empty()) co_return;
  // Entered without an effect before the wait, so an update in the meantime sees the element as
  // known and doesn't start it twice.
  info->arcanaEffectList.emplace_back(element->id, nullptr);
  auto& effects = *EffectManager::instance();
  Ref<EffectController> effect =
      co_await effects.StartEffect(category->arcanaEffectIdBase + element->effectFooter, 10, -1);
  if (!effect) co_return;
  // Searched anew after the wait, because the list may have been rebuilt and the entry moved or
  // dropped.
  auto place = std::ranges::find_if(info->arcanaEffectList,
                                    [&](auto& entry) { return entry.first == element->id && !entry.second; });
  if (!info->rightWeaponObject || place == info->arcanaEffectList.end()) co_return effects.RemoveEffect(effect.get());
  SceneObject &glow = effect->object(), &weapon = *info->rightWeaponObject;
  effect->autoDestroy = effect->destroyOnReset = false;
  glow.parent(&weapon);
  place->second = glow.GetOrAdd<ArcanaWeaponEffectController>();
  if (info->zeroScaleAction) info->zeroScaleAction->AddTargetObject(&glow);
  // Follows the weapon's present state, so a glow that arrives while the weapon is hidden stays
  // hidden too.
  glow.active(weapon.activeSelf());
  SetShape(&glow, weapon.GetBelow<MeshRenderer>(Inactive::Include));
  SetArcanaEffectFade(*info);
}

void AvatarUtil::SetArcanaEffectFade(AvatarObjectInfo& info) {
  auto count = static_cast<int32_t>(info.arcanaEffectList.size());
  for (int32_t i = 0; i < count; ++i) {
    // Entries still waiting are counted but skipped. With three entries and the second not ready,
    // the others get 0 of 3 and 2 of 3.
    if (auto& effect = info.arcanaEffectList[i].second) effect->ResetTime(i, count);
  }
}
