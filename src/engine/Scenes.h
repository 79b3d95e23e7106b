#pragma once
#include <string>

#include "engine/Event.h"
#include "engine/Function.h"

namespace engine {

/// Scenes are built by functions. A change happens at the end of the frame that asks for it.
class Scenes {
 public:
  static void Register(std::string name, Function<void()> build);
  /// Takes the place of all scenes there are; objects that survive stay.
  static void Load(std::string name);
  static void LoadAdditive(std::string name);
  /// The scene loaded last by `Load`.
  static const std::string& current();
  static inline Event<const std::string&> loaded, unloaded;
};

}  // namespace engine
