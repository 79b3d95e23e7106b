#include <regex>

#include "avatar/AvatarUtil.h"
#include "avatar/KestroShaders.h"
#include "core/KestroLayerMask.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "items/ItemUtil.h"

namespace {

using Part = AvatarObjectParts;

/// Skins are worn as accessories, but belong to the body.
bool IsSkin(const SceneObject& part) {
  static const std::regex pattern(".*_skin(_.)*(_low)*$");
  return std::regex_match(part.name(), pattern);
}

bool IsBody(Part part, const Asset& model) {
  switch (part) {
    case Part::Hair:
    case Part::Face:
    case Part::Head:
    case Part::Tops:
    case Part::Bottoms:
      return true;
    case Part::RightHand:
    case Part::LeftHand:
      return false;
    default:
      return IsSkin(*model.As<SceneObject>());
  }
}

struct Source {
  Part part;
  SkinnedMeshRenderer* renderer;
};

/// Joins the parts' meshes; each keeps its bones, which lead to those of the model.
void Combine(AvatarObjectInfo& info, const std::vector<Source>& sources) {
  SkinnedMeshRenderer& body = *info.skinnedMeshRenderer;
  body.mesh = std::make_shared<Mesh>();
  body.bones.clear();
  body.sharedMaterials.clear();
  for (auto& [part, source] : sources) {
    size_t before = body.mesh->parts.size();
    body.mesh->Append(*source->mesh);
    for (size_t bone = 0; bone < source->mesh->bindPoses.size(); ++bone) {
      SceneObject* own = bone < source->bones.size() ? source->bones[bone].get() : nullptr;
      SceneObject* found = own ? info.FindBone(own->name()) : nullptr;
      body.bones.push_back(found ? found : info.bones[0].get());
    }
    for (size_t i = 0; i < body.mesh->parts.size() - before; ++i) {
      auto& materials = source->sharedMaterials;
      body.sharedMaterials.push_back(materials.empty() ? nullptr : materials[std::min(i, materials.size() - 1)]);
      info.objectMaterialList.emplace_back(part, nullptr);
    }
  }
  Vector3 size = body.mesh->bounds().size;
  body.localBounds = Bounds{{}, {size.x, size.y, size.z * 2}};
  body.object().layer = KestroLayerMask::RECEIVE_LIGHT;
  body.renderingLayers = KestroLayerMask::RENDERING_RECEIVE_LIGHT;
}

}  // namespace

