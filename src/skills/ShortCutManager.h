#pragma once

class ShortCutManager {
 public:
  /// How many pages of shortcuts a character has, one for each kind of weapon.
  static size_t standardPageMaxNum();
};
