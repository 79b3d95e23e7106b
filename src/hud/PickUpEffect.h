#pragma once
#include "engine/Template.h"

class MenuButton;
class UiParticles;
struct ItemElement;

/// Sparks that fly from where something was picked up to a button.
class PickUpEffect : public Component {
 public:
  /// Only the first target counts.
  void Init(MenuButton* target);
  void CreateEffect(const ItemElement& item, Vector3 position);
  void CreateKillBagEffect(Vector3 position);
  void OnLateUpdate() override;
  void Widgets(Template& t) override;

 private:
  static constexpr float timePowPower = 5;
  void CreateEffect(Vector3 start, Color color, int32_t emitCount);
  Ref<UiParticles> trajectoryParticleSystem, storageParticleSystem;
  Ref<MenuButton> targetButton;
  size_t particleCount = 0;
};
