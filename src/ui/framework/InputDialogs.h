#pragma once
#include "ui/framework/Dialogs.h"

/// What was typed, and whether it was confirmed.
struct TextInputResult {
  std::string input;
  bool result = false;
};

struct TextInputOptions : DialogOptions {
  std::string placeholderText, preInputText;
  int charLimit = 0;  ///< 0: none
  InputField::Content contentType = InputField::Content::Standard;
  bool passwordMode = false;
};

/// Asks for a line of text.
class TextInputDialog : public MessageDialogBase_Rich<TextInputResult> {
 public:
  using Result = TextInputResult;
  static TextInputDialog* Create(Function<void(Result)> resultAction, TextInputOptions options);

  InputField* inputField() const { return _inputField.get(); }
  /// Offers to hide the text, and hides it at first.
  void SetHideButton(bool enable);
  void OnHideInput(bool enable);
  Task OnStarted() override;
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override { _cancelButton->button()->Select(); }
  void Widgets(Template& t) override;

 protected:
  void Fill(Function<void(Result)> resultAction, const TextInputOptions& options);
  Ref<InputField> _inputField;
  Ref<ButtonTextPair> _okButton, _cancelButton;
  Ref<Toggle> _hideInputButton;
  InputField::Content defaultContentType = InputField::Content::Standard;
};

/// Nothing when the player cancels.
TaskOf<std::optional<std::string>> AskText(TextInputOptions options);

/// Asks for a character's name, which is cleaned and cut when the typing ends.
class PlayerNameInputDialog : public TextInputDialog {
 public:
  static PlayerNameInputDialog* Create(Function<void(Result)> resultAction, TextInputOptions options);
  /// Without what no name may hold, and no wider than the limit.
  std::string CheckName(const std::string& inName) const;
  void OnCreated() override;
  void RegistEvent() override;
  void UnregistEvent() override;

 private:
  int32_t characterLimit = 0;
};

/// Asks for one of several texts. Reports its index, or -1 and false.
class SelectValueDialog : public MessageDialogBase_Rich<int32_t, bool> {
 public:
  static SelectValueDialog* Create(Function<void(int32_t, bool)> resultAction, DialogOptions options,
                                   const std::vector<std::string>& values, int32_t selectIndex = 0);
  /// The number of choices when none is on.
  int32_t GetSelectIndex() const;
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _yesButton->button()->Select(); }
  void SelectCancelObject() override { _noButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  void CreateChoices(const std::vector<std::string>& values, int32_t firstSelect);
  Ref<ButtonTextPair> _yesButton, _noButton;
  Ref<ToggleGroup> _toggleGroup;
  Ref<Toggle> _cellTemplate;
  std::vector<Ref<Toggle>> _choiceToggles;
};
