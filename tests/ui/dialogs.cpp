#include "ui/framework/Dialogs.h"
#include "core/CommonUtilBase.h"
#include "core/Wordings.h"
#include "tests/Screens.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/UIUtil.h"

TEST(ui_pictures, Dialogs) {
  struct Screen {
    const char* name;
    LanguageType language;
    int width, height, notch;
  };
  for (auto& [name, language, width, height, notch] :
       {Screen{"en", LanguageType::English, 1280, 720, 0}, Screen{"de", LanguageType::German, 1280, 720, 0},
        Screen{"th", LanguageType::Thai, 1280, 720, 0}, Screen{"ja", LanguageType::Japanese, 2400, 1080, 100}}) {
    Screens screens(width, height, notch, language);
    auto show = [&](const char* dialog, const Function<void()>& open) {
      TestLoop loop;
      screens.Ground();
      loop.Frame();
      open();
      for (int i = 0; i < 3; ++i) loop.Frame(0.3);
      screens.Picture(fmt::format("{}-{}", dialog, name), 0);
    };
    std::string question = Say(Text::AuthSDK1);
    show("yesno", [&] { YesNoDialog::Create({}, {.message = question}); });
    show("name", [&] {
      auto* dialog = PlayerNameInputDialog::Create(
          {},
          {{.title = Say(Text::LoginUI3), .message = Say(Text::LoginUI2), .bgType = DialogBase::BackgroundType::Blur}});
      dialog->inputField()->text("Mirela");
      dialog->inputField()->Activate();
    });
    show("select", [&] { SelectValueDialog::Create({}, {.message = question}, {"Harbour", "草原", "Ущелье"}, 1); });
    show("connecting", [&] { CommonUtilBase::CreateConnectDialog(0); });
  }
}

TEST(ui_dialogs, WhatHasClosedIsNotSeenBehindTheNext) {
  Screens screens;
  TestLoop loop;
  auto fill = [] {
    auto* page = shapes::Child(CanvasManager::instance().GetLayer(CanvasManager::Layer::Dialog), "page");
    page->Add<FullScreen>();
    return page;
  };
  SceneObject* first = fill();
  first->Add<Image>()->color(colors::white);
  loop.Frame();
  EXPECT_GT(Window::Read().At(640, 360).r, 0.9f);
  Destroy(first);
  UIUtil::CreateUI<BlurView>("UGUI/Common/Blur", fill());
  loop.Frame();
  EXPECT_LT(Window::Read().At(640, 360).r, 0.1f);
}
