#include "engine/Video.h"

#include "engine/Bundle.h"
#include "localworld/Bundles.h"

namespace {

std::shared_ptr<VideoClip> Clip(const char* name) {
  return Bundle::FromBytes(*localworld::MakeBundle(fmt::format("videos/Tutorial/{}", name)))->Load<VideoClip>(name);
}

TEST(engine_video, PicturesAndSoundRunWithTheClockAgainAndAgain) {
  Sound::OpenInMemory();
  TestLoop loop;
  auto* player = SceneObject::Create("player")->Add<VideoPlayer>();
  player->audioOutput = player->object().Add<AudioSource>();
  auto clip = Clip("skill");
  ASSERT_TRUE(clip && clip->sound);
  EXPECT_NEAR(clip->sound->length(), 5, 0.05);
  auto screen = player->Play(clip);
  ASSERT_TRUE(screen);
  EXPECT_EQ(screen->width(), 640);
  EXPECT_EQ(screen->height(), 360);
  // The first foe, in red, is gone after two seconds, and back when the clip starts again.
  auto seesFoe = [&] {
    Color color = screen->Read().At(250, 232);
    return color.r > 0.6f && color.g < 0.6f;
  };
  loop.Run(1);
  EXPECT_TRUE(seesFoe());
  EXPECT_NEAR(player->audioOutput->time(), 1, 0.05);
  loop.Run(1);
  EXPECT_FALSE(seesFoe());
  loop.Run(3.5);
  EXPECT_TRUE(seesFoe());
  EXPECT_LT(player->audioOutput->time(), 1);
  EXPECT_FALSE(player->Play(nullptr));
  EXPECT_FALSE(player->audioOutput->isPlaying());
}

TEST(engine_video, WhatHoldsNoPicturesShowsNone) {
  TestLoop loop;
  auto* player = SceneObject::Create("player")->Add<VideoPlayer>();
  EXPECT_FALSE(player->Play(std::make_shared<VideoClip>()));
  EXPECT_FALSE(player->Play(std::make_shared<VideoClip>(std::vector<uint8_t>{'O', 'g', 'g', 'S', 0, 2, 0, 0})));
  loop.Run(0.1);
}

}  // namespace
