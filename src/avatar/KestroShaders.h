/*
 * Keeps the names of shaders, keywords and material properties in one place, so that code which
 * sets them shares one spelling. Shaders and keywords stay strings, while properties are turned
 * into ids through Material::Id.
 */
#pragma once
#include "engine/Material.h"

/// The names of the shaders of characters and effects, and of what code sets on them.
class KestroShaders {
 public:
  // The numbers follow from the order: None is 0, Skin 1 and Hair 2. A new entry belongs at the
  // end if these are to keep their values.
  enum class AvatarLooksColorType : int32_t { None, Skin, Hair };
  static constexpr const char* KestroCharaShaderName = "KESTRO/Chara_shader";
  static constexpr const char* HalvokenCharaShaderName = "Brindlex/Character/Toon";
  static constexpr const char* PipelineReplaceShaderName = "Brindlex/SimpleUnlitTexture";
  static constexpr const char* EffectShaderName = "Brindlex/Effect/ParticlesUnlit";
  // A keyword is put into a material's keyword set by its name, as SetPreviewShader does, so it
  // has no id below.
  static constexpr const char* ShaderDistortionKeyword = "_DISTORTION_ON";

  // `inline` gives the whole program one copy of each id, however many files include this header.
  // A misspelt property name would still compile.
  static inline const int32_t mainColorId = Material::Id("_Color");
  static inline const int32_t tintColorId = Material::Id("_TintColor");
  static inline const int32_t rimColorId = Material::Id("_RimColor");
  static inline const int32_t distanceAlphaId = Material::Id("_DistanceAlpha");
  static inline const int32_t lightDirectionId = Material::Id("_LightDirection");
  static inline const int32_t baseMapSTId = Material::Id("_BaseMap_ST");
  static inline const int32_t baseColorId = Material::Id("_BaseColor");
  static inline const int32_t sceneShadowColorId = Material::Id("_GlobalShadowColor");
  static inline const int32_t silhouetteColorId = Material::Id("_SilhouetteColor");
  static inline const int32_t progressId = Material::Id("_Progress");
  static inline const int32_t avatarLooksColorTypeId = Material::Id("_AvatarLooksColorType");
  static inline const int32_t ColorMaskChannelCountId = Material::Id("_ColorMaskChannelCount");
  static inline const int32_t ColorAId = Material::Id("_ColorA");
  static inline const int32_t ColorBId = Material::Id("_ColorB");
  static inline const int32_t ColorCId = Material::Id("_ColorC");
  static inline const int32_t ColorDId = Material::Id("_ColorD");
  static inline const int32_t effectElementColorId = Material::Id("_ElementColor");
  static inline const int32_t effectDistortionPowerId = Material::Id("_DistortionPower");
  static inline const int32_t effectDistortionScrollSpeed = Material::Id("_DistortionScrollSpeed");

  /// Drawn as on a stage of its own, whatever the field's light.
  static void SetPreviewShader(Material& material) { material.keywords.insert("PREVIEW_MODEL"); }
};
