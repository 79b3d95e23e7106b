#pragma once
#include "engine/Controls.h"
#include "ui/framework/UIPanel.h"

/// Over the whole screen while the user interface is hidden; a tap or the back key brings it back.
class PauseFilter : public UIPanel {
 public:
  static PauseFilter* Create(Function<void()> onClick);
  Button* closeButton() const { return _closeButton.get(); }
  void OnCreated() override;
  bool OnBackKey() override;
  void Widgets(Template& t) override;

 private:
  Ref<Button> _closeButton;
  Ref<Label> titleLabel;
};
