#include <iostream>

#include "engine/Bundle.h"
#include "engine/BundleTypes.h"
#include "engine/Camera.h"
#include "engine/Loop.h"
#include "engine/Mesh.h"
#include "engine/Window.h"
#include "field/SceneRenderSettings.h"
#include "localworld/bundles/Figures.h"

namespace {

constexpr int finer = 2;  // drawn larger, so that edges are smooth

Camera* Look(int width, int height, Vector3 from, Vector3 turn, float fieldOfView) {
  Window::Open({.width = width * finer, .height = height * finer, .offscreen = true});
  SceneObject* eye = SceneObject::Create("camera");
  eye->tag = "MainCamera";
  eye->position(from);
  eye->localRotation(Quaternion::Euler(turn.x, turn.y, turn.z));
  auto* camera = eye->Add<Camera>();
  camera->fieldOfView = fieldOfView;
  return camera;
}

void ShowCastle(const std::string& map) {
  Look(1600, 720, {0, 1.75f, -16}, {-6.5f, 0, 0}, 42);
  sceneLight.direction = {0.75f, -0.42f, 0.25f};  // a low sun at the left
  Bundle::FromBytes(*localworld::MakeMap(map))->LoadAny(map).Create();
}

/// The harbour, or only the ship that lies there.
void ShowHarbour(bool onlyShip) {
  onlyShip ? Look(960, 540, {0, 2.6f, 2}, {-4, 199, 0}, 30) : Look(960, 540, {0, 2.6f, 2}, {-4, 180, 0}, 46);
  Bundle::FromBytes(*localworld::MakeMap("harbour"))->LoadAny("harbour").Create();
}

/// A monster, or a thing that stands on maps.
void ShowOne(const std::string& kind) {
  auto made = localworld::MakeMonster(kind);
  auto bundle = Bundle::FromBytes(made ? *made : *localworld::MakeObject(kind));
  SceneObject* one = bundle->LoadAny(kind).Create();
  auto* skinned = one->GetBelow<SkinnedMeshRenderer>();
  Bounds box = skinned ? skinned->mesh->bounds() : one->GetBelow<MeshRenderer>()->mesh->bounds();
  float reach = std::max({box.size.x, box.size.y, box.size.z * 0.8f}) * 2.1f;
  Vector3 from = box.center + Vector3{0.5f, 0.4f, 0.8f}.normalized() * reach;
  Look(160, 160, from, {22, 212, 0}, 36)->background = *Color::FromHtml("#18302a");
  sceneLight.direction = {0.3f, -0.7f, -0.6f};
  sceneLight.ambient = {0.5f, 0.5f, 0.56f, 1}, sceneLight.sun = {0.85f, 0.78f, 0.66f, 1};
}

}  // namespace

/// Draws the pictures behind title and loading, assets/ui/castle.png, and behind an escape, homeward.png beside it,
/// those in the collection book, assets/ui/UGUI/Sprites/PictorialBook, and those behind login bonuses,
/// localworld/web/banner.
int main(int count, char** arguments) {
  if (count < 2) return std::cout << "backdrop FILE.png [KIND]\n", 1;
  RegisterInBundles<SceneRenderSettings>();
  std::string kind = count > 2 ? arguments[2] : "castle";
  if (kind == "harbour" || kind == "ship")
    ShowHarbour(kind == "ship");
  else
    kind == "castle" || kind == "homeward" ? ShowCastle(kind) : ShowOne(kind);
  for (int i = 0; i < 3; ++i) Loop::Frame(1.0 / 30);
  Bitmap picture = Window::Read();
  bool saved = picture.Resized(picture.width / finer, picture.height / finer).Save(arguments[1]);
  Loop::Reset();
  return saved ? 0 : 1;
}
