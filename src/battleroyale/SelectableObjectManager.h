#pragma once
#include "types/ISelectableObject.h"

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
  ISelectableObject* chosen = nullptr;
  Life life;  // of its component
  bool lastForceSelect = false, lastInteractCond = true;
};
