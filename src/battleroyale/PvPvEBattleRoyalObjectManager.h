#pragma once
#include "types/ISelectableObject.h"

class FieldPlayerController;
struct PvPvEBattleRoyalObjectElement;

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
  void DispExitPortalUIEffect() { NotBuilt("arrows to the exits"); }
};
