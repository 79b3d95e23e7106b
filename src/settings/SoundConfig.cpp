#include "settings/SoundConfig.h"

#include "engine/KeyValueStore.h"

SoundConfig::SoundConfig() { Default(), Load(); }

void SoundConfig::Values(OptionStore& store) {
  store.flag(muteBgm, "OptionSoundIsMuteBGM", false);
  store.flag(muteSe, "OptionSoundIsMuteSE", false);
  store.percent(bgm, "OptionSoundBGMVol", 0.5f);
  store.percent(se, "OptionSoundSEVol", 0.5f);
}

void SoundConfig::Load() {
  if (!KeyValueStore::Local().Has("OptionSoundIsMuteBGM")) return Default(), Save();
  SoundConfig stored(*this);
  stored.ConfigBase::Load();
  Replace(stored);
}

void SoundConfig::Default() {
  SoundConfig initial(*this);
  initial.ConfigBase::Default();
  Replace(initial);
}

void SoundConfig::Replace(const ConfigBase& config) {
  auto& other = dynamic_cast<const SoundConfig&>(config);
  isMuteBgm(other.muteBgm);
  isMuteSe(other.muteSe);
  bgmVolume(other.bgm);
  seVolume(other.se);
}

UISoundConfig::UISoundConfig() { Default(), Load(); }

void UISoundConfig::Values(OptionStore& store) {
  store.flag(isMuteUi, "OptionSoundIsMuteUI", false);
  store.percent(uiVolume, "OptionSoundUIVol", 0.5f);
}

void UISoundConfig::Load() {
  if (!KeyValueStore::Local().Has("OptionSoundIsMuteUI")) return Default(), Save();
  ConfigBase::Load();
}
