#include "resources/DownloadResourceBundle.h"

#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "avatar/avatargen.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"
#include "field/AnimationClipManager.h"
#include "field/FieldPlayerController.h"
#include "field/SceneManager.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"

namespace {

Task LoadResident(const EffectElement* effect) {
  auto& effects = *EffectManager::instance();
  if (effects.IsCached(effect->effect_id)) {
    co_await NextFrame();
  } else {
    co_await effects.LoadEffectResource(effect, true);
  }
}

}  // namespace

void DownloadResourceBundle::OnCreated() { IsFirstLoginLoad = KeyValueStore::Local().GetInt("IsFirstLogin", 0) == 0; }

/// From 0 to 100 for the login, from there to 200 for everything.
void DownloadResourceBundle::Progress(int32_t max, int32_t num) {
  int32_t reached = max ? start + num * (end - start) / max : start;
  CurrentProgressForLogin = std::clamp(reached, 0, 100);
  CurrentProgressForAll = std::clamp(reached - 100, 0, 100);
}

void DownloadResourceBundle::Advance(int32_t next) {
  Progress(1, 1);
  start = end;
  end = next;
}

Task DownloadResourceBundle::OnStarted() {
  ResourceBundleManager::instance();
  Advance(50);
  auto* motions = AnimationClipManager::instance();
  auto failed = Bound<const std::string&>(this, [this](const std::string& error) { PathDownloadFailed = error; });
  StartTask(motions->Init(failed));
  co_await Until([motions] { return motions->readyToSysmotion(); });
  IsDoneLoadSysmotion = true;
  co_await Until([motions] { return motions->readyToMasterMove(); });
  Advance(100);
  co_await Until([] { return GameSystem::inst.alive(); });
  co_await avatargen::PrepareLODObjectTask();
  EffectManager::Progress progress = [this](int32_t max, int32_t done) { Progress(max, done); };
  auto load = IsFirstLoginLoad ? EffectManager::BackgroundLoadFirstLoadEffectStart(progress)
                               : EffectManager::BackgroundLoadSystemEffectStart(progress);
  if (std::string error = co_await load; !error.empty()) {
    PathDownloadFailed = error;
    co_return;
  }
  Advance(200);
  IsDoneForLogin = true;
  co_await Until(IsOnline);
  for (auto* effect : gr().effectData.GetNecessaryPvPEffects()) co_await LoadResident(effect);
  IsDoneForAll = true;
}

Task DownloadResourceBundle::LoadPvpRequireEffects() {
  for (auto* effect : gr().effectData.GetRequirePvPEffects()) {
    if (!IsSignedIn()) co_return;
    co_await LoadResident(effect);
  }
}
