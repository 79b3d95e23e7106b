#pragma once

/// The group of shortcut buttons at the right of the screen.
class ShortcutButtons {
 public:
  static constexpr Vector2 OffsetDefault{-30, 30};
};
