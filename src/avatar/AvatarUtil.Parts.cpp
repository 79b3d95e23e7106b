/*
 * Attaches weapons, accessories and effects to the bones of a built model, and collects the
 * materials that recolouring needs. Bones are looked up by name, and weapons and accessories fall
 * back to the first bone if the name isn't found. Effects are moved below their bones and recorded
 * with their part in the model's lists.
 */
#include "avatar/AvatarUtil.h"
#include "avatar/avatargen.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

void AvatarUtil::SetWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view parentBoneName,
                           bool isReversal) {
  if (!weapon || info.bones.empty()) return;
  SceneObject* bone = info.FindBone(parentBoneName);
  // An unknown bone name falls back to the first bone, so the weapon still moves with the model.
  weapon->parent(bone ? bone : info.bones[0].get());
  weapon->localPosition({});
  weapon->localRotation({});
  // Reversal mirrors the weapon along x, so one model can serve both hands.
  weapon->localScale({isReversal ? -1.f : 1.f, 1, 1});
  info.zeroScaleAction = weapon->Add<ZeroScaleAction>();
  for (SceneObject* child : weapon->children()) {
    const std::string& name = child->name();
    if (name != "efc" && !name.starts_with("efc_")) continue;
    info.zeroScaleAction->AddTargetObject(child);
    if (!isReversal) continue;
    // Mirrored, these would point the other way.
    if (name == "efc_180" || name == "efc_180_z") {
      child->localRotation(child->localRotation() * Quaternion::Euler(0, 0, 180));
    } else if (name == "efc_180_y") {
      child->localRotation(child->localRotation() * Quaternion::Euler(0, 180, 0));
    }
  }
}

void AvatarUtil::SetLeftWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view weaponBoneName,
                               std::string_view shieldBoneName, int32_t leftWeaponNo) {
  auto* item = gr().itemData.Find(leftWeaponNo);
  // Mirrored whether weapon or shield; an item not in the table is treated as a weapon.
  SetWeapon(info, weapon, item && item->isShield() ? shieldBoneName : weaponBoneName, true);
}

void AvatarUtil::SetAcce(AvatarObjectInfo& info, SceneObject* accessory, std::string_view defaultBoneName) {
  if (!accessory || info.bones.empty()) return;
  SceneObject* bone = nullptr;
  for (SceneObject* child : accessory->children()) {
    // The first child named like a bone decides. If none is, the default bone is tried, and an
    // accessory without children goes straight to the first bone.
    if (!bone) bone = info.FindBone(child->name());
  }
  if (!bone && !accessory->children().empty()) bone = info.FindBone(defaultBoneName);
  accessory->parent(bone ? bone : info.bones[0].get());
  accessory->localPosition({});
  accessory->localRotation({});
}

void AvatarUtil::SetShape(SceneObject* accessory, Renderer* body) {
  auto* shape = accessory ? accessory->GetBelow<SkinnedMeshShape>(Inactive::Include) : nullptr;
  if (!shape) return;
  // Both setters are called, so the kind of renderer that body is not gets null instead of keeping
  // an earlier one.
  shape->SetSkinnedMeshRenderer(dynamic_cast<SkinnedMeshRenderer*>(body));
  shape->SetMeshRenderer(dynamic_cast<MeshRenderer*>(body));
}
void AvatarUtil::SetShape(SceneObject* accessory, SceneObject* body) {
  // A skinned body is preferred; a plain mesh is the fallback. The body must not be null.
  Renderer* renderer = body->GetBelow<SkinnedMeshRenderer>();
  SetShape(accessory, renderer ? renderer : body->GetBelow<MeshRenderer>());
}

void AvatarUtil::SetAcceEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject) {
  if (SceneObject* effect = partsObject ? partsObject->Find(avatargen::m_effectBaseObjectName) : nullptr) {
    SetEffectToBone(info, part, effect);
  }
}

void AvatarUtil::SetModelEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject) {
  SceneObject* effect = partsObject ? partsObject->Find(avatargen::m_effectBaseObjectName) : nullptr;
  if (!effect) return;
  // Moving children to bones would strip the source, so a copy is used. What found no bone goes
  // when the copy is destroyed.
  SceneObject* copy = effect->Copy(&avatargen::workingSpace());
  SetEffectToBone(info, part, copy);
  Destroy(copy);
}

/// The children are named after the bones to which what is below them belongs.
void AvatarUtil::SetEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* effect) {
  for (SceneObject* place : effect->children()) {
    SceneObject* bone = info.FindBone(place->name());
    if (!bone) continue;
    // Iterates over a copy, because giving a child a new parent changes the list of children.
    for (SceneObject* child : std::vector(place->children())) {
      child->parent(bone);
      info.effectObjectList.emplace_back(part, child);
      for (Renderer* renderer : child->GetAllBelow<Renderer>(Inactive::Include)) {
        for (auto& material : renderer->materials()) {
          if (material) info.effectMaterialList.emplace_back(part, material);
        }
      }
    }
  }
}

void AvatarUtil::FindMaterials(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* object) {
  if (!object) return;
  for (Renderer* renderer : object->GetAllBelow<Renderer>(Inactive::Include)) {
    for (auto& material : renderer->materials()) {
      // Adds to the list without clearing it, so a second call for the same object would enter its
      // materials twice.
      if (material) info.objectMaterialList.emplace_back(part, material);
    }
  }
}
