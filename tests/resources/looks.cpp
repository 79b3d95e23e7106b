#include "core/KestroLayerMask.h"
#include "engine/Window.h"
#include "resources/SceneRendering.h"

namespace {

struct resources_looks : testing::Test {
  resources_looks() {
    Window::Open({.width = 320, .height = 240, .offscreen = true});
    sceneLight.sun = colors::black;
    eye->object().localPosition({0, 4, -4});
    eye->object().localRotation(Quaternion::Euler(45, 0, 0));
    eye->target = std::make_shared<RenderTexture>(100, 100);
  }
  ~resources_looks() override { sceneLight = {}; }
  static MeshRenderer* Show(std::shared_ptr<Mesh> mesh, Vector3 place, Material material,
                            SceneObject* parent = nullptr) {
    auto* shown = SceneObject::Create("mesh", parent)->Add<MeshRenderer>();
    shown->object().localPosition(place);
    shown->mesh = std::move(mesh);
    shown->material(std::move(material));
    return shown;
  }
  Color Middle() {
    eye->Draw();
    return eye->target->Read().At(50, 50);
  }
  TestLoop loop;
  Camera* eye = SceneObject::Create("eye")->Add<Camera>();
};

TEST_F(resources_looks, WhoeverComesNearALightIsLitByItAndTheMapKeepsItsOwn) {
  auto* map = SceneObject::Create("map");
  auto* light = map->Add<SceneLightProbes>();
  light->lightProbes = std::make_shared<LightProbes>();
  light->lightProbes->probes = {{{0, 0, 0}, {{{}, {}, {}, {1, 0, 0}}}}, {{20, 0, 0}, {{{}, {}, {}, {0, 0, 1}}}}};
  loop.Frame();
  MeshRenderer* visitor = Show(Mesh::Ball(1), {}, {});
  Color near = Middle();
  EXPECT_GT(near.r, 0.9f);
  EXPECT_LT(near.b, 0.1f);
  visitor->object().localPosition({20, 0, 0});
  eye->object().localPosition({20, 4, -4});
  EXPECT_GT(Middle().b, 0.9f);
  visitor->object().parent(map);
  EXPECT_GT(Middle().r, 0.3f) << "the blue light isn't the map's";
  Destroy(map);
  EXPECT_FALSE(LightProbes::installed);
}

TEST_F(resources_looks, ClearWaterShowsWhatLiesBelowIt) {
  Show(Mesh::Box({2, 1, 2}), {0, -1, 0}, {.color = colors::red, .lit = false});
  MeshRenderer* water = Show(Mesh::Plane({9, 9}), {}, {.color = colors::blue, .transparent = true});
  water->object().layer = KestroLayerMask::WATER;
  water->object().Add<SpWater>();
  auto look = [&](const char* kind) {
    water->material().keywords = {kind};
    loop.Frame();
    Middle();  // what has been seen has its mirror in the next picture
    return Middle();
  };
  EXPECT_GT(look("Refractive").r, 0.4f);
  EXPECT_LT(look("Reflective").r, 0.1f);
}

}  // namespace
