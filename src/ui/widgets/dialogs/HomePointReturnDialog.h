#pragma once
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"

/// What the player can do after a death. The field fills it and reacts to its buttons.
class HomePointReturnDialog : public UIPanel {
 public:
  static constexpr const char* path = "UGUI/ReturnHomePointDialog/HomePointReturnDialog";
  Ref<Label> titleText, messageText, remainTimeText, autoReturnText;
  Ref<SceneObject> buttonsRoot;
  Ref<ButtonTextPair> itemBuyButton, returnButton;
  Ref<Button> pinButton;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override;
  void Widgets(Template& t) override;
};
