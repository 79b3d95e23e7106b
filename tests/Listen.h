#pragma once
#include "engine/Loop.h"
#include "engine/Sound.h"

/// How loud it was at most, on the left and on the right, while this time passed.
inline Vector2 Listen(TestLoop& loop, double seconds) {
  Vector2 loudest;
  for (double end = frameClock.realTime + seconds - 1e-9; frameClock.realTime < end;) {
    loop.Frame(0.02);
    auto heard = Sound::Hear(0.02);
    for (size_t i = 0; i < heard.size(); i += 2) {
      loudest = {std::max(loudest.x, std::abs(heard[i])), std::max(loudest.y, std::abs(heard[i + 1]))};
    }
  }
  return loudest;
}
