#pragma once
#include "ui/framework/InputDialogs.h"
#include "ui/widgets/CountInput.h"

class ItemCell;

/// Asks for a line of chat. It is there and gone at once. Nothing uses it yet.
class ChatInputDialog : public MessageDialogBase_Rich<TextInputResult> {
 public:
  using Result = TextInputResult;
  static ChatInputDialog* Create(Function<void(Result)> resultAction, TextInputOptions options);
  InputField* inputField() const { return _inputField.get(); }

  void Open() override {}
  void Close() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override;
  void Widgets(Template& t) override;

 private:
  void OnEndEdit(const std::string& text);
  void Reply(bool result);
  Ref<InputField> _inputField;
  Ref<ButtonTextPair> _okButton, _cancelButton;
};

struct CountInputResult {
  bool result = false;
  int32_t inputCount = 0;  ///< 0 when the player declined
};

struct CountInputOptions : DialogOptions {
  int32_t maxCount = 99999, minCount = 0, nowCount = 0;
};

/// Asks how many.
class CountInputDialog : public MessageDialogBase_Rich<CountInputResult> {
 public:
  using Result = CountInputResult;
  CountInput* countInput() const { return _countInput.get(); }
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override;
  void Widgets(Template& t) override;

 protected:
  void Fill(Function<void(Result)> resultAction, const CountInputOptions& options);
  Ref<ButtonTextPair> _yesButton, _noButton;
  Ref<CountInput> _countInput;
};

/// How many of an item, which the caller puts into the cell.
class CountInputDialogWithItem : public CountInputDialog {
 public:
  static CountInputDialogWithItem* Create(Function<void(Result)> resultAction, CountInputOptions options);
  ItemCell* itemCell() const;
  void Widgets(Template& t) override;

 private:
  Ref<ItemCell> _itemCell;
};
