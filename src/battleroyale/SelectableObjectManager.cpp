#include "battleroyale/SelectableObjectManager.h"

void SelectableObjectManager::selectObject(ISelectableObject* value) { chosen = value, onSelect(value); }
void SelectableObjectManager::Action() { onAction(chosen); }
void SelectableObjectManager::OnUpdate() { NotBuilt("the choice of what the action button acts on"); }
