#pragma once

class FieldPlayerController;
struct HitSkillResponsePacket;

/// The numbers that fly off whoever is hit.
class DamageView {
 public:
  static void AddDamageDisp(const HitSkillResponsePacket&, FieldPlayerController*, FieldPlayerController*) {
    NotBuilt("damage numbers");
  }
};
