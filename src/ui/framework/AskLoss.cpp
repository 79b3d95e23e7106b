#include "ui/framework/AskLoss.h"

void WarnOfLoss(YesNoDialog& dialog) {
  for (Button* button : dialog.object().GetAllBelow<Button>()) {
    if (button->look() == "btn-go") button->look("btn-no");
  }
}

TaskOf<bool> AskLoss(DialogOptions options) {
  auto answer = std::make_shared<bool>(false);  // the asker may be gone before the dialog
  Ref dialog = YesNoDialog::Create([answer](bool yes) { *answer = yes; }, std::move(options));
  WarnOfLoss(*dialog);
  co_await Gone(dialog);
  co_return *answer;
}
