#pragma once
#include "core/SingletonBehaviour.h"
#include "engine/Packed.h"

namespace engine {
class AnimationClip;
}
class FieldPlayerController;
class ResourceBundleHandler;

/// Where a motion leads the character, over its time.
struct MasterBoneData {
  Curve x, y, z;
  static constexpr std::string_view assetExtension = ".path";
  void Fields(Packed& p) { p(x.keys), p(y.keys), p(z.keys); }
};

/// The motions of all characters, which stay loaded.
class AnimationClipManager : public SingletonBehaviour<AnimationClipManager> {
 public:
  /// Loads them; tells of each that fails.
  Task Init(Function<void(const std::string& error)> errorDest);
  bool readyToSysmotion() const { return sysMotionBundle != nullptr; }
  bool readyToMasterMove() const { return masterBoneBundle != nullptr; }
  bool readyToEmotion() const { return sysMotionBundle && emotionBundle; }
  bool readyToSkill() const { return sysMotionBundle && skillMotionBundle && masterBoneBundle; }

  /// Null without one of that name.
  std::shared_ptr<AnimationClip> GetClip(const std::string& name) const;
  /// Waits for what is still being loaded.
  TaskOf<std::shared_ptr<AnimationClip>> GetClipAsync(std::string name);
  std::shared_ptr<MasterBoneData> GetMasterBone(const std::string& name) const;

 private:
  using Bundle = std::shared_ptr<ResourceBundleHandler>;
  Bundle sysMotionBundle, masterBoneBundle, skillMotionBundle, emotionBundle;
};

/// Plays the sounds that motions call for, and shows the way of weapons.
class AnimationEventHandler : public Component {
 public:
  void Init(FieldPlayerController* player);
  void PlaySE(const std::string& name);
  void PlayUISound(const std::string& name);
  void PlayFootStepSE();

 private:
  Ref<FieldPlayerController> playerController;
  size_t footStepIndex = 0;
};
