#include "engine/Animation.h"
#include "engine/Bundle.h"
#include "engine/Particles.h"
#include "engine/SpringBones.h"

namespace {

struct engine_motion : testing::Test {
  TestLoop loop;
  SceneObject* body = SceneObject::Create("body");
  SceneObject* arm = SceneObject::Create("arm", body);
  Animation* animation = body->Add<Animation>();

  /// Leads the arm along x.
  void Add(const char* name, float from, float to, AnimationClip::Wrap wrap, float length = 1) {
    auto clip = std::make_shared<AnimationClip>();
    clip->name = name;
    clip->length = length;
    clip->wrap = wrap;
    clip->tracks = {{"arm", {0, length}, {}, {{from, 0, 0}, {to, 0, 0}}, {}}};
    clip->markers = {{length / 2, "Say", name}};
    animation->AddClip(clip);
  }
  float x() const { return arm->localPosition().x; }
};

TEST_F(engine_motion, ClipsBlendFollowEachOtherAndTellOfTheirMarkers) {
  Add("rest", 10, 10, AnimationClip::Wrap::Loop);
  Add("blow", 0, 4, AnimationClip::Wrap::Once);
  std::string said;
  animation->marker.Add(animation, [&](const std::string&, const std::string& text) { said += text[0]; });
  EXPECT_FALSE(animation->Play("unknown"));
  EXPECT_TRUE(animation->Play("rest"));
  loop.Frame();
  EXPECT_FLOAT_EQ(x(), 10);
  animation->CrossFade("blow", 0.2f);
  animation->CrossFadeQueued("rest", 0.2f);
  loop.Run(0.1);
  EXPECT_GT(x(), 4);  // half of each
  EXPECT_LT(x(), 10);
  loop.Run(0.4);
  EXPECT_NEAR(x(), 2, 0.1f);
  EXPECT_TRUE(animation->IsPlaying("rest"));  // it waits for its turn
  loop.Run(1);
  EXPECT_FLOAT_EQ(x(), 10);
  EXPECT_FALSE(animation->IsPlaying("blow"));
  EXPECT_EQ(said, "br");
  animation->Find("rest")->speed = 2;
  loop.Run(2);
  EXPECT_EQ(said.size(), 6u);
  animation->Find("rest")->time = 1e9f;  // as somebody may be told from outside: it goes on, and doesn't count for ever
  loop.Frame();
  EXPECT_FLOAT_EQ(x(), 10);
}

TEST_F(engine_motion, OneThatIsHeldStaysAtItsEnd) {
  Add("fall", 0, 4, AnimationClip::Wrap::ClampForever);
  animation->Play("fall");
  loop.Run(3);
  EXPECT_FLOAT_EQ(x(), 4);
  EXPECT_TRUE(animation->IsPlaying("fall"));
  animation->Find("fall")->time = 0.5f;
  animation->Sample();
  EXPECT_NEAR(x(), 2, 0.01f);
}

TEST_F(engine_motion, AFlinchLiesOverABlowForAWhileAndBothCanBeHeld) {
  Add("blow", 0, 4, AnimationClip::Wrap::Once);
  Add("flinch", 10, 10, AnimationClip::Wrap::Loop);
  animation->Find("flinch")->layer = 1;
  animation->Play("blow");
  animation->Blend("flinch", 0.5f, 0.1f);
  loop.Run(0.2);
  EXPECT_NEAR(x(), 5.4f, 0.2f);  // half of it lies over the blow, which goes on
  animation->Blend("flinch", 0, 0.1f);
  loop.Run(0.2);
  EXPECT_NEAR(x(), 1.6f, 0.2f);
  EXPECT_FALSE(animation->IsPlaying("flinch"));
  animation->pace = 0;
  float held = x();
  loop.Run(2);
  EXPECT_FLOAT_EQ(x(), held);
}

TEST_F(engine_motion, HairLagsBehindSwingsBackAndNeverThroughTheBody) {
  auto* hair = arm->Add<SpringBone>();
  body->Add<SpringBones>();
  auto swing = [&] { return (hair->object().rotation() * Vector3{0, -1, 0}).z; };  // to the front
  loop.Run(1);
  EXPECT_NEAR(swing(), 0, 0.2f);  // there is always a little wind
  auto run = [&](float speed) {
    for (int i = 0; i < 60; ++i) body->position(body->position() + Vector3{0, 0, speed / 60}), loop.Frame();
  };
  run(5);
  EXPECT_LT(swing(), -0.4f);
  EXPECT_GT(swing(), -std::sin((hair->limit + 1) * degrees));
  loop.Run(3);
  EXPECT_NEAR(swing(), 0, 0.2f);
  run(-5);
  EXPECT_LE(swing(), hair->inwards + 0.02f);
  loop.Run(3);
  body->position({0, 0, 900});  // carried away, it hangs as before
  loop.Frame();
  EXPECT_NEAR(swing(), 0, 0.2f);
}

TEST_F(engine_motion, ParticlesAreEmittedAndEnd) {
  auto* sparks = SceneObject::Create("sparks")->Add<ParticleSystem>();
  sparks->loop = false;
  sparks->duration = 1;
  sparks->rate = {10, 10};
  sparks->burst = 5;
  sparks->lifetime = {0.5f, 0.5f};
  sparks->gravity = 10;
  loop.Run(0.45);
  EXPECT_NEAR(sparks->particles.size(), 9, 1);
  EXPECT_LT(sparks->particles[0].velocity.y, -2);
  loop.Run(0.7);
  EXPECT_FALSE(sparks->isPlaying());
  EXPECT_TRUE(sparks->isAlive());
  loop.Run(0.6);
  EXPECT_FALSE(sparks->isAlive());
}

TEST_F(engine_motion, DamagedAssetsAreRefused) {
  Mesh mesh;
  mesh.vertices.resize(3);
  mesh.triangles = {0, 1, 9};  // beyond the vertices
  mesh.parts = {{0, 99}};
  Packed out;
  mesh.Fields(out);
  Mesh read;
  Packed in(out.written);
  read.Fields(in);
  EXPECT_TRUE(in.good());
  EXPECT_EQ(read.triangles.size(), 2u);
  EXPECT_TRUE(read.parts.empty());
  for (size_t size = 0; size < out.written.size(); size += 7) {
    Mesh cut;
    Packed part(std::span(out.written).first(size));
    cut.Fields(part);
    EXPECT_FALSE(part.good());
  }
}

}  // namespace
