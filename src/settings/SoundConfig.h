#pragma once
#include "settings/ConfigBase.h"

/// Music and sound effects. The sound manager holds the one that is heard.
class SoundConfig : public ConfigBase {
 public:
  SoundConfig();

  // Each change is announced, also one to the same value.
  bool isMuteBgm() const { return muteBgm; }
  void isMuteBgm(bool value) { muteBgm = value, bgmDataChanged(muteBgm, bgm); }
  float bgmVolume() const { return bgm; }
  void bgmVolume(float value) { bgm = value, bgmDataChanged(muteBgm, bgm); }
  bool isMuteSe() const { return muteSe; }
  void isMuteSe(bool value) { muteSe = value, seDataChanged(muteSe, se); }
  float seVolume() const { return se; }
  void seVolume(float value) { se = value, seDataChanged(muteSe, se); }

  Event<bool, float> bgmDataChanged, seDataChanged;  ///< muted, volume

  void Load() override;
  void Default() override;
  void Replace(const ConfigBase& config) override;

 private:
  void Values(OptionStore& store) override;
  bool muteBgm = false, muteSe = false;
  float bgm = 0, se = 0;
};

class UISoundConfig : public ConfigOf<UISoundConfig> {
 public:
  UISoundConfig();
  bool isMuteUi = false;
  float uiVolume = 0;
  void Load() override;

 private:
  void Values(OptionStore& store) override;
};
