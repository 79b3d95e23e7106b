#pragma once
#include "engine/Tween.h"
#include "ui/framework/MainUIPart.h"
#include "ui/framework/TouchWidgets.h"

class PlayerStatus;
class RankInfo;

/// Who the player is: name, level, power and rank.
class HomeStatusBar : public MainUIPart {
 public:
  void SetStatus(const PlayerStatus& status, bool immediate = true);
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void Widgets(Template& t) override;

 private:
  void InitExpButton(const PlayerStatus& status);
  void ShowLevel();
  TweenRectTransformAnchors& FillExp(float from, float to);
  Ref<Button> _iconButton;
  Ref<DetailTextButton> _expButton;
  Ref<Image> _expImage;
  Ref<RankInfo> _rankInfo;
  Ref<Label> _lvTitleText, _lvValueText, _nameText, _inspectionTitleText, _inspectionValueText;
  int32_t reserveLevel = 0, currentLevel = 0;
  float reserveExpRate = 0;
};
