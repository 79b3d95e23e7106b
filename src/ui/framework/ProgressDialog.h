#pragma once
#include "ui/framework/Dialogs.h"

/// Shows how far a long task is; its button stops the task. It closes when the task lets go of it.
class ProgressDialog {
 public:
  ProgressDialog() = default;
  ProgressDialog(const ProgressDialog&) = delete;
  ~ProgressDialog() { Close(); }

  void Open(DialogOptions options) {
    dialog = OkDialog::Create({}, std::move(options));
    open = true;
  }
  void SetMessage(const std::string& message) {
    if (dialog) dialog->SetMessage(message);
  }
  /// By the player. Never for one that isn't open.
  bool isStopped() const { return open && (!dialog || dialog->isClosing()); }
  void Close() {
    open = false;
    if (dialog) dialog->Close();
  }

 private:
  Ref<OkDialog> dialog;
  bool open = false;
};
