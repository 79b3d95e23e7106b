#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// A title that the player can bear.
class AchievementCharacterTitleCellView : public Component {
 public:
  void Set(int32_t characterTitleId);
  void Widgets(Template& t) override;

 private:
  Ref<Label> _titleText;
};
