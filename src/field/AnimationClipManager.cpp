/*
 * Loads the shared motion bundles, hands out clips and master bone data by name, and plays the
 * sounds that motion markers ask for. Init fills the bundles one after another; GetClip answers at
 * once from what is loaded, while GetClipAsync waits first. On the character's side,
 * AnimationEventHandler listens to the markers of its Animation and turns their function names
 * into calls.
 */
#include "field/AnimationClipManager.h"

#include "engine/Animation.h"
#include "engine/Names.h"
#include "field/FieldPlayerController.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "resources/UISoundManager.h"

Task AnimationClipManager::Init(Function<void(const std::string& error)> errorDest) {
  const std::pair<const char*, Bundle*> bundles[] = {{"motion/sysmotion", &sysMotionBundle},
                                                     {"motion/master", &masterBoneBundle},
                                                     {"motion/skillmotion", &skillMotionBundle},
                                                     {"motion/emotion", &emotionBundle}};
  // Each load ends before the next begins, so clips of sysMotionBundle can be used while the rest
  // still load. A failure leaves that bundle null, and the loop goes on.
  for (auto [path, bundle] : bundles) {
    *bundle = co_await ResourceBundleManager::instance()->LoadUnmanagedResourceBundleStart(path, false);
    if (!*bundle && errorDest) errorDest(fmt::format("{} can't be had", path));
  }
}

std::shared_ptr<AnimationClip> AnimationClipManager::GetClip(const std::string& name) const {
  if (!readyToSysmotion()) return nullptr;
  if (sysMotionBundle->Contains(name)) return sysMotionBundle->LoadAsset<AnimationClip>(name);
  if (emotionBundle && emotionBundle->Contains(name)) return emotionBundle->LoadAsset<AnimationClip>(name);
  return readyToSkill() ? skillMotionBundle->LoadAsset<AnimationClip>(name) : nullptr;
}

// Waits no longer than the name needs: a clip in sysMotionBundle does not wait for the others. The
// name is taken by value, as the coroutine may outlive the caller's string.
TaskOf<std::shared_ptr<AnimationClip>> AnimationClipManager::GetClipAsync(std::string name) {
  co_await Until([this] { return readyToSysmotion(); });
  if (!sysMotionBundle->Contains(name)) {
    co_await Until([this] { return readyToEmotion(); });
    if (!emotionBundle->Contains(name)) co_await Until([this] { return readyToSkill(); });
  }
  co_return GetClip(name);
}

std::shared_ptr<MasterBoneData> AnimationClipManager::GetMasterBone(const std::string& name) const {
  return masterBoneBundle ? masterBoneBundle->LoadAsset<MasterBoneData>(name) : nullptr;
}

// --- what motions call for

namespace {

constexpr int32_t firstStep = 74, firstSplash = 78;
constexpr size_t steps = 4;

}  // namespace

void AnimationEventHandler::Init(FieldPlayerController* player) {
  // The listener reads playerController when a marker fires, so a later Init need only swap the
  // player and not add the listener again.
  bool isNew = !playerController;
  playerController = player;
  footStepIndex = 0;
  auto* animation = object().Get<Animation>();
  if (!isNew || !animation) return;
  animation->marker.Add(this, [this](const std::string& function, const std::string& text) {
    if (function == "PlaySE") PlaySE(text);
    if (function == "PlayUISound") PlayUISound(text);
    if (function == "PlayFootStepSE") PlayFootStepSE();
    if (function == "ShowSwing" && playerController) playerController->WeaponTrailDispChange(true);
  });
}

void AnimationEventHandler::PlaySE(const std::string& name) {
  SoundManager::instance()->AddSound("Sound/" + name, object().position());
}

void AnimationEventHandler::PlayUISound(const std::string& name) {
  if (auto sound = ValueNamed<UISoundManager::SoundType::MAX_COUNT>(name)) UISoundManager::PlaySound(*sound);
}

void AnimationEventHandler::PlayFootStepSE() {
  if (!playerController) return;
  int32_t first = playerController->isOnWater ? firstSplash : firstStep;
  // Four sounds take turns, 074 to 077 on land and 078 to 081 on water. With footStepIndex 5 on
  // water, 5 % 4 = 1 gives "079".
  PlaySE(fmt::format("{:03}", first + static_cast<int32_t>(footStepIndex++ % steps)));
}
