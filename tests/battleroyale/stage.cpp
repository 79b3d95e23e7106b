#include "battleroyale/PvpStageEffect.h"

namespace {

using State = PvController::PvState;

struct Light : PvpTimetableEffect<PvpParticleEntry> {
  std::string log;
  void ChangeDefault() override { log += "default "; }
  void ChangeEntry(const PvpParticleEntry& entry, int32_t remaining) override {
    log += fmt::format("{}@{} ", entry.startTimeSeconds, remaining);
  }
  std::string At(State state, int32_t remaining) {
    UpdatePvState(state, remaining);
    return std::exchange(log, {});
  }
};

TEST(battleroyale_stage, EffectsFollowTheRoomsTimetables) {
  TestLoop loop;
  auto& light = *SceneObject::Create("Light")->Add<Light>();
  light.playingTimetable = {{180}, {120}, {60}};
  EXPECT_EQ(light.At(State::Playing, 200), "default ") << "nothing has begun yet";
  EXPECT_EQ(light.At(State::Playing, 150), "180@150 ");
  EXPECT_EQ(light.At(State::Playing, 125), "");
  EXPECT_EQ(light.At(State::Playing, 50), "60@50 ") << "what has passed is left out";
  EXPECT_EQ(light.At(State::Finish, 30), "60@0 ") << "the last of the match stays";

  light.waitingTimetable = {{30}};
  EXPECT_EQ(light.At(State::Waiting, 20), "30@20 ");
  EXPECT_EQ(light.At(State::Playing, 200), "30@0 ");
  EXPECT_EQ(light.At(State::Non, 0), "default ");
}

}  // namespace
