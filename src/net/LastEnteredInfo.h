#pragma once

/// Where the character was before it went into a room. Kept with the character.
struct LastEnteredInfo {
  static int32_t lastFieldNo();
  static Vector3 lastPosition();
  static float lastAngle();
  /// The player's place on the current field.
  static void SaveLastState();
  static void ResetLastState();
};
