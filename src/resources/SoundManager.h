#pragma once
#include "core/SingletonBehaviour.h"
#include "settings/SoundConfig.h"

/// Music, sounds of the field, and their volumes.
class SoundManager : public SingletonBehaviour<SoundManager> {
 public:
  void ResetSeCache() { NotBuilt("sounds"); }
  const std::shared_ptr<SoundConfig> soundConfig = std::make_shared<SoundConfig>();
};
