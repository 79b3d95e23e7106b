#pragma once
#include "hud/StatusBar.h"
#include "ui/framework/MainUIPart.h"

class PlayerStatus;

/// How the local player is.
class PlayerStatusBar : public MainUIPart {
 public:
  void SetStatus(const PlayerStatus& status, bool immediate = true);
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void OnEnabled() override { UpdateExpImmediate(); }
  void Widgets(Template& t) override;

 private:
  static constexpr float ExpAnimationSpeed = 3;
  void UpdateStatus(const PlayerStatus& status, bool isNewSet);
  void UpdateHp(int32_t current, int32_t max);
  void UpdateExpImmediate();
  void ShowLevel(int32_t level);
  void SetExpRateText(int32_t amount, int32_t frame);
  Ref<StatusBar> _bar;
  Ref<Image> _expImage;
  Ref<Label> _expRateText, _hpText;
  int32_t reserveLevel = 0, currentLevel = 0, currentHp = 0;
  float reserveExpRate = 0;
};
