#pragma once

/// The volumes in which skills hit.
class AttackCollisionManager {
 public:
  void Update() {}
};
