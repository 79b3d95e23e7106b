#pragma once
#include "settings/UIConfig.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowSingleView.h"

class ControlPad;

class PadConfigWindowContentView : public FrameContentViewAbstract {
 public:
  Ref<Label> _messageText;
  Ref<ButtonTextPair> _defaultButton;
  Ref<RectTransform> _controlPadRoot;
  void Widgets(Template& t) override;
};

/// Lets the player move and scale the controls on the screen.
class PadConfigWindowContoller : public FrameContentViewControllerAbstract<PadConfigWindowContentView> {
 public:
  /// Changes these options, which must outlive the window.
  static FrameWindowSingleView* Create(MainUIConfig& config);

 private:
  void StartContent(MainUIConfig& config);
  Ref<ControlPad> controlPad;
};
