#pragma once
#include "types/ISelectableObject.h"

class MobDropObject;

/// Chooses what the action button acts on: a dropped item, or an object of a battle royale.
class SelectableObjectManager : public Component {
 public:
  /// Another one is chosen, or what can be done with it has changed. Null for nothing.
  Event<ISelectableObject*> onSelect, onAction;
  ISelectableObject* selectObject() const { return chosen; }
  void selectObject(ISelectableObject* value);
  /// The button was pressed.
  void Action();
  void OnUpdate() override;

 private:
  static ISelectableObject* Nearest();
  bool IsThere() const { return drop || life.alive(); }
  ISelectableObject* chosen = nullptr;
  std::shared_ptr<MobDropObject> drop;  // the chosen one, when it is a drop
  Life life;                            // of the chosen one, when it is an object
  bool lastForceSelect = false, lastInteractCond = true;
};
