#include "localworld/Bundles.h"

#include "battleroyale/StageAnimators.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Animation.h"
#include "engine/Bundle.h"
#include "engine/Camera.h"
#include "engine/Mesh.h"
#include "engine/Physics.h"
#include "engine/Sound.h"
#include "field/CameraEffectController.h"
#include "field/EventComponents.h"
#include "localworld/DataSet.h"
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

TEST_F(localworld_bundles, EveryEffectShowsSomethingForAWhile) {
  localworld::LoadData();
  std::set<std::string> paths, unseen;
  for (auto* effect : gr().effectData.values()) paths.insert(effect->effect_path);
  auto* body = SceneObject::Create("body")->Add<MeshRenderer>();
  body->mesh = Mesh::Box();
  auto isSeen = [](Renderer* renderer) { return renderer->bounds().center.y > nowhere.center.y; };
  for (const std::string& path : paths) {
    SceneObject* effect = Load("effect/" + path)->LoadAny(path.substr(path.rfind('/') + 1)).Create();
    Ref<SceneObject> lives = effect;
    if (auto* shape = effect->GetBelow<SkinnedMeshShape>()) shape->SetMeshRenderer(body);
    int seen = 0;
    for (int frame = 0; frame < 12 && lives; ++frame) {
      loop.Frame(0.1);
      seen += lives && std::ranges::any_of(effect->GetAllBelow<Renderer>(), isSeen);
    }
    if (seen < 2) unseen.insert(path);
    if (lives) Destroy(effect);
  }
  EXPECT_EQ(unseen, std::set<std::string>());
}

/// A name that no noise has becomes a little tune.
TEST_F(localworld_bundles, BlowsAreShortAndLouderThanStepsAndNeverTooLoud) {
  struct Heard {
    double seconds, loudness = 0;
    int peak = 0;
  };
  auto hear = [](const std::string& path) {
    auto clip = Load(path)->LoadAny(path.substr(path.find('/') + 1)).As<SceneObject>()->Get<AudioSource>()->clip;
    std::vector<int16_t> samples(static_cast<size_t>(clip->length() * clip->rate()) + 1);
    samples.resize(clip->Open()->Read(samples));
    Heard heard{clip->length()};
    size_t moment = static_cast<size_t>(clip->rate()) / 20;
    double now = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
      auto square = [&](size_t at) { return std::pow(double(samples[at]), 2); };
      now += square(i) - (i < moment ? 0 : square(i - moment));
      heard.loudness = std::max(heard.loudness, now);
      heard.peak = std::max(heard.peak, std::abs(int{samples[i]}));
    }
    return heard;
  };
  localworld::LoadData();
  double step = hear("Sound/074").loudness;
  std::set<std::string> blows;
  for (auto* area : gr().attackCollisionData.values()) blows.insert(area->damage_sound_id);
  blows.erase("");
  ASSERT_GT(blows.size(), 5u);
  for (auto& blow : blows) {
    auto [seconds, loudness, peak] = hear(blow);
    EXPECT_LT(seconds, 0.7) << blow;
    EXPECT_GT(loudness, 6 * step) << blow;
    EXPECT_LT(peak, 32000) << blow;
  }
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
