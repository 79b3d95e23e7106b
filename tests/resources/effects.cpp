#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Camera.h"
#include "localworld/bundles/Figures.h"
#include "resources/EffectBehaviours.h"
#include "resources/EffectManager.h"
#include "resources/ImageEffects.h"
#include "resources/SceneTimeline.h"
#include "tests/avatar/Stage.h"

namespace {

struct resources_effects : testing::Test, Stage {
  EffectManager& effects = *EffectManager::instance();
};

TEST_F(resources_effects, AnEffectIsThereTheSecondTimeAndEndsByItself) {
  SceneObject* target = SceneObject::Create("target");
  EXPECT_FALSE(effects.MakeEffect("HIT_BLOW", {}, {}, target));  // its template is loaded now
  EXPECT_TRUE(RunUntil([&] { return effects.MakeEffect("HIT_BLOW", {}, {}) != nullptr; }));
  Ref<EffectController> effect = effects.MakeEffect("HIT_BLOW", {1, 2, 3}, {}, 2, 0.5f, 1, target);
  ASSERT_TRUE(effect);
  EXPECT_FALSE(effect->object().active());
  target->position({5, 0, 0});
  loop.Run(0.6);
  EXPECT_TRUE(effect->object().active());
  EXPECT_EQ(effect->object().position().x, 5);
  loop.Run(2);
  EXPECT_FALSE(effect);
  EXPECT_FALSE(effects.MakeEffect("NO_SUCH_EFFECT", {}, {}));
}

TEST_F(resources_effects, QualityChoosesTheirFiles) {
  EffectElement element{.effect_id = "X", .effect_path = "a/x", .low_effect_path = "a/small"};
  using Quality = GraphicConfig::QualityType;
  EXPECT_EQ(EffectManager::GetEffectPath(element, Quality::High), "a/x");
  EXPECT_EQ(EffectManager::GetEffectPath(element, Quality::Middle), "a/x_low");
  EXPECT_EQ(EffectManager::GetEffectPath(element, Quality::Low), "a/small");
  EXPECT_EQ(EffectManager::GetEffectPath(element, Quality::None), "");
}

TEST_F(resources_effects, SystemEffectsAreReadyOnceTheyAreLoaded) {
  EXPECT_FALSE(EffectManager::SetShadowObject(nullptr));
  EXPECT_EQ(Wait(EffectManager::LoadShadowEffect()), "");
  EXPECT_TRUE(EffectManager::SetShadowObject(nullptr));
  EXPECT_EQ(EffectManager::GetPortalEffectID(0), "PORTAL_S");
  EXPECT_EQ(EffectManager::GetPortalEffectID(3), "PORTAL_DOWN");
}

TEST_F(resources_effects, BehavioursFollowTheirRules) {
  auto* holder = SceneObject::Create("holder");
  auto* weapon = SceneObject::Create("weapon", holder);
  auto* glow = SceneObject::Create("glow", weapon);
  weapon->Add<ZeroScaleAction>()->AddTargetObject(glow);
  loop.Frame();
  EXPECT_TRUE(glow->active());
  holder->localScale({});
  loop.Frame();
  EXPECT_FALSE(glow->active());
  holder->localScale({1, 1, 1});
  loop.Frame();
  EXPECT_TRUE(glow->active());

  auto* scaled = SceneObject::Create("scaled");
  auto* child = SceneObject::Create("child", scaled);
  auto* rule = scaled->Add<ApplyScaleToChildren>();
  rule->ignoreChildren = {child};
  rule->ignoredAxes = "y";
  EffectManager::ApplyScale(scaled, 2);
  EXPECT_EQ(scaled->localScale(), (Vector3{2, 2, 2}));
  EXPECT_EQ(child->localScale(), (Vector3{1, 0.5f, 1}));

  auto* source = SceneObject::Create("source");
  auto* generator = source->Add<TemplateGenerator>();
  generator->createThis = {SceneObject::Create("copied")};
  generator->detachToWorld = false;
  loop.Run(5);
  EXPECT_EQ(source->children().size(), 4u);

  auto* cycle = SceneObject::Create("day")->Add<SceneRenderChangeSettings>();
  cycle->renderSetting = {{colors::red, 10, 20, colors::white, 1}, {colors::blue, 30, 40, colors::black, 1}};
  loop.Run(1.1);
  EXPECT_NEAR(sceneLight.fogStart, 12, 1);
  loop.Run(2);
  EXPECT_EQ(sceneLight.fogStart, 30);
  sceneLight = {};
}

TEST_F(resources_effects, TemplatesMovePicturesAndLeadThroughTheDay) {
  constexpr const char* movers[] = {"UVScroller m_MaterialScrollDatas=\"river _MainTex 0 0.1\"",
                                    "TweenUV m_DataList=\"river 0 1 10 1\"",
                                    "TweenUV2 m_DataList=\"river 0 1 10 10 1\""};
  localworld::Package package;
  localworld::Builder square;
  package.Add("square", square);
  std::string more;
  for (std::string mover : movers) {
    more += "<object name=\"" + mover.substr(0, mover.find(' ')) +
            "\"><MeshRenderer mesh=\"square\" materials=\"river\"/><" + mover + "/></object>";
  }
  package.Template("map",
                   "<object name=\"map\"><material name=\"river\"/><SceneRenderChangeSettings "
                   "renderSetting=\"#ff0000 10 20 #ffffff 1;#0000ff 30 40 #000000 1\"/>" +
                       more + "</object>");
  LogCapture log;
  auto* map = Bundle::FromBytes(package.Finish())->LoadAny("map").Create();
  loop.Run(3);
  EXPECT_EQ(log.lines, std::vector<std::string>());
  EXPECT_EQ(sceneLight.fogStart, 30);
  sceneLight = {};
  for (std::string mover : movers) {
    auto* river = map->FindBelow(mover.substr(0, mover.find(' ')))->Get<Renderer>();
    EXPECT_GT(river->material().textureOffset().y, 0.1f) << mover;
  }
}

TEST_F(resources_effects, TheScreenCanBeChanged) {
  auto* camera = SceneObject::Create("camera")->Add<Camera>();
  camera->object().tag = "MainCamera";
  camera->background = {0.2f, 0.4f, 0.6f, 1};
  loop.Frame();
  Color plain = Window::Read().At(600, 300);
  ImageEffectNegaPosi::SetBegin(0, 0, 1);
  loop.Run(0.1);
  Color changed = Window::Read().At(600, 300);
  EXPECT_NEAR(changed.r, 1 - plain.r, 0.02f);
  EXPECT_NEAR(changed.b, 1 - plain.b, 0.02f);
  ImageEffectFoundation::SetFinish();
  ImageEffectFoundation::SetFinish();  // nothing left to end
  loop.Frame();
  EXPECT_NEAR(Window::Read().At(600, 300).r, plain.r, 0.01f);
  // All others draw too.
  ImageEffectCRT::SetBegin(), ImageEffectDamage::SetBegin(), ImageEffectFire::SetBegin();
  ImageEffectBlur::SetBegin(1, 0, 3), ImageEffectMotionBlur::SetBegin(1.5f, true),
      ImageEffectMosaic::SetBegin(1, 1, 20);
  ImageEffectHole::SetBegin(1, 0.5f, 0.25f, 0, 1, 0.2f, 1.2f), ImageEffectSwirl::SetBegin(1, 0.4f, 0, 3);
  ImageEffectDistortion::SetBegin({0.01f, 0}, {20, 1}, {2, 0}),
      ImageEffectLattice::SetBegin(1, 20, colors::black, 0, 0.3f);
  ImageEffectRubbedGlass::SetBegin(1, 0, 6), ImageEffectSepiaTone::SetBegin(1, 0, 1),
      ImageEffectMonoTone::SetBegin(1, 0, 1);
  LogCapture log;
  for (int i = 0; i < 7; ++i) loop.Frame(0.1);
  screens.Picture("image-effects");
  EXPECT_EQ(log.lines, std::vector<std::string>());
  EXPECT_EQ(camera->object().Get<ImageEffectMotionBlur>()->blurAmount, 0.92f);
}

}  // namespace
