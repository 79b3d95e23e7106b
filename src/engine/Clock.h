#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

/// The frame's clocks, latched once a frame: everything that runs in a frame sees the same time.
struct FrameClock {
  uint64_t frame = 0;
  double realTime = 0;  ///< seconds since the start
  double gameTime = 0;  ///< the same, stretched by `scale`
  float realDelta = 0;  ///< seconds since the frame before
  float gameDelta = 0;
  float scale = 1;
  float fixedStep = 0.02f;
  float longestDelta = 1.f / 3;  ///< game time never jumps further in one frame

  void Advance(double seconds) {
    ++frame;
    realTime += seconds;
    realDelta = static_cast<float>(seconds);
    gameDelta = std::min(realDelta, longestDelta) * scale;
    gameTime += gameDelta;
  }
};
inline FrameClock frameClock;

/// Measures what really passes, also within a frame.
class Stopwatch {
 public:
  void Restart() { start = std::chrono::steady_clock::now(); }
  double seconds() const { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); }
  double milliseconds() const { return seconds() * 1000; }

 private:
  std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

}  // namespace engine
