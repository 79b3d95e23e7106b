/*
 * Places the objects of a map, some of which come and go by server time. ResetFieldObjects clears
 * the old ones and loads two lists side by side: one is shown at once and kept in placed, the
 * other is created hidden and kept in might. UpdateTimes moves objects from might to placed when
 * their time comes and deletes those past their end. One more object for each field, chosen by a
 * seed, is kept apart in fixedObject and isn't touched by ClearObjectData.
 */
#include "field/FieldObjectManager.h"

#include "core/SerializableRandom.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "resources/ResourceBundleManager.h"
#include "settings/GraphicConfig.h"

namespace {

constexpr auto shortly = ResourceBundleManager::CacheLifeTime::Transient;

DateTime Now() { return SceneManager::serverTimeManager->SeverTimeInSeconds(); }

}  // namespace

FieldObjectController* FieldObjectController::Create(const Asset& model, const FieldObjectElement& element) {
  SceneObject* object = model.Create();
  if (!object) return nullptr;
  object->position(element.position);
  object->rotation(element.rotation);
  auto* controller = object->Add<FieldObjectController>();
  // Keeps the address alone, so the element must outlive the controller; UpdateTimes reads its end
  // time through it.
  controller->element = &element;
  return controller;
}

Task FieldObjectManager::ResetFieldObjects(int32_t mapNumber) {
  ClearObjectData();
  auto placement = gr().fieldObjectData.FindAll(mapNumber, Now());
  std::string suffix = SceneManager::inst->graphicConfig.LowFieldObjectSuffix();
  std::vector<TaskHandle<void>> loads;
  auto& host = *SceneManager::inst;
  for (auto* element : placement.placement_elements)
    loads.push_back(host.StartTask(ArrangementObject(element, suffix)));
  for (auto* element : placement.might_elements) {
    // The entry has to exist before the load starts, because ArrangementHideObject looks it up by
    // its element.
    might.push_back({element, {}});
    loads.push_back(host.StartTask(ArrangementHideObject(element, suffix)));
  }
  // The loads already run together, so this waits about as long as the slowest one takes.
  for (auto& load : loads) co_await load;
}

Task FieldObjectManager::ArrangementObject(const FieldObjectElement* element, std::string lowSuffix) {
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(element->resource_path + lowSuffix,
                                                                                     true, shortly);
  if (loaded) Announce(FieldObjectController::Create(loaded.asset, *element));
}

Task FieldObjectManager::ArrangementHideObject(const FieldObjectElement* element, std::string lowSuffix) {
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(element->resource_path + lowSuffix,
                                                                                     false, shortly);
  // Looked up after the wait, as the list may have grown or been cleared meanwhile. Without an
  // entry the loaded model isn't created.
  auto waiting = std::ranges::find(might, element, &Waiting::element);
  if (!loaded || waiting == might.end()) co_return;
  waiting->controller = FieldObjectController::Create(loaded.asset, *element);
  if (waiting->controller) waiting->controller->Hide();
}

void FieldObjectManager::Announce(FieldObjectController* placedObject) {
  if (!placedObject) return;
  placed.push_back(placedObject);
  SceneManager::inst->CheckHasMoveFloor(placedObject->object());
  SceneManager::inst->SyncMapAnimation(placedObject->object());
  // Comes last, so listeners get an object that is already in placed and prepared.
  onAdd(placedObject);
}

Task FieldObjectManager::CreateFieldFixedObject(const FieldElement* field, int32_t randomSeed) {
  // Done before the checks, so a field without fixed objects doesn't keep the one from before.
  if (fixedObject) Destroy(fixedObject.get());
  if (!field || field->fixedObjects.empty()) co_return;
  auto count = static_cast<int32_t>(field->fixedObjects.size());
  // A seed below 1 takes the first name; any other feeds a fresh generator that draws the index.
  int32_t index = randomSeed >= 1 ? SerializableRandom(randomSeed).Next(count) : 0;
  const std::string& name = field->fixedObjects[static_cast<size_t>(index)];
  if (name.size() < 2) co_return;  // such a one stands for nothing
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
      name + SceneManager::inst->graphicConfig.LowFieldObjectSuffix(), false, shortly);
  if (loaded) fixedObject = loaded.asset.Create();
}

void FieldObjectManager::ClearObjectData() {
  for (auto& object : std::exchange(placed, {})) {
    if (object) object->Delete();
  }
  for (auto& waiting : std::exchange(might, {})) {
    if (waiting.controller) waiting.controller->Delete();
  }
}

void FieldObjectManager::UpdateTimes() {
  DateTime now = Now();
  std::erase_if(placed, [&](auto& object) {
    if (!object) return true;
    if (!object->element->IsPastEndTime(now)) return false;
    object->Delete();
    return true;
  });
  std::vector<Ref<FieldObjectController>> begun;
  std::erase_if(might, [&](Waiting& waiting) {
    bool isOver = waiting.element->IsPastEndTime(now);
    // An object tied to a quest doesn't begin by time here, though it still goes when its end has
    // passed.
    bool begins = waiting.element->IsCelarTimeCondition(now) && waiting.element->quest_id == 0;
    bool isLoaded = waiting.controller.alive();
    if (isLoaded && isOver) waiting.controller->Delete();
    if (isLoaded && begins && !isOver) begun.push_back(waiting.controller);
    // One whose time has come but whose model is still loading stays for a later call. One that is
    // over goes even without a model, and its load then finds no entry.
    return isOver || (begins && isLoaded);
  });
  // Waits until erase_if is done: Announce calls the listeners of onAdd, and a change to might
  // during the removal would break it.
  for (auto& object : begun) {
    object->Appear();
    Announce(object);
  }
}
