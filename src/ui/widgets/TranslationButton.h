#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// Beside a text that somebody wrote: shows it in the player's language, and back.
class TranslationButton : public Component {
 public:
  enum class TranslationState : int32_t { OriginalText, Processing, Translated };
  Ref<Button> button;
  Ref<Image> buttonImage;

  /// `onTranslated` gets the text to show. A translation that is longer than `maxLength` characters is cut.
  void Init(std::string text, Function<void(const std::string&)> onTranslated, int32_t maxLength = INT32_MAX);
  TranslationState currentState() const { return state; }
  void currentState(TranslationState value);
  void OnCreated() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  void OnClick();
  Task Translate();
  void ShowTranslation();
  TranslationState state = TranslationState::OriginalText;
  std::string originalStr, translateStr;
  Function<void(const std::string&)> onTranslated;
  int32_t maxLengthTranslatedCharacters = INT32_MAX;
};
