#include "engine/Application.h"
#include "engine/Configuration.h"
#include "engine/Toolkit.h"

namespace {

template <class T>
T* AddToWholeScreen(Canvas* canvas) {
  auto* widget = SceneObject::Create("", &canvas->object())->Add<T>();
  widget->rect().Anchors({0, 0}, {1, 1});
  widget->rect().sizeDelta({});
  return widget;
}

/// The game's name on the menu's ground, until there is a title screen.
void Greet() {
  Canvas* canvas = Canvas::Create("Greeting");
  AddToWholeScreen<Image>(canvas)->look("ground");
  Label* name = AddToWholeScreen<Label>(canvas);
  name->text(Configuration::Text("gameName"));
  name->fontSize(look::result), name->bold(true);
  name->align(TextAlign::Center), name->row(TextRow::Middle);
  Application::SceneReady("Greeting");
}

}  // namespace

int main(int count, char** arguments) {
  Scenes::Register("Greeting", Greet);
  return Application::Run(count, arguments, "Greeting");
}
