/*
 * Swings hanging bones like damped pendulums. In each late update SpringBones works out the wind
 * and hands it with the time step to its bones' Swing, which turns the bone towards its moving tip
 * and keeps tip and speed for the next frame.
 */
#include "engine/SpringBones.h"

#include "engine/Clock.h"
#include "engine/Mesh.h"
#include "engine/Template.h"

namespace engine {

void SpringBone::Swing(float seconds, Vector3 wind) {
  constexpr float stiffness = 140, drag = 7;
  constexpr Vector3 down{0, -1, 0};
  SceneObject& bone = object();
  Quaternion around = bone.parent()->rotation();
  Vector3 root = bone.position(), rest = root + around * down * length;
  bool isElsewhere = Distance(tip, rest) > 3 * length;  // it was carried there
  if (isElsewhere) tip = rest, speed = {};
  Vector3 before = tip, way = (around.Inverse() * (tip + speed * seconds - root)).normalized();
  way.z = std::min(way.z, inwards);
  float angle = std::min(Angle(down, way), limit);
  Quaternion turn = Quaternion::AngleAxis(angle, Cross(down, way).normalized());
  bone.localRotation(turn);
  // Back at its exact length. The speed comes from where the tip really went, so the limits also
  // brake it; this divides by `seconds`, which must be above 0.
  tip = root + around * (turn * down) * length;
  speed = (tip - before) / seconds;
  speed += ((rest - tip) * stiffness + wind - speed * drag) * seconds;
}

void SpringBone::Widgets(Template& t) {
  t.value(length, "length"), t.value(limit, "limit"), t.value(inwards, "inwards");
}

void SpringBones::OnCreated() {
  for (SpringBone* bone : object().GetAllBelow<SpringBone>(Inactive::Include)) bones.emplace_back(bone);
}

void SpringBones::OnLateUpdate() {
  constexpr float longest = 1 / 20.f;
  // A longer step would make the spring overshoot; at 0.05 its pull corrects 140 * 0.05 * 0.05 =
  // 0.35 of the distance.
  auto seconds = std::min(static_cast<float>(frameClock.gameDelta), longest);
  if (!body) {
    SceneObject* figure = object().parent() ? object().parent() : &object();
    body = figure->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
  }
  if (seconds <= 0 || (body && !body->isVisible())) return;
  auto time = static_cast<float>(frameClock.gameTime);
  Vector3 at = object().position();
  Vector3 wind{std::sin(time * 1.3f + at.x), 0, std::sin(time * 0.9f + at.z) - 0.4f};
  for (auto& bone : bones) {
    if (bone) bone->Swing(seconds, wind * 4);
  }
}

}  // namespace engine
