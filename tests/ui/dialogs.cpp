#include "ui/framework/Dialogs.h"
#include "core/CommonUtilBase.h"
#include "core/FontFallbackController.h"
#include "engine/Shapes.h"
#include "engine/Window.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIUtil.h"

namespace {

void Picture(const std::string& name) {
  if (const char* folder = std::getenv("PICTURES")) Window::Read().Save(fmt::format("{}/{}.png", folder, name));
}

TEST(ui_pictures, Dialogs) {
  struct Screen {
    const char* name;
    LanguageType language;
    int width, height, notch;
  };
  Template::wording = [](const std::string& key) { return Say(key); };
  for (auto& [name, language, width, height, notch] :
       {Screen{"en", LanguageType::English, 1280, 720, 0}, Screen{"de", LanguageType::German, 1280, 720, 0},
        Screen{"th", LanguageType::Thai, 1280, 720, 0}, Screen{"ja", LanguageType::Japanese, 2400, 1080, 100}}) {
    Window::Open({.width = width, .height = height, .offscreen = true, .notch = notch});
    StringTable::languageType(language);
    FontFallbackController::SetFallbackFontAssetTable(language);
    StringTable::SystemWordingDataLoad();
    auto show = [&](const char* dialog, const Function<void()>& open) {
      TestLoop loop;
      auto* ground = shapes::Child(CanvasManager::instance().GetLayer(CanvasManager::Layer::MainUI), "scene");
      ground->Add<Image>()->look("ground");
      ground->Add<FullScreen>();
      loop.Frame();
      open();
      for (int i = 0; i < 3; ++i) loop.Frame(0.3);
      Picture(fmt::format("{}-{}", dialog, name));
    };
    std::string question = Say("AuthSDK1");
    show("yesno", [&] { YesNoDialog::Create({}, {.message = question}); });
    show("name", [&] {
      auto* dialog = PlayerNameInputDialog::Create(
          {}, {{.title = Say("LoginUI3"), .message = Say("LoginUI2"), .bgType = DialogBase::BackgroundType::Blur}});
      dialog->inputField()->text("Mirela");
      dialog->inputField()->Activate();
    });
    show("select", [&] { SelectValueDialog::Create({}, {.message = question}, {"Harbour", "草原", "Ущелье"}, 1); });
    show("connecting", [&] { CommonUtilBase::CreateConnectDialog(0); });
  }
}

}  // namespace
