#pragma once

struct AttackCollisionElement;
struct AttackCollisionGroupElement;

/// Makes the volumes that skills hit in visible, for those who build skills.
class AttackTest {
 public:
  /// An object that shows the volume, which lies along its z axis; null for a shape that there isn't. `adjust` makes
  /// spheres larger.
  static SceneObject* createHitAreaDrawer(const AttackCollisionElement& record, float adjust = 1);
  /// One for each volume of a skill, switched off.
  static std::vector<SceneObject*> testMake(const std::vector<const AttackCollisionGroupElement*>& acge);
};
