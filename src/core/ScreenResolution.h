#pragma once

/// The resolution that the game is drawn in.
class ScreenResolution {
 public:
  enum ScreenSizeType : int32_t { LOW, MIDDLE, HIGH, MAX };
  static ScreenSizeType GetDefaultScreenSizeType() { return HIGH; }
};
