#include "field/HitReaction.h"

#include "avatar/KestroShaders.h"
#include "engine/Animation.h"
#include "engine/Mesh.h"
#include "field/FieldPlayerController.h"

namespace {

/// Lights up whoever is hit, as long as this lives.
class Glow {
 public:
  explicit Glow(SceneObject& model) {
    constexpr Color light{2, 1.9f, 1.8f, 1};
    for (auto* renderer : model.GetAllBelow<SkinnedMeshRenderer>()) {
      for (auto& material : renderer->materials()) {
        Color tint = material->GetColor(KestroShaders::tintColorId);
        if (tint == light) continue;  // from a blow just before, which gives the tint back
        lit.emplace_back(material, tint);
        material->Set(KestroShaders::tintColorId, light);
      }
    }
  }
  Glow(const Glow&) = delete;
  Glow& operator=(const Glow&) = delete;
  ~Glow() {
    for (auto& [material, tint] : lit) material->Set(KestroShaders::tintColorId, tint);
  }
  static Task Flash(Ref<FieldPlayerController> character) {
    Glow glow(character->object());
    co_await Seconds(0.07);
  }

 private:
  std::vector<std::pair<std::shared_ptr<Material>, Color>> lit;  ///< with the tints they had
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

}  // namespace

void ShowBlow(FieldPlayerController& hit, const FieldPlayerController* attacker) {
  hit.StartTask(Glow::Flash(&hit));
  if (attacker) hit.StartTask(Sway::Back(&hit, attacker->object().position()));
}
