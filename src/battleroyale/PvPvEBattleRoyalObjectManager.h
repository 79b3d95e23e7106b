#pragma once
#include "types/ISelectableObject.h"

/// Chests, doors and other things of a battle-royale field.
class PvPvEBattleRoyalObjectManager : public Component {
 public:
  Event<SceneObject*> onAdd;
  void Reset(bool spareDeadBodies) { NotBuilt(spareDeadBodies ? "battle-royale objects" : "battle-royale objects"); }
  void OnAction(ISelectableObject*) {}
};
