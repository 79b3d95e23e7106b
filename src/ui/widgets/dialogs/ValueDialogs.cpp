/*
 * Implements two dialogs that return a value together with a yes or no: a line of text or a count.
 * Create or Fill puts captions, limits and starting values in place, RegistEvent connects the
 * buttons, and Answer delivers the result. The No button, the background and the back key all
 * decline. The chat dialog also watches its input field, because the end of an edit can count as a
 * yes.
 */
#include "ui/widgets/dialogs/ValueDialogs.h"

#include "core/CommonUtilBase.h"
#include "core/Wordings.h"
#include "items/screens/ItemCell.h"
#include "ui/framework/UIUtil.h"

namespace {
void Caption(const Ref<ButtonTextPair>& button, const std::string& given, TextKey usual) {
  button->SetText(given.empty() ? Say(usual) : given);
}
}  // namespace

// --- ChatInputDialog

void ChatInputDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(_inputField, "_inputField");
  t(_okButton, "_okButton"), t(_cancelButton, "_cancelButton", Cancel);
}
ChatInputDialog* ChatInputDialog::Create(Function<void(Result)> resultAction, TextInputOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<ChatInputDialog>("UGUI/Dialog/ChatInputDialog", options.layer);
  dialog->resultAction = std::move(resultAction);
  if (dialog->titleText()) dialog->titleText()->text(options.title);
  dialog->_inputField->placeholder(options.placeholderText);
  dialog->_inputField->characterLimit(options.charLimit);
  dialog->_inputField->text(options.preInputText);
  Caption(dialog->_okButton, options.yesText, Text::OkUI1);
  Caption(dialog->_cancelButton, options.noText, Text::CancelUI1);
  // Without a wish from the caller the background is invisible here, whereas CountInputDialog
  // falls back to a blur.
  dialog->SetBackgroundType(options.bgType.value_or(BackgroundType::Invisible));
  return dialog;
}

void ChatInputDialog::RegistEvent() {
  Clicked(_okButton, [this] { Reply(true); });
  Clicked(_cancelButton, [this] { Reply(false); });
  Clicked(backgroundButton(), [this] { Reply(false); });
  _inputField->ended.Add(this, &ChatInputDialog::OnEndEdit);
}
void ChatInputDialog::UnregistEvent() {
  MessageDialogBase_Rich::UnregistEvent();
  // This handler was added directly to the field and not through Clicked, so it is removed by
  // hand.
  _inputField->ended.Remove(this);
}
void ChatInputDialog::OnEndEdit(const std::string& text) {
  // The cleaned text is written back to the field because Reply reads it from there.
  _inputField->text(WithoutTags(CommonUtilBase::ReplaceInvalidChars(text)));
  // An edit can also end by losing focus, so it counts as sending only while an Enter key is held,
  // and not at all on touch devices.
  bool entered = Input::Held(Key::Return) || Input::Held(Key::KeypadEnter);
  if (entered && !CommonUtilBase::IsTouchDevice()) Reply(true);
}
// The typed text goes out even when the player declines, so callers must look at the flag.
void ChatInputDialog::Reply(bool result) { Answer({_inputField->text(), result}); }
bool ChatInputDialog::OnBackKey() {
  Reply(false);
  return true;
}
void ChatInputDialog::Close() {
  // Handlers go first, so an edit that ends as the object is switched off cannot send another
  // answer. The object vanishes at once and is destroyed 0.2 seconds later.
  UnregistEvent();
  DestroyAfter(&object(), 0.2);
  object().active(false);
}
void ChatInputDialog::SelectFirstObject() {
  // On a touch device, selecting the field would bring up the on-screen keyboard, so the button is
  // selected instead.
  CommonUtilBase::IsTouchDevice() ? _okButton->button()->Select() : _inputField->Select();
}
void ChatInputDialog::SelectCancelObject() { _cancelButton->button()->Select(); }

// --- CountInputDialog

void CountInputDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(_countInput, "_countInput");
  t(_yesButton, "_yesButton"), t(_noButton, "_noButton", Cancel);
}
void CountInputDialog::Fill(Function<void(Result)> action, const CountInputOptions& options) {
  SetTitle(options.title);
  SetMessage(options.message);
  Caption(_yesButton, options.yesText, Text::EnterUI1);
  Caption(_noButton, options.noText, Text::CancelUI1);
  resultAction = std::move(action);
  // The bounds go in before the count, so the count is set with the caller's range already in
  // place.
  _countInput->minCount(options.minCount);
  _countInput->maxCount(options.maxCount);
  _countInput->nowCount(options.nowCount);
  SetBackgroundType(options.bgType.value_or(BackgroundType::Blur));
}
void CountInputDialog::RegistEvent() {
  Clicked(_yesButton, [this] { Answer({true, _countInput->nowCount()}); });
  // An empty result means false with a count of 0, whatever the input showed.
  Clicked(_noButton, [this] { Answer({}); });
  Clicked(backgroundButton(), [this] { Answer({}); });
}
bool CountInputDialog::OnBackKey() {
  Answer({});
  return true;
}
void CountInputDialog::SelectFirstObject() { _yesButton->button()->Select(); }
void CountInputDialog::SelectCancelObject() { _noButton->button()->Select(); }

void CountInputDialogWithItem::Widgets(Template& t) {
  CountInputDialog::Widgets(t);
  t(_itemCell, "itemCell");
}
CountInputDialogWithItem* CountInputDialogWithItem::Create(Function<void(Result)> resultAction,
                                                           CountInputOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<CountInputDialogWithItem>("UGUI/Dialog/CountInputDialogWithItem", options.layer);
  dialog->Fill(std::move(resultAction), options);
  return dialog;
}
ItemCell* CountInputDialogWithItem::itemCell() const { return _itemCell.get(); }
