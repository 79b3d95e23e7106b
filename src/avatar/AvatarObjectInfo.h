#pragma once
#include "engine/Animation.h"
#include "resources/EffectBehaviours.h"
#include "resources/EffectController.h"
#include "types/AvatarDisplay.h"

/// A character's model, put together from the parts of its look.
struct AvatarObjectInfo {
  template <class T>
  using OfPart = std::pair<AvatarObjectParts, T>;

  explicit AvatarObjectInfo(SceneObject* root, std::shared_ptr<AvatarDisplay> look = nullptr)
      : avatarDisplay(look ? std::move(look) : std::make_shared<AvatarDisplay>()), mainObject(root) {}

  std::shared_ptr<AvatarDisplay> avatarDisplay;
  Ref<SceneObject> mainObject;
  Ref<SkinnedMeshRenderer> skinnedMeshRenderer;  ///< the whole body
  std::vector<Ref<SceneObject>> bones;           ///< from the hips on, depth first
  Ref<SceneObject> rightWeaponObject, leftWeaponObject;
  std::vector<OfPart<std::shared_ptr<Material>>> objectMaterialList, effectMaterialList;
  std::vector<OfPart<Ref<SceneObject>>> effectObjectList;
  std::vector<OfPart<AvatarColors>> defaultModelColorList;  ///< before anything was coloured
  std::vector<std::pair<int32_t, Ref<ArcanaWeaponEffectController>>> arcanaEffectList;  ///< none while it loads
  Ref<ZeroScaleAction> zeroScaleAction;

  /// By name; null when the skeleton has no such bone.
  SceneObject* FindBone(std::string_view name) const;
};
