#include "field/HitReaction.h"

#include "avatar/KestroShaders.h"
#include "engine/Animation.h"
#include "engine/Mesh.h"
#include "field/AnimationClipManager.h"
#include "field/FieldPlayerController.h"

namespace {

/// Lights up the edges of whoever is hit, as long as this lives. The figure itself stays to be seen.
class Glow {
 public:
  explicit Glow(SceneObject& model) {
    constexpr Color light{1.7f, 1.05f, 0.45f, 1}, brighter{1.25f, 1.15f, 1.05f, 1};
    for (auto* renderer : model.GetAllBelow<SkinnedMeshRenderer>()) {
      for (auto& material : renderer->materials()) {
        Color rim = material->GetColor(KestroShaders::rimColorId, colors::clear);
        if (rim == light) continue;  // from a blow just before, which gives it back
        lit.push_back({material, rim, material->GetColor(KestroShaders::tintColorId)});
        material->Set(KestroShaders::rimColorId, light);
        material->Set(KestroShaders::tintColorId, brighter);
      }
    }
  }
  Glow(const Glow&) = delete;
  Glow& operator=(const Glow&) = delete;
  ~Glow() {
    for (auto& [material, rim, tint] : lit) {
      material->Set(KestroShaders::rimColorId, rim);
      material->Set(KestroShaders::tintColorId, tint);
    }
  }
  static Task Flash(Ref<FieldPlayerController> character) {
    Glow glow(character->object());
    co_await Seconds(0.1);
  }

 private:
  struct Lit {
    std::shared_ptr<Material> material;
    Color rim, tint;  ///< that it had
  };
  std::vector<Lit> lit;
};

/// Who is hit sways back from the blow; only the model moves.
class Sway {
 public:
  explicit Sway(FieldPlayerController& character) : model(&character.charAnim->object()) {
    while (model && model->parent() != &character.object()) model = model->parent();
  }
  Sway(const Sway&) = delete;
  Sway& operator=(const Sway&) = delete;
  ~Sway() {
    if (model) model->localPosition({});
  }
  static Task Back(Ref<FieldPlayerController> character, Vector3 from) {
    constexpr float far = 0.35f, seconds = 0.3f;
    Vector3 here = character->object().position(), away = here - from;
    away.y = 0;
    if (!character->charAnim || away.squaredLength() == 0) co_return;
    Vector3 back = character->object().ToLocal(here + away.normalized() * far);
    Sway sway(*character);
    for (float time = 0; time < seconds && sway.model; time += frameClock.realDelta) {
      sway.model->localPosition(back * std::sin(std::sqrt(time / seconds) * std::numbers::pi_v<float>));
      co_await NextFrame();
    }
  }

 private:
  Ref<SceneObject> model;
};

/// Holds all motions of one figure, then lets them hurry until they are where they would have been.
class Pace {
 public:
  explicit Pace(FieldPlayerController& character) : motions(character.charAnim) {}
  Pace(const Pace&) = delete;
  Pace& operator=(const Pace&) = delete;
  ~Pace() {
    if (motions) motions->pace = 1;
  }
  static Task Hold(Ref<FieldPlayerController> character, double seconds) {
    constexpr float still = 0.03f, hurried = 1.5f;
    Pace pace(*character);
    double start = frameClock.realTime, end = start + seconds + seconds / (hurried - 1);
    for (; pace.motions && frameClock.realTime < end; co_await NextFrame()) {
      pace.motions->pace = frameClock.realTime < start + seconds ? still : hurried;
    }
  }

 private:
  Ref<Animation> motions;
};

Task PlayFlinch(Ref<Animation> motions, std::string name) {
  constexpr float weight = 0.75f, begin = 0.04f, end = 0.16f;
  motions->Find(name)->time = 0;
  motions->Blend(name, weight, begin);
  co_await GameSeconds(0.15f);
  if (motions) motions->Blend(name, 0, end);
}

}  // namespace

void Flinch(FieldPlayerController& hit) {
  std::string motion = hit.GetAnimationName(FieldPlayerController::ActionAnimationType::Damage);
  if (!hit.charAnim || motion.empty()) return;
  Animation& motions = *hit.charAnim;
  std::string name = "flinch " + motion;
  if (!motions.Find(name)) {
    auto* own = motions.Find(motion);
    motions.AddClip(own ? own->clip : AnimationClipManager::instance()->GetClip(motion), name);
  }
  auto* state = motions.Find(name);
  if (!state) return;
  state->layer = 1;
  hit.StartTask(PlayFlinch(&motions, name));
}

void HoldBlow(FieldPlayerController* attacker, FieldPlayerController& hit, int force) {
  double seconds = 0.05 + 0.02 * force;
  if (attacker) attacker->StartTask(Pace::Hold(attacker, seconds));
  hit.StartTask(Pace::Hold(&hit, seconds));
}

void ShowBlow(FieldPlayerController& hit, const FieldPlayerController* attacker) {
  hit.StartTask(Glow::Flash(&hit));
  if (attacker) hit.StartTask(Sway::Back(&hit, attacker->object().position()));
}
