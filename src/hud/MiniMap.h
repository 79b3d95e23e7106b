#pragma once
#include "hud/MapBase.h"
#include "settings/UIConfig.h"
#include "skills/ControlPadIcon.h"
#include "ui/framework/MainUIPart.h"

/// The map of what lies around the player. It zooms out for a moment when something happens further away.
class MiniMap : public MainUIPart {
 public:
  void CalcSafeCircleScale(Vector3 toPos, int32_t toRadius);
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void UpdateSetting(const MainUIConfig& setting) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void OnMapFill(const std::vector<MinimapFillManager::Cell>& cells);
  Ref<MapBase> _mapBehaviour;
  Ref<Button> _button;
  Ref<ControlPadIcon> padIcon;
  float currentScale = 3.5f, currentTempScale = 3.5f, targetTempScale = 0, scaleTime = 0;
};