/// A frame for each stage, so that no frame does all the work.
auto avatargen::AvatarMerge(std::shared_ptr<AvatarDisplay> look, Parts parts,
                            std::vector<AvatarObjectColorInfo> colors, bool isHairWigDisp) -> TaskOf<Info> {
  Parts body;
  std::vector<AvatarObjectInfo::OfPart<Ref<SceneObject>>> accessories;
  Ref<SceneObject> right, left;
  for (auto& [part, model] : parts) {
    if (!model.As<SceneObject>()) continue;
    if (IsBody(part, model)) {
      body.emplace_back(part, model);
    } else if (part == Part::RightHand) {
      right = InstantiateInWorkspace(model);
    } else if (part == Part::LeftHand) {
      left = InstantiateInWorkspace(model);
    } else {
      accessories.emplace_back(part, InstantiateInWorkspace(model));
    }
  }
  co_await NextFrame();

  Ref<SceneObject> root = InstantiateInWorkspace(baseTemplate());
  if (!root) co_return nullptr;
  auto info = std::make_shared<AvatarObjectInfo>(root.get(), look);
  if (SceneObject* hips = root->Find(boneName_Hips)) {
    hips->Walk([&](SceneObject& bone) {
      info->bones.emplace_back(&bone);
      return true;
    });
  }
  info->skinnedMeshRenderer = root->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
  info->rightWeaponObject = right;
  info->leftWeaponObject = left;
  std::vector<Source> sources;
  for (auto& [part, model] : body) {
    for (auto* source : model.As<SceneObject>()->GetAllBelow<SkinnedMeshRenderer>(Inactive::Include)) {
      bool isHidden = !isHairWigDisp && source->object().name() == "hairdel";
      if (source->mesh && !isHidden) sources.push_back({part, source});
    }
  }
  if (sources.empty() || !info->skinnedMeshRenderer || info->bones.empty()) {
    root->parent(nullptr);
    co_return info;
  }
  co_await NextFrame();

  Combine(*info, sources);
  co_await NextFrame();

  auto& materials = info->skinnedMeshRenderer->materials();
  for (size_t i = 0; i < materials.size(); ++i) {
    auto& [part, material] = info->objectMaterialList[i];
    material = materials[i];
    size_t skin = material ? material->name.find("_skin") : std::string::npos;
    if (skin != std::string::npos && skin > 0) part = Part::Skin;
  }
  AvatarUtil::SetAcceEffectToBone(*info, Part::RightHand, right);
  AvatarUtil::SetAcceEffectToBone(*info, Part::LeftHand, left);
  for (auto& [part, accessory] : accessories) AvatarUtil::SetAcceEffectToBone(*info, part, accessory);
  for (auto& [part, model] : body) AvatarUtil::SetModelEffectToBone(*info, part, model.As<SceneObject>().get());
  co_await NextFrame();

  constexpr int32_t bow = 7;
  if (ItemUtil::GetWeaponCategoryNo(look->rightweapon_id_org) == bow) {
    AvatarUtil::SetLeftWeapon(*info, right, boneName_LeftWeapon, boneName_LeftForeArm, look->leftweapon_id_org);
  } else {
    AvatarUtil::SetWeapon(*info, right, boneName_RightWeapon, false);
    AvatarUtil::SetLeftWeapon(*info, left, boneName_LeftWeapon, boneName_LeftForeArm, look->leftweapon_id_org);
  }
  AvatarUtil::FindMaterials(*info, Part::RightHand, right);
  AvatarUtil::FindMaterials(*info, Part::LeftHand, left);
  co_await NextFrame();

  for (auto& [part, accessory] : accessories) {
    AvatarUtil::SetAcce(*info, accessory, boneName_Hips);
    AvatarUtil::FindMaterials(*info, part, accessory);
    AvatarUtil::SetShape(accessory, info->skinnedMeshRenderer.get());
  }
  if (look->isPrevModel) AvatarUtil::SetPreviewShader(root);
  co_await NextFrame();

  AvatarUtil::GetDefaultModelColor(*info);
  for (auto& [part, channels] : colors) {
    for (size_t i = 0; i < channels.size(); ++i) {
      if (channels[i]) AvatarUtil::SetAvatarColor(info.get(), part, i, AvatarUtil::ToColor(*channels[i]));
    }
  }
  ApplyCharacterColor(*look, *info, Part::Face, look->face_color);
  ApplyCharacterColor(*look, *info, Part::Skin, look->skin_color);
  ApplyCharacterColor(*look, *info, Part::Hair, look->hair_color);
  root->parent(nullptr);
  co_return info;
}

void avatargen::ApplyCharacterColor(const AvatarDisplay& look, AvatarObjectInfo& info, AvatarObjectParts part,
                                    const AvatarColors& colors) {
  for (size_t i = 0; i < colors.size(); ++i) {
    if (!colors[i] || !look.IsChangeable(part, i)) continue;
    AvatarUtil::SetAvatarColor(&info, part, i, AvatarUtil::ToColor(*colors[i]));
  }
}

// --- placing weapons, accessories and their effects

void AvatarUtil::SetWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view parentBoneName,
                           bool isReversal) {
  if (!weapon || info.bones.empty()) return;
  SceneObject* bone = info.FindBone(parentBoneName);
  weapon->parent(bone ? bone : info.bones[0].get());
  weapon->localPosition({});
  weapon->localRotation({});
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
  SetWeapon(info, weapon, item && item->isShield() ? shieldBoneName : weaponBoneName, true);
}

void AvatarUtil::SetAcce(AvatarObjectInfo& info, SceneObject* accessory, std::string_view defaultBoneName) {
  if (!accessory || info.bones.empty()) return;
  SceneObject* bone = nullptr;
  for (SceneObject* child : accessory->children()) {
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
  shape->SetSkinnedMeshRenderer(dynamic_cast<SkinnedMeshRenderer*>(body));
  shape->SetMeshRenderer(dynamic_cast<MeshRenderer*>(body));
}
void AvatarUtil::SetShape(SceneObject* accessory, SceneObject* body) {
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
  SceneObject* copy = effect->Copy(&avatargen::workingSpace());
  SetEffectToBone(info, part, copy);
  Destroy(copy);
}

/// The children are named after the bones to which what is below them belongs.
void AvatarUtil::SetEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* effect) {
  for (SceneObject* place : effect->children()) {
    SceneObject* bone = info.FindBone(place->name());
    if (!bone) continue;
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
      if (material) info.objectMaterialList.emplace_back(part, material);
    }
  }
}
