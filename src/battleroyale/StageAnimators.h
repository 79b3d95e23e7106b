#pragma once
#include "engine/Animation.h"
#include "engine/Mesh.h"

// Decoration of a stage that follows a clock of its own.

/// Plays one motion after the other.
class SimpleAnimTimeLine : public Component {
 public:
  struct Element {
    std::string animName;
    float time = 0, fadeLength = 0;
  };
  Ref<Animation> targetAnimation;
  std::vector<Element> keyPoints;
  bool isLoop = true;
  float startTime = 0;
  int32_t currentPlayIndex = 0;  ///< -1 when all have been played
  float elapsedTime = 0;         ///< of the present one
  void OnEnabled() override { ChangeAnimation(startTime, true); }
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void ChangeAnimation(float playTime, bool isForce);
};

class AnimationCurveController : public Component {
 public:
  std::optional<Curve> FadeCurve;
  float ElapsedTime = 0;
  float Value() const { return FadeCurve ? FadeCurve->At(ElapsedTime) : 0; }
  void OnEnabled() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 protected:
  Ref<Renderer> shown;
};

/// How much of a surface one sees.
class AlphaAnimationController : public AnimationCurveController {
 public:
  void OnUpdate() override;
};

/// How far a surface has dissolved.
class DissolveAnimationController : public AnimationCurveController {
 public:
  void OnUpdate() override;
};

struct UVAnimationClip {
  Curve FadeCurve_U, FadeCurve_V;
  std::string material;  ///< whose picture moves
};

class UVAnimationController : public Component {
 public:
  std::vector<UVAnimationClip> UVAnimationClips;
  void OnEnabled() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  std::vector<std::shared_ptr<Material>> instancedMaterials;  // one for each clip, or none
  double startTime = 0;
};

/// Maps name all of these and the stage effects.
void RegisterStageAnimators();
