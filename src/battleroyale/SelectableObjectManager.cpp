#include "battleroyale/SelectableObjectManager.h"

#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "field/MobDropManager.h"
#include "field/SceneManager.h"

void SelectableObjectManager::selectObject(ISelectableObject* value) {
  if (chosen == value) return;
  if (chosen && IsThere()) chosen->selected(false);
  auto& dropped = SceneManager::mobDropManager->selectCandidate();
  chosen = value;
  drop = value == dropped.get() ? dropped : nullptr;
  life = drop ? Life() : Life(dynamic_cast<const Object*>(value));
  if (value) value->selected(true);
  onSelect(value);
  lastForceSelect = false;
  lastInteractCond = true;
}

void SelectableObjectManager::Action() {
  if (!SceneManager::invalidInput) onAction(chosen);
}

void SelectableObjectManager::OnUpdate() {
  if (chosen && !IsThere()) selectObject(nullptr);
  if (chosen) {
    if (std::exchange(lastForceSelect, chosen->forceSelect()) != chosen->forceSelect()) onSelect(chosen);
    if (chosen->forceSelect()) return;
    bool can = chosen->hasInteractCondition();
    if (std::exchange(lastInteractCond, can) != can) onSelect(chosen);
  }
  selectObject(Nearest());
}

ISelectableObject* SelectableObjectManager::Nearest() {
  ISelectableObject* object = SceneManager::battleRoyalObjectManager->selectCandidate();
  ISelectableObject* drop = SceneManager::mobDropManager->selectCandidate().get();
  if (!object || !drop) return object ? object : drop;
  if (object->forceSelect()) return object;
  if (drop->forceSelect()) return drop;
  return object->toPlayerDistSqr() < drop->toPlayerDistSqr() ? object : drop;
}
