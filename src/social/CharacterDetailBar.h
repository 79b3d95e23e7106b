#pragma once
#include "ui/framework/ButtonWidgets.h"

/// A row about a player.
class CharacterDetailBarBase : public ButtonControlBase2<int32_t> {
 public:
  Ref<Image> rankIcon, leaderIcon;
  Ref<Label> nameText, rankText, loginText;
  void SetRankIcon(int32_t rank);
  void OnCreated() override;
  void Widgets(Template& t) override;
};
