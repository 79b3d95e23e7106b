#pragma once

/// The stick at the left of the screen.
class TouchStick {
 public:
  static constexpr Vector2 OffsetDefault{20, 20};
};
