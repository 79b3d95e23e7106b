#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "engine/Tween.h"

/// How somebody is: name, weapon and hit points.
class StatusBar : public Component {
 public:
  static constexpr Color hpColor100{29 / 255.f, 192 / 255.f, 102 / 255.f, 1},
      hpColor50{192 / 255.f, 192 / 255.f, 29 / 255.f, 1}, hpColor25{192 / 255.f, 29 / 255.f, 29 / 255.f, 1};
};

/// The smaller one of an arena's players. Its panel fills it.
class ArenaStatusBar : public Component {
 public:
  Ref<Image> weaponImage, hpImage;
  Ref<Label> nameText;
  Ref<Tween> warningTween;
  int32_t playerNo = 0;  ///< 0: nobody's
  bool hpWarning = false;
  void Widgets(Template& t) override;
};
