#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

/// Darkens the screen but for its middle.
class PvPvEBlindEffectPanel : public Component {
 public:
  static constexpr const char* path = "UGUI/PvPvEBattleRoyal/PvPvEBlindEffectPanel";
  /// From 0 to 1, of the strength that the panel was made with.
  void SetAlpha(float alpha01) { image->SetAlpha(maxAlpha * alpha01); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<RawImage> image;
  float currentSize = 1, maxAlpha = 1;
};
