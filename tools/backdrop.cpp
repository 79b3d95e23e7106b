#include <iostream>

#include "engine/Bundle.h"
#include "engine/Camera.h"
#include "engine/Loop.h"
#include "engine/Mesh.h"
#include "engine/Window.h"
#include "field/SceneRenderSettings.h"
#include "localworld/bundles/Figures.h"

/// Draws the picture behind title and loading: backdrop assets/ui/castle.png
int main(int count, char** arguments) {
  if (count != 2) return std::cout << "backdrop FILE.png\n", 1;
  constexpr int width = 1600, height = 720, finer = 2;
  Window::Open({.width = width * finer, .height = height * finer, .offscreen = true});
  SceneObject* eye = SceneObject::Create("camera");
  eye->tag = "MainCamera";
  eye->position({0, 1.75f, -16});
  eye->localRotation(Quaternion::Euler(-6.5f, 0, 0));
  eye->Add<Camera>()->fieldOfView = 42;
  sceneLight.direction = {0.75f, -0.42f, 0.25f};  // a low sun at the left
  Bundle::Register<SceneRenderSettings>("SceneRenderSettings");
  auto scene = Bundle::FromBytes(*localworld::MakeMap("castle"));
  scene->LoadAny("castle").Create();
  for (int i = 0; i < 3; ++i) Loop::Frame(1.0 / 30);
  bool saved = Window::Read().Resized(width, height).Save(arguments[1]);
  scene.reset();
  Loop::Reset();
  return saved ? 0 : 1;
}
