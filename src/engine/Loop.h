#pragma once
#include "engine/Event.h"

namespace engine {

/// The frame. What isn't a component's step hangs on one of these events, which are raised in this order;
/// fixed steps and updates run between `pointers` and `animation`, tasks right before `animation`.
class Loop {
 public:
  static inline Event<> latch;      ///< input is read
  static inline Event<> poll;       ///< sockets, HTTP, loads
  static inline Event<> pointers;   ///< pointer and navigation events
  static inline Event<> animation;  ///< animations and tweens
  static inline Event<> layout;     ///< also once more after the tasks that wait for the end of the frame
  static inline Event<> draw;

  static void Frame(double seconds);
  /// Destroys every object and puts the clock back; a test starts and ends with it.
  static void Reset();
  /// Asks the program to end after this frame.
  static inline bool quitting = false;
};

/// A frame loop for tests: time passes only when they say so.
class TestLoop {
 public:
  TestLoop() { Loop::Reset(); }
  ~TestLoop() { Loop::Reset(); }
  TestLoop(const TestLoop&) = delete;
  void Frame(double seconds = 1.0 / 60) { Loop::Frame(seconds); }
  void Run(double seconds) {
    for (double end = frameClock.realTime + seconds - 1e-9; frameClock.realTime < end;) Frame();
  }
  /// False when it has not happened within `seconds`.
  bool RunUntil(const Function<bool()>& test, double seconds = 10) {
    for (double end = frameClock.realTime + seconds; !test() && frameClock.realTime < end;) Frame();
    return test();
  }
};

}  // namespace engine
