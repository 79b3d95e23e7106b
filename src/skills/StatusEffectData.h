#pragma once

/// Buff and status icons of the player, with their ends.
class StatusEffectData {
 public:
  void Update() {}
};
