#include "engine/Animation.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

namespace engine {
auto AnimationClip::Track::Fields(Packed& p) -> void { NotBuilt("AnimationClip::Track::Fields"); }
auto AnimationClip::Marker::Fields(Packed& p) -> void { NotBuilt("AnimationClip::Marker::Fields"); }
auto AnimationClip::Fields(Packed& p) -> void { NotBuilt("AnimationClip::Fields"); }
auto Animation::AddClip(std::shared_ptr<const AnimationClip> clip, std::string name) -> void {
  NotBuilt("Animation::AddClip");
}
auto Animation::RemoveClip(std::string_view name) -> void { NotBuilt("Animation::RemoveClip"); }
auto Animation::Find(std::string_view name) -> State* {
  NotBuilt("Animation::Find");
  return {};
}
auto Animation::Play(std::string_view name) -> bool {
  NotBuilt("Animation::Play");
  return {};
}
auto Animation::CrossFade(std::string_view name, float seconds) -> bool {
  NotBuilt("Animation::CrossFade");
  return {};
}
auto Animation::CrossFadeQueued(std::string_view name, float seconds) -> bool {
  NotBuilt("Animation::CrossFadeQueued");
  return {};
}
auto Animation::Stop() -> void { NotBuilt("Animation::Stop"); }
auto Animation::Stop(std::string_view name) -> void { NotBuilt("Animation::Stop"); }
auto Animation::isPlaying() const -> bool {
  NotBuilt("Animation::isPlaying");
  return {};
}
auto Animation::IsPlaying(std::string_view name) const -> bool {
  NotBuilt("Animation::IsPlaying");
  return {};
}
auto Animation::Sample() -> void { NotBuilt("Animation::Sample"); }
auto Animation::OnCreated() -> void {}
auto Animation::OnEnabled() -> void {}
auto Animation::OnDisabled() -> void {}
auto Animation::Widgets(Template& t) -> void {}
auto Animation::StepAll() -> void { NotBuilt("Animation::StepAll"); }
auto Animation::Step(float seconds) -> void { NotBuilt("Animation::Step"); }
auto Animation::Advance(State& state, float seconds) -> void { NotBuilt("Animation::Advance"); }
auto Animation::StartQueued() -> void { NotBuilt("Animation::StartQueued"); }
auto Animation::Blend(State& state, float weight) -> void { NotBuilt("Animation::Blend"); }
auto Animation::FindBones(State& state) -> void { NotBuilt("Animation::FindBones"); }
auto Animator::SetBool(std::string_view parameter, bool value) -> void { NotBuilt("Animator::SetBool"); }
auto Animator::GetBool(std::string_view parameter) const -> bool {
  NotBuilt("Animator::GetBool");
  return {};
}
auto Animator::SetTrigger(std::string_view parameter) -> void { NotBuilt("Animator::SetTrigger"); }
}  // namespace engine
