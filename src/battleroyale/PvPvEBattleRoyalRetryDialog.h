#pragma once
#include "core/TaskBlockGroup.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"

struct PvPvEBattleRoyalElement;

/// Offers another try after a defeat.
class PvPvEBattleRoyalRetryDialog : public UIPanel {
 public:
  static PvPvEBattleRoyalRetryDialog* Create();
  Ref<Label> titleText, messageText, cautionText;
  Ref<ButtonTextPair> okButton, cancelButton;
  void SelectFirstObject() override { cancelButton->button()->Select(); }
  void Widgets(Template& t) override;
};

/// Looks for a new room when the player wants it. It exists until the dialog is closed.
class PvPvEBattleRoyalRetryDialogController : public Component {
 public:
  static PvPvEBattleRoyalRetryDialogController* Create(PvPvEBattleRoyalRetryDialog* dialog,
                                                       const PvPvEBattleRoyalElement& element);
  void OnClickYes();
  void OnClickNo();

 private:
  Task RetryTask();
  Task CloseTask();
  Ref<PvPvEBattleRoyalRetryDialog> dialog;
  const PvPvEBattleRoyalElement* element = nullptr;
  TaskBlockGroup taskBlockGroup;
};
