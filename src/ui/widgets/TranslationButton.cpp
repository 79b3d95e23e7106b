#include "ui/widgets/TranslationButton.h"

#include "api/Friends.h"
#include "core/wordings/widgets.h"
#include "engine/Parts.h"
#include "ui/widgets/Toast.h"

using State = TranslationButton::TranslationState;

void TranslationButton::Widgets(Template& t) {
  t.optional(button, "button");
  t.optional(buttonImage, "buttonImage");
}
void TranslationButton::OnCreated() {
  if (!button) BuildParts("UGUI/Common/TranslationButton", *this);
  button->clicked.Add(this, &TranslationButton::OnClick);
}

/// What is hidden gets no answer any more.
void TranslationButton::OnDisabled() {
  if (state == State::Processing) currentState(State::OriginalText);
}

void TranslationButton::Init(std::string text, Function<void(const std::string&)> translated, int32_t maxLength) {
  originalStr = std::move(text);
  translateStr.clear();
  onTranslated = std::move(translated);
  maxLengthTranslatedCharacters = maxLength;
  currentState(State::OriginalText);
}

void TranslationButton::currentState(State value) {
  state = value;
  constexpr const char* looks[] = {"globe", "clock", "back"};
  if (buttonImage) buttonImage->look(looks[static_cast<int>(value)]);
}

void TranslationButton::OnClick() {
  if (state == State::Translated) {
    onTranslated(originalStr);
    currentState(State::OriginalText);
  } else if (state == State::OriginalText && !originalStr.empty()) {
    translateStr.empty() ? void(StartTask(Translate())) : ShowTranslation();
  }
}

Task TranslationButton::Translate() {
  currentState(State::Processing);
  auto answer = co_await CommonApi::Translation(originalStr, 10);
  if (state != State::Processing) co_return;  // it has a new text by now
  if (answer && answer->result == GAMEAPIRESULT_OK) {
    translateStr = answer->transText;
  } else if (answer) {
    Toast(Text::ChatWindowUI30);
  }
  translateStr.empty() ? currentState(State::OriginalText) : ShowTranslation();
}

void TranslationButton::ShowTranslation() {
  std::string shown = translateStr;
  size_t end = 0;
  for (int32_t i = 0; i < maxLengthTranslatedCharacters && end < shown.size(); ++i) end = NextCharacter(shown, end);
  if (end < shown.size()) shown = shown.substr(0, end) + "...";
  onTranslated(shown);
  currentState(State::Translated);
}
