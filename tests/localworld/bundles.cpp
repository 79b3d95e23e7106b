#include "localworld/Bundles.h"

#include "battleroyale/StageAnimators.h"
#include "engine/Animation.h"
#include "engine/Bundle.h"
#include "engine/Camera.h"
#include "engine/Mesh.h"
#include "engine/Physics.h"
#include "engine/Sound.h"
#include "field/CameraEffectController.h"
#include "field/EventComponents.h"
#include "localworld/bundles/Figures.h"
#include "resources/EffectBehaviours.h"

namespace {

struct localworld_bundles : testing::Test {
  TestLoop loop;
  localworld_bundles() { RegisterEffectBehaviours(), RegisterFieldBehaviours(), RegisterStageAnimators(); }
  static std::shared_ptr<Bundle> Load(const std::string& path) {
    auto file = localworld::MakeBundle(path);
    return file ? Bundle::FromBytes(std::move(*file)) : nullptr;
  }
};

TEST_F(localworld_bundles, EveryPathOfTheDataHasABundleThatTheClientReads) {
  LogCapture log;  // of components and fields that there aren't
  std::string missing;
  int silent = 0;
  for (const std::string& path : localworld::BundlePaths()) {
    if (path.ends_with("_low") && !path.ends_with("slug_low")) continue;
    auto bundle = Load(path);
    if (!bundle) {
      missing += path + "\n";
      continue;
    }
    if (path.starts_with("motion/") || path.starts_with("videos/")) continue;
    std::string name = path.substr(path.rfind('/') + 1);
    auto asset = bundle->LoadAny(name).As<SceneObject>();
    if (!asset) missing += path + " has no template\n";
    if (!asset) continue;
    for (auto* renderer : asset->GetAllBelow<Renderer>(Inactive::Include)) silent += renderer->sharedMaterials.empty();
  }
  EXPECT_EQ(missing, "");
  EXPECT_EQ(silent, 0) << "renderers without a material";
  EXPECT_EQ(log.lines, std::vector<std::string>());
}

TEST_F(localworld_bundles, WhoeverHasPassedTheMillsDoorSeesItsWingsForAMoment) {
  SceneObject::Create("Player");  // a mark on the map, say
  SceneObject* player = SceneObject::Create("Player");
  player->Add<CharacterController>();
  SceneObject* map = Load("map/meadow")->LoadAny("meadow").Create();
  auto* view = map->GetBelow<EventCameraComponent>()->object().Get<Camera>();
  SceneObject* door = map->FindBelow("mill door");
  player->position(door->position());
  loop.Run(0.2);
  EXPECT_FALSE(view->activeAndEnabled());
  player->position(door->position() + Vector3{0, 0, -8});
  loop.Run(0.2);
  EXPECT_TRUE(view->activeAndEnabled());
  loop.Run(5);
  EXPECT_FALSE(map->GetBelow<EventCameraComponent>());
}

TEST_F(localworld_bundles, FiguresFitTheSkeletonThatShipsWithTheClient) {
  auto base = Bundle::BuiltIn("avatar/base/cm_0001_base");
  ASSERT_TRUE(base);
  for (auto& bone : localworld::HumanRig().bones) {
    if (!bone.swings.empty()) continue;  // parts bring those
    SceneObject* own = base->FindBelow(bone.name);
    ASSERT_TRUE(own) << bone.name;
    EXPECT_LT(Distance(own->position(), bone.place), 1e-3f) << bone.name;
    EXPECT_EQ(own->parent()->name(), bone.parent.empty() ? "cm_0001_base" : bone.parent);
  }
}

}  // namespace
