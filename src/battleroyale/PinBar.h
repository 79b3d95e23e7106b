#pragma once
#include "hud/PinManager.h"
#include "ui/framework/ButtonWidgets.h"

/// A pin of the team, with what is left of its time. A click sets the player's own once more.
class PinBar : public ButtonControlBase<PinBar> {
 public:
  static constexpr const char* path = "UGUI/DungeonController/PinBar";
  Ref<Label> nameText;
  Ref<Image> playerIcon, objectIcon, progressBar;
  Ref<Button> cancelButton;
  Event<PinBar*> onCancelClick;
  PinManager::PinInfo info;

  void OnCreated() override {
    ButtonControlBase::OnCreated();
    cancelButton->clicked.Add(this, [this] { onCancelClick(this); });
  }
  void Widgets(Template& t) override {
    t(nameText, "nameText"), t(playerIcon, "playerIcon"), t(objectIcon, "objectIcon");
    t(progressBar, "progressBar"), t(cancelButton, "cancelButton");
  }
};
