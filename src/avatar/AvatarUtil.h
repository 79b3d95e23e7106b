#pragma once
#include "avatar/avatargen.h"
#include "field/FieldPlayerController.h"
#include "net/messages/Avatar.h"
#include "types/EquipParts.h"

struct PvPvEBattleRoyalArcanaEffectElement;
struct AvatarsElement;
struct EquipListResponsePacket;
struct MonsterElement;

/// The two looks that stand in for what another can't show.
class AvatarUtilBase {
 public:
  static const AvatarsElement* maleDefaultAvatar();
  static const AvatarsElement* femaleDefaultAvatar();
  static uint8_t defaultWeaponCategory();
  /// Null when the table has none.
  static const AvatarDisplay* GetDefaultAvatar(int32_t sex);
};

/// Puts models on characters, and colours them.
class AvatarUtil : public AvatarUtilBase {
 public:
  using Bags = std::vector<InventoryListResponsePacket::Bag>;
  using ColorData = std::array<InventoryListResponsePacket::AvatarColorData, 4>;
  using Quality = GraphicConfig::QualityType;
  using FixedAvatarType = FieldPlayerController::FixedAvatarType;
  using Look = std::shared_ptr<AvatarDisplay>;

  // --- looks
  /// The look that a message describes, as far as its items can be shown.
  static AvatarDisplay DisplayOf(const IAvatarPacket& packet);
  static bool IsAvailableAvatar(const ItemElement* item, int32_t sexNo);
  static bool IsAvailableAvatar(int32_t itemNo, int32_t sexNo);
  /// The avatar item if it can be shown, else the piece of equipment.
  static int32_t GetEquipId(int32_t avatarId, int32_t equipId, int32_t sexNo);
  /// The bundles that a look needs.
  static std::vector<std::string> GetResourceList(const AvatarDisplay& look, bool useLowQuality);

  // --- building a model and putting it on a character; each ends when that is done
  static Task SetAvatarTask(Ref<FieldPlayerController> target, EquipListResponsePacket equipment, Bags bag);
  static Task SetAvatarTask(Ref<FieldPlayerController> target, Look look, EquipListResponsePacket equipment, Bags bag,
                            Quality quality);
  static Task SetAvatarTask(Ref<FieldPlayerController> target, Look look, int32_t equipWeaponItemNo,
                            ItemAttributeData attributes, Quality quality, FixedAvatarType fixedType);
  static Task SetAvatarTask(Ref<FieldPlayerController> target, Look look, Quality quality, FixedAvatarType fixedType);
  static Task SetFixedPvpAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element);
  static Task SetFixedTransformAvatarTask(Ref<FieldPlayerController> target, const AvatarsElement* element);
  static Task SetFixedPvpMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster);
  static Task SetFixedTransformMonsterTask(Ref<FieldPlayerController> target, const MonsterElement* monster);
  /// For the preview, whatever the options say.
  static Task SetPreviewAvatarTask(Ref<FieldPlayerController> target, Look look);
  /// Frees the meshes and materials that were made for a model.
  static void UnloadAvatar(SceneObject* target);
  static void DestroyInstancedMaterials(Renderer* render);
  /// The glow of a weapon's arcana.
  static void UpdateAttributeEffect(const avatargen::Info& info,
                                    const std::vector<const PvPvEBattleRoyalArcanaEffectElement*>& elementAttributes);

  // --- putting a model together
  static void SetWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view parentBoneName, bool isReversal);
  static void SetLeftWeapon(AvatarObjectInfo& info, SceneObject* weapon, std::string_view weaponBoneName,
                            std::string_view shieldBoneName, int32_t leftWeaponNo);
  static void SetAcce(AvatarObjectInfo& info, SceneObject* accessory, std::string_view defaultBoneName);
  /// Lets the particles of an accessory start on this body.
  static void SetShape(SceneObject* accessory, Renderer* body);
  static void SetShape(SceneObject* accessory, SceneObject* body);
  static void SetAcceEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject);
  static void SetModelEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* partsObject);
  static void FindMaterials(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* object);

  // --- colours
  static void GetDefaultModelColor(AvatarObjectInfo& info);
  static void SetAvatarColor(AvatarObjectInfo* info, AvatarObjectParts part, size_t siteIndex, Color color);
  static void SetAvatarColor(AvatarObjectInfo* info, EquipSite site, size_t siteIndex, Color color);
  static void SetAvatarColors(AvatarObjectInfo* info, EquipSite site, const std::vector<Color32>& colors);
  static Color ToColor(Color32 color) { return {color.r / 255.f, color.g / 255.f, color.b / 255.f, color.a / 255.f}; }
  /// The colours of an item: the player's own where they may be changed.
  static std::optional<AvatarColors> GetAvatarColors(const ItemElement* element,
                                                     const std::optional<AvatarColors>& userColors);
  /// Makes the colours chosen for a part fit what was loaded for it.
  static void AvatarColorCheck(std::vector<AvatarObjectColorInfo>& colors, AvatarObjectParts part, bool isLoaded,
                               const ItemElement* element);
  /// Nothing when none is set.
  static std::optional<AvatarColors> AvatarColorDataToColor32s(const ColorData& data);
  static ColorData Color32sToAvatarColorData(const AvatarColors& colors);
  static int32_t GetAvatarColorPropertyID(size_t siteIndex);

  static void SetPreviewShader(SceneObject* object);
  static void SetBillBoardCamera(Camera* previewCamera, SceneObject* target);
  static std::string NameOfPart(AvatarParts part);
  static std::string NameOfPart(OtherParts part);

 private:
  static Task SetMonsterAvatarTask(Ref<FieldPlayerController> target, const MonsterElement* monster,
                                   FixedAvatarType fixedType);
  static Task AddArcanaEffect(avatargen::Info info, const PvPvEBattleRoyalArcanaEffectElement* element);
  static void SetArcanaEffectFade(AvatarObjectInfo& info);
  static void SetEffectToBone(AvatarObjectInfo& info, AvatarObjectParts part, SceneObject* effect);
};
