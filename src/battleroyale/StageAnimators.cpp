#include "battleroyale/StageAnimators.h"

#include "battleroyale/PvpStageEffect.h"
#include "engine/Bundle.h"
#include "engine/BundleTypes.h"
#include "resources/TemplateEntries.h"

void SimpleAnimTimeLine::OnUpdate() {
  if (currentPlayIndex < 0) return;
  elapsedTime += frameClock.realDelta;
  auto index = static_cast<size_t>(currentPlayIndex);
  if (index < keyPoints.size() && elapsedTime >= keyPoints[index].time) ChangeAnimation(elapsedTime, false);
}

void SimpleAnimTimeLine::ChangeAnimation(float playTime, bool isForce) {
  auto count = static_cast<int32_t>(keyPoints.size());
  int32_t next = currentPlayIndex;
  float whole = 0;
  for (auto& key : keyPoints) whole += key.time;
  bool repeats = isLoop && whole > 0;
  if (repeats) playTime = std::fmod(playTime, whole);
  while (next >= 0 && next < count && playTime >= keyPoints[static_cast<size_t>(next)].time) {
    playTime -= keyPoints[static_cast<size_t>(next)].time;
    if (++next == count && repeats) next = 0;
  }
  if (next == currentPlayIndex && !isForce) return;
  if (next < 0 || next >= count) {
    currentPlayIndex = -1, elapsedTime = 0;
    return;
  }
  auto& key = keyPoints[static_cast<size_t>(next)];
  if (targetAnimation && key.fadeLength > 0 && targetAnimation->isPlaying()) {
    targetAnimation->CrossFade(key.animName, key.fadeLength);
  } else if (targetAnimation) {
    targetAnimation->Stop();
    targetAnimation->Play(key.animName);
  }
  currentPlayIndex = next, elapsedTime = playTime;
}

void SimpleAnimTimeLine::Widgets(Template& t) {
  t.optional(targetAnimation, "targetAnimation");
  t.value(keyPoints, "keyPoints"), t.value(isLoop, "isLoop"), t.value(startTime, "startTime");
}

// --- surfaces

void AnimationCurveController::OnEnabled() {
  ElapsedTime = 0;
  shown = object().GetBelow<Renderer>();
}
void AnimationCurveController::OnUpdate() {
  if (FadeCurve) ElapsedTime += frameClock.gameDelta;
}
void AnimationCurveController::Widgets(Template& t) { t.value(FadeCurve, "FadeCurve"); }

void AlphaAnimationController::OnUpdate() {
  AnimationCurveController::OnUpdate();
  static const int32_t tint = Material::Id("_TintColor");
  if (shown) shown->material().Set(tint, shown->material().GetColor(tint).WithAlpha(Clamp01(Value())));
}

void DissolveAnimationController::OnUpdate() {
  AnimationCurveController::OnUpdate();
  static const int32_t cutOff = Material::Id("_CutOff");
  if (shown) shown->material().Set(cutOff, Clamp01(Value()));
}

void UVAnimationController::OnEnabled() {
  startTime = frameClock.gameTime;
  instancedMaterials.clear();
  for (auto& clip : UVAnimationClips) instancedMaterials.push_back(OwnMaterial(object(), clip.material));
}
void UVAnimationController::OnUpdate() {
  auto elapsed = static_cast<float>(frameClock.gameTime - startTime);
  for (size_t i = 0; i < instancedMaterials.size(); ++i) {
    auto& clip = UVAnimationClips[i];
    if (instancedMaterials[i]) {
      instancedMaterials[i]->textureOffset({clip.FadeCurve_U.At(elapsed), clip.FadeCurve_V.At(elapsed)});
    }
  }
}
void UVAnimationController::Widgets(Template& t) { t.value(UVAnimationClips, "UVAnimationClips"); }

// --- how maps write them

static void Read(PvpAnimationEntry& entry, EntryWords& words) {
  words(entry.startTimeSeconds)(entry.animationClipName)(entry.fadeLengthSeconds)(entry.syncStartTime);
  if (entry.animationClipName == "-") entry.animationClipName.clear();
}
static void Read(PvpParticleEntry& entry, EntryWords& words) { words(entry.startTimeSeconds)(entry.action); }
static void Read(SimpleAnimTimeLine::Element& entry, EntryWords& words) {
  words(entry.animName)(entry.time)(entry.fadeLength);
}
static void Read(Curve::Key& key, EntryWords& words) { words(key.time)(key.value)(key.inTangent)(key.outTangent); }

namespace {

/// "flow | 0 0 0 0.1 ; 10 1 0.1 0 | 0 0 0 0": the material, then both curves
bool ReadClips(std::vector<UVAnimationClip>& clips, std::string_view text) {
  std::istringstream all{std::string(text)};
  auto& clip = clips.emplace_back();
  std::string u, v;
  all >> clip.material;
  std::getline(all, u, '|');
  return std::getline(all, u, '|') && std::getline(all, v, '|') && ReadEntries(clip.FadeCurve_U.keys, u) &&
         ReadEntries(clip.FadeCurve_V.keys, v);
}

}  // namespace

void RegisterStageAnimators() {
  RegisterInBundles<PvpAnimationController, PvpParticleController, PvpAnimationControllerDebugDriver,
                    SimpleAnimTimeLine, AlphaAnimationController, DissolveAnimationController, UVAnimationController>();
  Bundle::RegisterValue<std::vector<PvpAnimationEntry>>(&ReadEntries<PvpAnimationEntry>);
  Bundle::RegisterValue<std::vector<PvpParticleEntry>>(&ReadEntries<PvpParticleEntry>);
  Bundle::RegisterValue<std::vector<SimpleAnimTimeLine::Element>>(&ReadEntries<SimpleAnimTimeLine::Element>);
  Bundle::RegisterValue<std::vector<UVAnimationClip>>(&ReadClips);
  Bundle::RegisterValue<std::optional<Curve>>(
      [](std::optional<Curve>& curve, std::string_view text) { return ReadEntries(curve.emplace().keys, text); });
}
