#include "ui/widgets/dialogs/HomePointReturnDialog.h"

namespace {
bool Usable(const Ref<ButtonTextPair>& button) { return button && button->object().active() && button->interactable(); }
}  // namespace

void HomePointReturnDialog::Widgets(Template& t) {
  t(titleText, "titleText", Title), t(messageText, "messageText"), t(remainTimeText, "remainTimeText");
  t(buttonsRoot, "buttonsRoot"), t(itemBuyButton, "itemBuyButton"), t(returnButton, "returnButton");
  t(autoReturnText, "autoReturnText"), t.optional(pinButton, "pinButton");
}
bool HomePointReturnDialog::OnBackKey() {
  if (returnButton && returnButton->object().active()) returnButton->button()->clicked();
  return true;
}
void HomePointReturnDialog::SelectFirstObject() {
  Usable(itemBuyButton) ? itemBuyButton->button()->Select() : SelectCancelObject();
}
void HomePointReturnDialog::SelectCancelObject() {
  if (Usable(returnButton)) returnButton->button()->Select();
}
