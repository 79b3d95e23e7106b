#include "resources/SoundManager.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto SoundController::clipName() const -> std::string {
  NotBuilt("SoundController::clipName");
  return {};
}
auto SoundController::isLoop(bool value) -> void { NotBuilt("SoundController::isLoop"); }
auto SoundController::CallSound(std::shared_ptr<AudioClip> clip, Vector3 position, float delay, float volume,
                                float maxDistance) -> void {
  NotBuilt("SoundController::CallSound");
}
auto SoundController::CallSound2D(std::shared_ptr<AudioClip> clip, Vector3 position, float delay, float volume)
    -> void {
  NotBuilt("SoundController::CallSound2D");
}
auto SoundController::SetVolume(float volume) -> void { NotBuilt("SoundController::SetVolume"); }
auto SoundController::SetMute(bool mute) -> void { NotBuilt("SoundController::SetMute"); }
auto SoundController::OnCreated() -> void {}
auto SoundManager::PlayBgmWithAmbientSound(const SceneObject* bgmObject, const SceneObject* ambientSoundObject,
                                           bool checkSameClip) -> void {
  NotBuilt("SoundManager::PlayBgmWithAmbientSound");
}
auto SoundManager::PlayBgmWithAmbientSound(Clip clip, Clip ambientClip, bool checkSameClip) -> void {
  NotBuilt("SoundManager::PlayBgmWithAmbientSound");
}
auto SoundManager::PlayBgm(Clip clip, bool checkSameClip) -> void { NotBuilt("SoundManager::PlayBgm"); }
auto SoundManager::PlayAmbientSound(Clip clip, bool checkSameClip) -> void {
  NotBuilt("SoundManager::PlayAmbientSound");
}
auto SoundManager::AmbientSoundFadeIn(float fadeTime, Clip clip, bool checkSameClip) -> void {
  NotBuilt("SoundManager::AmbientSoundFadeIn");
}
auto SoundManager::BgmAmbientSoundFadeOut(float fadeTime) -> void { NotBuilt("SoundManager::BgmAmbientSoundFadeOut"); }
auto SoundManager::BgmCrossFade(std::string resourcePath) -> TaskHandle<void> {
  NotBuilt("SoundManager::BgmCrossFade");
  return {};
}
auto SoundManager::AmbientSoundCrossFade(std::string resourcePath) -> TaskHandle<void> {
  NotBuilt("SoundManager::AmbientSoundCrossFade");
  return {};
}
auto SoundManager::AmbientSoundCrossFade(float fadeTime, Clip clip) -> void {
  NotBuilt("SoundManager::AmbientSoundCrossFade");
}
auto SoundManager::BgmAmbientSoundCrossFade(std::string bgmPath, std::string ambientPath) -> Task {
  NotBuilt("SoundManager::BgmAmbientSoundCrossFade");
  return {};
}
auto SoundManager::SetMenuAmbientSound(UIManagerKind menuKind, std::string ambientSoundName) -> void {
  NotBuilt("SoundManager::SetMenuAmbientSound");
}
auto SoundManager::RevertMenuAmbientSound(UIManagerKind menuKind) -> void {
  NotBuilt("SoundManager::RevertMenuAmbientSound");
}
auto SoundManager::GetAudioClipWithLoad(std::string clipName) -> TaskHandle<LoadedClip> {
  NotBuilt("SoundManager::GetAudioClipWithLoad");
  return {};
}
auto SoundManager::GetAudioClip(std::string clipName) -> Clip {
  NotBuilt("SoundManager::GetAudioClip");
  return {};
}
auto SoundManager::AddSound(std::string clipName, Vector3 position, float delay, bool force) -> SoundController* {
  NotBuilt("SoundManager::AddSound");
  return {};
}
auto SoundManager::AddSound(Started dest, std::string clipName, Vector3 position, float delay, bool isLoopPlay,
                            bool force) -> void {
  NotBuilt("SoundManager::AddSound");
}
auto SoundManager::AddSound2D(std::string clipName, Vector3 position, float delay) -> SoundController* {
  NotBuilt("SoundManager::AddSound2D");
  return {};
}
auto SoundManager::AddSound2D(Started dest, std::string clipName, Vector3 position, float delay, bool applyLoopSetting,
                              bool force) -> void {
  NotBuilt("SoundManager::AddSound2D");
}
auto SoundManager::RemoveSound(SoundController* sound) -> void { NotBuilt("SoundManager::RemoveSound"); }
auto SoundManager::OnCreated() -> void { SingletonBehaviour::OnCreated(); }
auto SoundManager::OnUpdate() -> void {}
auto SoundManager::Channel::Start(Clip clip) -> void { NotBuilt("SoundManager::Channel::Start"); }
auto SoundManager::Channel::FadeIn(float seconds, Clip clip, bool checkSameClip) -> void {
  NotBuilt("SoundManager::Channel::FadeIn");
}
auto SoundManager::Channel::FadeOut(float seconds) -> void { NotBuilt("SoundManager::Channel::FadeOut"); }
auto SoundManager::Channel::CrossFade(float seconds, Clip clip) -> void {
  NotBuilt("SoundManager::Channel::CrossFade");
}
auto SoundManager::Channel::Update(float volume) -> void { NotBuilt("SoundManager::Channel::Update"); }
auto SoundManager::Channel::Apply(bool mute, float volume) -> void { NotBuilt("SoundManager::Channel::Apply"); }
auto SoundManager::CrossFadeTo(Channel* channel, std::string resourcePath) -> Task {
  NotBuilt("SoundManager::CrossFadeTo");
  return {};
}
auto SoundManager::MenuAmbientSound(UIManagerKind menuKind, std::string ambientSoundName) -> Task {
  NotBuilt("SoundManager::MenuAmbientSound");
  return {};
}
auto SoundManager::LoadAudioClip(std::string clipName) -> TaskOf<LoadedClip> {
  NotBuilt("SoundManager::LoadAudioClip");
  return {};
}
auto SoundManager::Add(Started dest, std::string clipName, Request request) -> void { NotBuilt("SoundManager::Add"); }
auto SoundManager::AddLoaded(Started dest, std::string clipName, Request request) -> Task {
  NotBuilt("SoundManager::AddLoaded");
  return {};
}
auto SoundManager::Play(const Clip& clip, const Request& request) -> SoundController* {
  NotBuilt("SoundManager::Play");
  return {};
}
auto SoundManager::OnBgmSettingChanged(bool isMute, float volume) -> void {}
auto SoundManager::OnSeSettingChanged(bool isMute, float volume) -> void {}
auto SoundManager::OnDeviceChanged() -> void {}
auto SoundSetting::Widgets(Template& t) -> void {}
auto SoundSetting::OnStarted() -> Task { return {}; }
auto SoundSetting::OnDestroyed() -> void {}
