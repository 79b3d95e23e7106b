#pragma once
#include "types/ISelectableObject.h"

class FieldPlayerController;
struct PvPvEBattleRoyalObjectData;
struct PvPvEBattleRoyalObjectElement;
struct PvPvEBattleRoyalObjectInteractFinishResponsePacket;
struct PvPvEBattleRoyalTreasureBoxEffectEventPacket;

/// A chest, a door or another thing of a battle-royale field.
class PvPvEBattleRoyalObjectController : public Component {
 public:
  const PvPvEBattleRoyalObjectElement* element = nullptr;
};

/// The things of a battle-royale field.
class PvPvEBattleRoyalObjectManager : public Component {
 public:
  Event<SceneObject*> onAdd;
  void Reset(bool spareDeadBodies) { NotBuilt(spareDeadBodies ? "battle-royale objects" : "battle-royale objects"); }
  void OnAction(ISelectableObject*) {}
  bool isCanInteract() const { return true; }
  bool isInteracting() const { return false; }

  /// The nearest place outside the trap that the position lies in, if it does.
  std::optional<Vector3> FindTrapOutsidePosition(Vector3) const { return {}; }
  /// A dead ally can be helped up.
  void AddDeadBody(FieldPlayerController*) {}
  void RemoveDeadBody(FieldPlayerController*) {}
  /// What the monster of a seat guards, or null.
  PvPvEBattleRoyalObjectController* GetKeptObject(int32_t) const { return nullptr; }
  void UpdateObjects(const std::vector<PvPvEBattleRoyalObjectData>&, bool /*areAll*/) {
    NotBuilt("battle-royale objects");
  }
  void UpdateObject(const PvPvEBattleRoyalObjectInteractFinishResponsePacket&) { NotBuilt("battle-royale objects"); }
  void UpdateObject(const PvPvEBattleRoyalTreasureBoxEffectEventPacket&) { NotBuilt("battle-royale objects"); }
  /// Shows where a chest is.
  void CreateTreasureBoxEffect(int32_t /*objectId*/) { NotBuilt("battle-royale objects"); }
  void DispExitPortalUIEffect() { NotBuilt("arrows to the exits"); }
};
