#pragma once

/// Opens a dialog, and gives what the player answered once it has gone. `open` hands over what the dialog answers to:
///     auto typed = co_await AnswerOf<TextInputResult>([&](auto answer) { return TextInputDialog::Create(answer,
///     options); });
template <class Answer, class Open>
TaskOf<Answer> AnswerOf(Open open, Answer unanswered = {}) {
  auto given = std::make_shared<Answer>(std::move(unanswered));  // the asker may be gone before the dialog
  co_await Gone(Ref(open([given](Answer answer) { *given = std::move(answer); })));
  co_return *given;
}
