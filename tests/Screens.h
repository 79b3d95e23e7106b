#pragma once
#include "core/FontFallbackController.h"
#include "core/StringTable.h"
#include "engine/Shapes.h"
#include "engine/Window.h"
#include "ui/framework/CanvasManager.h"

/// Whether this can be read anywhere, in a text of its own or inside one.
inline bool Shows(const std::string& text) {
  return std::ranges::any_of(CanvasManager::instance().object().GetAllBelow<Label>(),
                             [&](Label* label) { return label->text().find(text) != std::string::npos; });
}

/// For tests that look at screens: a window without a display, and all texts of one language. With PICTURES=folder in
/// the environment `Picture` writes what is seen.
class Screens {
 public:
  explicit Screens(int width = 1280, int height = 720, int notch = 0, LanguageType language = LanguageType::English) {
    Window::Open({.width = width, .height = height, .offscreen = true, .notch = notch});
    StringTable::languageType(language);
    FontFallbackController::SetFallbackFontAssetTable(language);
    StringTable::SystemWordingDataLoad();
    for (auto& file : std::filesystem::directory_iterator("localworld/data/wordings")) {
      StringTable::ReadWordings(file.path());
    }
    Template::wording = [](const std::string& key) { return Say(key); };
  }
  /// What lies behind full-screen menus, for tests without a scene.
  void Ground() {
    auto* ground = shapes::Child(CanvasManager::instance().GetLayer(CanvasManager::Layer::MainUI), "ground");
    ground->Add<Image>()->look("ground");
    ground->Add<FullScreen>();
  }
  void Picture(const std::string& name, double after = 1.2) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    bool wasUnseen = std::exchange(Window::unseen, false);
    for (int i = 0; i < 4; ++i) Loop::Frame(after / 4);
    Window::Read().Save(fmt::format("{}/{}.png", folder, name));
    Window::unseen = wasUnseen;
  }
};
