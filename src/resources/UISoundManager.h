#pragma once

/// The sounds of the user interface.
class UISoundManager : public Component {
 public:
  enum class SoundType : int32_t { Yes = 1, No = 3, Open = 50 };
  static void PlaySound(SoundType type);
};
