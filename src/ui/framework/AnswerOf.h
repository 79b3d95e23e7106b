#pragma once

/// Opens a dialog, and gives what the player answered once it has gone. `open` hands over what the dialog answers to:
///     auto typed = co_await AnswerOf<TextInputResult>([&](auto answer) { return TextInputDialog::Create(answer,
///     options); });
/// It closes when the asker goes, since nobody would hear the answer.
template <class Answer, class Open>
TaskOf<Answer> AnswerOf(Open open, Answer unanswered = {}) {
  auto given = std::make_shared<Answer>(std::move(unanswered));  // the dialog fades out after the asker
  Ref dialog = open([given](Answer answer) { *given = std::move(answer); });
  struct Closing {
    decltype(dialog)& dialog;
    ~Closing() {
      if (dialog) dialog->Close();
    }
  } closing{dialog};
  co_await Gone(dialog);
  co_return *given;
}
