#pragma once
#include "ui/widgets/InformTextWindow.h"

/// Shows a wording for a moment.
template <class... Values>
void Toast(TextKey text, const Values&... values) {
  InformTextWindow::ShowText(Say(text, values...));
}
