#include "ui/framework/AskLoss.h"
#include "ui/framework/AnswerOf.h"

void WarnOfLoss(YesNoDialog& dialog) {
  for (Button* button : dialog.object().GetAllBelow<Button>()) {
    if (button->look() == "btn-go") button->look("btn-no");
  }
}

TaskOf<bool> AskLoss(DialogOptions options) {
  co_return co_await AnswerOf<bool>([&](auto answer) {
    auto* dialog = YesNoDialog::Create(answer, std::move(options));
    WarnOfLoss(*dialog);
    return dialog;
  });
}
