#pragma once
#include "ui/framework/Dialogs.h"

class CharacterDetailBarBase;

struct ApplyResponseOptions : DialogOptions {
  std::string name;
  int32_t rank = 0;  ///< in the arena, shown when there is no level
  int32_t lv = 0;
  bool negativeAction = false;  ///< yes is nothing to recommend
};

/// Another player asks for friendship, a party or a guild.
class ApplyResponseDialog : public MessageDialogBase_Rich<YesNoCancelResult> {
 public:
  using Result = YesNoCancelResult;
  /// Waits for the answer; without one it is `Cancel`.
  static TaskOf<Result> Ask(ApplyResponseOptions options);
  static ApplyResponseDialog* Create(Function<void(Result)> resultAction, ApplyResponseOptions options);
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { yes->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  Ref<CharacterDetailBarBase> characterDetailBar;
  Ref<ButtonTextPair> yes, no;
};
