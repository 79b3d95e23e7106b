#pragma once
#include "hud/PinManager.h"

/// The pins as they stand on the ground.
class GroundPinManager {
 public:
  void OnAdd(const PinManager::PinInfo& info);
  void Reset();

 private:
  std::map<int32_t, Ref<SceneObject>> pinInsts;  // by character
};
