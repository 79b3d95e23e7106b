#include "engine/Application.h"
#include "engine/Configuration.h"
#include "engine/Font.h"
#include "engine/Painter.h"
#include "engine/Sprites.h"
#include "engine/Window.h"

namespace {

/// The game's name on the menu's ground, until there is a title screen.
class Greeting : public Component {
 public:
  void OnEnabled() override { Window::overlay.Add(this, &Greeting::Draw); }
  void OnDisabled() override { Window::overlay.Remove(this); }

 private:
  void Draw() {
    Rect screen{0, 0, float(Window::width()), float(Window::height())};
    TextLayout name;
    name.Set(Configuration::Text("gameName"),
             {.size = screen.height / 8, .bold = true, .align = TextAlign::Center, .row = TextRow::Middle});
    name.Fit(screen);
    DrawList list;
    list.Picture(screen, *Sprites::Find("ground"));
    name.Draw(list);
    DrawBatch batch;
    batch.Add(list, {});
    batch.Draw(Matrix::Orthographic(0, screen.width, 0, screen.height, -1, 1));
    Application::SceneReady("Greeting");
  }
};

}  // namespace

int main(int count, char** arguments) {
  Scenes::Register("Greeting", [] { SceneObject::Create("Greeting")->Add<Greeting>(); });
  return Application::Run(count, arguments, "Greeting");
}
