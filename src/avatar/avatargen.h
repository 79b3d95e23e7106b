#pragma once
#include "avatar/AvatarObjectInfo.h"
#include "engine/Bundle.h"

struct AvatarsElement;
struct ItemElement;

/// Builds the models of characters: loads the parts that a look shows, and merges them onto one skeleton.
class avatargen {
 public:
  using Info = std::shared_ptr<AvatarObjectInfo>;
  static constexpr const char* m_effectBaseObjectName = "efc";
  static constexpr const char* boneName_Hips = "Hips";
  static constexpr const char* boneName_Head = "Head";
  static constexpr const char* boneName_RightWeapon = "RightWeapon";
  static constexpr const char* boneName_LeftWeapon = "LeftWeapon";
  static constexpr const char* boneName_LeftForeArm = "LeftForeArm";
  static constexpr int32_t EmptyAvatarSexNo = -1;

  /// Loads the skeleton of all characters.
  static void Init();
  /// A skeleton without any part.
  static SceneObject* GetNullAvatarModel();
  /// Loads the models that stand for characters until theirs are built.
  static Task PrepareLODObjectTask();
  static SceneObject* GetTempAvatarModel(int32_t sexNo);
  static Info GetTempAvatarObjectInfo(int32_t sexNo);
  static Info GetTempAvatarObjectInfo(std::shared_ptr<AvatarDisplay> look);

  /// Null when a part can't be had, or when `ownerPlayer` is gone before the end.
  static TaskHandle<Info> AvatarGenerateStart(const AvatarDisplay& look, SceneObject* ownerPlayer, bool useLowQuality,
                                              bool isForceLoad, bool isLevelMaxBonus);
  static TaskOf<Info> AvatarGenerateTask(AvatarDisplay look, Ref<SceneObject> ownerPlayer, bool useLowQuality,
                                         bool isForceLoad, bool isLevelMaxBonus);
  /// The loaded parts, in their order.
  using Parts = std::vector<AvatarObjectInfo::OfPart<Asset>>;
  static TaskOf<Info> AvatarMerge(std::shared_ptr<AvatarDisplay> look, Parts parts,
                                  std::vector<AvatarObjectColorInfo> colors, bool isHairWigDisp);
  static void ApplyCharacterColor(const AvatarDisplay& look, AvatarObjectInfo& info, AvatarObjectParts part,
                                  const AvatarColors& colors);

  /// Hidden: what is put together below it isn't seen before somebody wears it.
  static SceneObject& workingSpace();
  static SceneObject* InstantiateInWorkspace(const Asset& part);

 private:
  /// What stays loaded for the whole run.
  struct Templates;
  static Templates& templates();
  static const Asset& baseTemplate();
};
