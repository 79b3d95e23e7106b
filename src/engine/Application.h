#pragma once
#include "engine/Hand.h"

namespace engine {

/// The program around the frame loop: its options, the real clock, its end.
class Application {
 public:
  static constexpr const char* version = "1.0.0";
  /// Reads the command line, opens the window, loads the first scene and runs until the program is to end. Gives its
  /// exit code.
  static int Run(int count, char** arguments, const std::string& firstScene);
  /// A scene says that it can be used now. `--until` waits for this.
  static void SceneReady(const std::string& scene);
  /// Plays when nobody is there to do it, one deed at a time, until the scene of `--until` can be used.
  static inline Function<void(Hand&)> player;
  /// The language asked for on the command line ("ja"), or that of the device ("zh_TW").
  static const std::string& language();
};

}  // namespace engine
