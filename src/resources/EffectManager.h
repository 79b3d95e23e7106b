#pragma once
#include "core/SingletonBehaviour.h"

/// The visual effects.
class EffectManager : public SingletonBehaviour<EffectManager> {
 public:
  void Reset() { NotBuilt("visual effects"); }
};
