#include "engine/Sound.h"

#include "engine/File.h"
#include "tests/Listen.h"

namespace {

std::shared_ptr<AudioClip> Tone(double seconds, int channels = 1) {
  std::vector<int16_t> samples(size_t(seconds * 22050) * channels);
  for (size_t i = 0; i < samples.size(); ++i) samples[i] = 12000 * std::sin(i / channels * 0.12);
  return std::make_shared<AudioClip>("tone", 22050, channels, samples);
}

class engine_sound : public testing::Test {
 protected:
  engine_sound() { Sound::OpenInMemory(); }
  AudioSource* Source(double seconds, Vector3 place = {}) {
    auto* source = SceneObject::Create("source")->Add<AudioSource>();
    source->object().localPosition(place);
    source->clip = Tone(seconds);
    return source;
  }
  Vector2 Listen(double seconds) { return ::Listen(loop, seconds); }
  TestLoop loop;
};

TEST_F(engine_sound, ASourceIsHeardWhereItIsAndWhenItPlays) {
  SceneObject::Create("ear")->Add<AudioListener>();
  AudioSource* right = Source(0.5, {3, 0, 0});
  right->Play(0.2);
  EXPECT_EQ(Listen(0.2).length(), 0);
  EXPECT_TRUE(right->isPlaying());
  Vector2 near = Listen(0.3);
  EXPECT_GT(near.y, near.x * 2);
  EXPECT_NEAR(right->time(), 0.3, 0.05);
  right->object().localPosition({30, 0, 0});
  Listen(0.05);
  EXPECT_LT(Listen(0.05).y, near.y / 3);
  Listen(0.3);
  EXPECT_FALSE(right->isPlaying());
  EXPECT_EQ(Listen(0.1).length(), 0);
}

TEST_F(engine_sound, LoopsGoOnAndOneShotsOverlapThem) {
  AudioSource* music = Source(0.25);
  music->flat = music->loop = true;
  music->volume = 0.3f;
  music->Play();
  Listen(0.8);
  float alone = Listen(0.1).x;
  EXPECT_GT(alone, 0.05f);
  music->PlayOneShot(Tone(0.1));
  Listen(0.04);
  EXPECT_GT(Listen(0.04).x, alone * 1.1f);
  music->time(0.1);
  EXPECT_NEAR(music->time(), 0.1, 0.001);
  music->mute = true;
  Listen(0.2);
  EXPECT_LT(Listen(0.1).x, 0.001f);
  EXPECT_TRUE(music->isPlaying());
}

TEST_F(engine_sound, WithTooManyAtOnceTheLessImportantFallSilent) {
  AudioSource* important = Source(5);
  important->priority = 0;
  for (int i = 0; i < 40; ++i) {
    AudioSource* other = Source(5);
    other->mute = true;
    other->Play();
  }
  important->Play();
  Listen(0.1);
  EXPECT_GT(Listen(0.1).x, 0.05f);
}

TEST_F(engine_sound, ManyLoudOnesAtOnceAreNotCutOff) {
  for (int i = 0; i < 5; ++i) {
    AudioSource* source = Source(1);
    source->flat = true;
    source->Play();
  }
  float loudest = Listen(0.5).x;
  EXPECT_GT(loudest, 0.8f);
  EXPECT_LE(loudest, 1);
}

TEST_F(engine_sound, OggFilesAreUnpackedWhileTheyPlay) {
  auto bytes = ReadFile("tests/engine/tone.ogg").value();
  AudioSource* source = Source(1);
  source->clip = AudioClip::FromOgg("tone", bytes);
  ASSERT_TRUE(source->clip);
  EXPECT_NEAR(source->clip->length(), 0.5, 0.001);
  source->Play();
  Listen(0.3);
  EXPECT_NEAR(Listen(0.1).length(), 0.4, 0.1);
  Listen(0.2);
  EXPECT_EQ(Listen(0.1).length(), 0);

  EXPECT_FALSE(AudioClip::FromOgg("cut", {bytes.begin(), bytes.begin() + 1000}));

  EXPECT_FALSE(AudioClip::FromOgg("broken", {}));
  EXPECT_FALSE(AudioClip::FromOgg("broken", std::vector<uint8_t>{'O', 'g', 'g', 'S', 0, 2, 0, 0}));
}

}  // namespace
