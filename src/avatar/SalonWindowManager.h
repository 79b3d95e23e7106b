#pragma once

/// The menu in which the player changes hair, face and colors.
class SalonWindowManager {
 public:
  /// One of them is open.
  static bool IsActive() { return false; }
};
