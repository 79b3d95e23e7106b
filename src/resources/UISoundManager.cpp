#include "resources/UISoundManager.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto UISoundManager::PlaySound(SoundType type, float seekTime) -> void { NotBuilt("UISoundManager::PlaySound"); }
auto UISoundManager::Stop() -> void { NotBuilt("UISoundManager::Stop"); }
auto UISoundManager::LoadSystem2DSound() -> Task {
  NotBuilt("UISoundManager::LoadSystem2DSound");
  return {};
}
auto UISoundManager::OnCreated() -> void {}
auto UISoundManager::OnUpdate() -> void {}
auto UISoundManager::Play(SoundType type, float seekTime) -> void { NotBuilt("UISoundManager::Play"); }
auto UISoundManager::PlayClip(const LoadedSound& sound, float seekTime) -> bool {
  NotBuilt("UISoundManager::PlayClip");
  return {};
}
auto UISoundManager::Load(SoundType type, std::string path) -> Task {
  NotBuilt("UISoundManager::Load");
  return {};
}
auto UISoundManager::LoadAndPlay(SoundType type, std::string path, float seekTime) -> Task {
  NotBuilt("UISoundManager::LoadAndPlay");
  return {};
}
auto UISoundManager::Find(SoundType type) -> LoadedSound* {
  NotBuilt("UISoundManager::Find");
  return {};
}
auto UISoundButton::SetSound(Selectable* button, std::optional<SoundType> soundType) -> void {
  NotBuilt("UISoundButton::SetSound");
}
auto UISoundButton::OnPointerDown(PointerEvent& event) -> void {}
auto UISoundButton::OnPointerClick(PointerEvent& event) -> void {}
auto UISoundButton::Widgets(Template& t) -> void {}
auto UISoundButton::interactable() const -> bool {
  NotBuilt("UISoundButton::interactable");
  return {};
}
