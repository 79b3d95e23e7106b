#include "engine/Window.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIUtil.h"

namespace {

TEST(ui_pictures, Dialogs) {
  Window::Open({.offscreen = true});
  TestLoop loop;
  StringTable::languageType(LanguageType::English);
  StringTable::SystemWordingDataLoad();
  YesNoDialog::Create({}, {.title = "Leave the party?", .message = "Your party will be searched again when you come back."});
  loop.Run(1);
  Window::Read().Save("/tmp/lead/yesno.png");
}

}  // namespace
