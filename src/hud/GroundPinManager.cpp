#include "hud/GroundPinManager.h"

#include "resources/EffectManager.h"

void GroundPinManager::OnAdd(const PinManager::PinInfo& info) {
  if (info.type == PinType::Cancel) {
    if (auto pin = pinInsts.extract(info.charaNo); pin && pin.mapped()) Destroy(pin.mapped().get());
    return;
  }
  auto [pin, isNew] = pinInsts.try_emplace(info.charaNo);
  if (isNew) pin->second = EffectManager::GetSystemEffectObjectByID("MARKER_W");
  if (pin->second) pin->second->position(info.position);
}

void GroundPinManager::Reset() {
  for (auto& [character, marker] : std::exchange(pinInsts, {})) {
    if (marker) Destroy(marker.get());
  }
}
