#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

/// Lets dots grow behind a text.
class LoadProgressText : public Component {
 public:
  Ref<Label> targetText;
  float intervalSec = 1;
  int dotCountMin = 0, dotCountMax = 4;

  void OnCreated() override { currentDotCount = dotCountMin; }
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  double progressTime = 0;
  int currentDotCount = 0;
  std::string baseText, shown;
};
