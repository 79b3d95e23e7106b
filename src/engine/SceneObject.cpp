/*
 * Carries scene objects and their components through creation, switching on and off, moves within
 * the tree and staged destruction. Attaching a component puts it on the step lists at once, but
 * its OnCreated comes from World::Enter, which waits while an Assembly is open. An object runs
 * when its own switch is on and its parent runs; SetRunning turns changes of that state into
 * OnEnabled and OnDisabled. Destruction ends an object's generation first and leaves the memory in
 * a graveyard until FreeMemory. World matrices are cached, and a move marks them out of date down
 * the tree.
 */
#include "engine/SceneObject.h"

#include "engine/RectTransform.h"
#include "engine/World.h"

namespace engine {

// --- references

namespace {
// Slots free for reuse. If slot 3 ends at generation 1, EndLife raises it to 2, and the next
// object there takes 2, so a remembered pair 3/1 no longer matches.
std::vector<uint32_t> freeSlots;
}

Object::Object() {
  if (freeSlots.empty()) {
    slot = static_cast<uint32_t>(Life::generations.size());
    Life::generations.push_back(1);
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
  }
  generation = Life::generations[slot];
}

Object::~Object() { EndLife(); }

void Object::EndLife() {
  // Buried objects come here twice, from Bury or Destroy and again from the destructor. Without
  // this check the slot would be freed twice and two objects could share it.
  if (Life::generations[slot] != generation) return;
  ++Life::generations[slot];
  freeSlots.push_back(slot);
}

void ThrowDeadReference(const char* type) {
  throw std::logic_error(fmt::format("a reference to a destroyed or missing {} was followed", type));
}

World::Steps World::fixedUpdates, World::updates, World::lateUpdates;

// --- components

Component::Component() : number(++World::created) {}
Component::~Component() = default;

void Component::enabled(bool value) {
  // Follows the owner pointer, so the component must be attached before it is switched.
  if (on != value) owner->Reshaped();
  on = value;
  World::SetRunning(this, on && owner->running);
}

void Component::StopTasks() {
  // Takes the head afresh each round. A running task is unlinked here by hand; for others the loop
  // relies on Stop to take them off the list.
  while (tasks) {
    TaskRun* task = tasks;
    if (task->running) {  // goes on to its next wait; no longer ours
      tasks = task->after;
      if (tasks) tasks->before = nullptr;
      task->owner = nullptr;
      task->before = task->after = nullptr;
    }
    task->Stop();
  }
}

void World::Enter(Component* component) {
  Guarded(*component, [](Component& c) { c.OnCreated(); });
  // Set after OnCreated, so switching the component inside that step makes SetRunning return
  // early, and OnEnabled comes afterwards.
  component->created = true;
  if (component->owner) SetRunning(component, component->on && component->owner->running);
}

void World::MakeTemplate(SceneObject* object) {
  std::erase(roots, object);
  // Components still waiting in the subtree are dropped and so never get OnCreated from the
  // closing Assembly. Those already entered are not affected.
  std::erase_if(assembled, [object](auto& component) {
    return !component || &component->object() == object || component->object().IsBelow(object);
  });
}

void World::SetRunning(Component* component, bool running) {
  if (!component->created || component->running == running) return;
  // Changed before the callback, so a nested call with the same value returns at once instead of
  // repeating the step.
  component->running = running;
  if (running) {
    if (!component->started) unstarted.push_back(component);
    Guarded(*component, [](Component& c) { c.OnEnabled(); });
  } else {
    Guarded(*component, [](Component& c) { c.OnDisabled(); });
  }
}

void World::RunFirstSteps() {
  // First steps may append to the list, so it is walked by index and newcomers start in the same
  // pass. Components switched off meanwhile are skipped; SetRunning lists them again when they
  // next run.
  for (size_t i = 0; i < unstarted.size(); ++i) {
    Ref<Component> component = unstarted[i];
    if (!component || component->started || !component->running) continue;
    component->started = true;
    if (component->type->starts) Guarded(*component, [](Component& c) { c.StartTask(c.OnStarted()); });
  }
  unstarted.clear();
}

void World::Steps::Add(Component* component, int order) { byOrder[order].push_back(component); }

void World::Steps::Remove(Component* component, int order) {
  auto& components = byOrder[order];
  // Relies on components being appended in order of their numbers. A gap counts as 0: in 4, gap,
  // 9, 12 a search for 4 can land on 9, and the linear search then finds it.
  auto at = std::ranges::lower_bound(components, component->number, {}, [](Component* c) { return c ? c->number : 0; });
  // Gaps spoil the search only until the end of the frame.
  if (at == components.end() || *at != component) at = std::ranges::find(components, component);
  // Leaves a gap instead of erasing, so the other entries keep their positions until Tidy.
  if (at != components.end()) *at = nullptr;
  gaps = true;
}

void World::Steps::Tidy() {
  if (!std::exchange(gaps, false)) return;
  for (auto& [order, components] : byOrder) std::erase(components, nullptr);
}

// --- objects

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
  auto* object = new SceneObject(std::move(name));
  object->above = parent;
  (parent ? parent->below : World::roots).push_back(object);
  // Must be settled before a component is added, because Enter reads it to decide whether the
  // component runs.
  object->running = !parent || parent->running;
  if (parent) object->layer = parent->layer;
  if (parent && parent->rectangle) object->Add<RectTransform>();
  return object;
}

SceneObject::~SceneObject() = default;

void SceneObject::SetLayerBelow(int value) {
  Walk([value](SceneObject& object) {
    object.layer = value;
    return true;
  });
}

void SceneObject::Attach(Component* component, const ComponentType& type) {
  // Owner and type come first: Enter and the steps it calls depend on them.
  component->owner = this;
  component->type = &type;
  if (auto* widget = dynamic_cast<Widget*>(component)) {
    RectTransform::Of(*this).Take(widget);
  } else if (auto* rect = dynamic_cast<RectTransform*>(component)) {
    rectangle = rect;
  }
  parts.push_back(component);
  if (type.fixedUpdates) World::fixedUpdates.Add(component, type.order);
  if (type.updates) World::updates.Add(component, type.order);
  if (type.lateUpdates) World::lateUpdates.Add(component, type.order);
  if (World::assemblies) {
    World::assembled.push_back(component);
  } else {
    World::Enter(component);
  }
}

Component* SceneObject::Add(const ComponentType& type) {
  Component* component = type.create();
  Attach(component, type);
  return component;
}

Assembly::Assembly() { ++World::assemblies; }

Assembly::~Assembly() {
  // Assemblies nest: with two open, closing the inner one leaves the count at 1 and only the outer
  // one enters the components.
  if (--World::assemblies) return;
  // The list is emptied before the walk, so components attached by an OnCreated step cannot
  // disturb it; they enter directly or wait for a newly opened Assembly.
  for (auto& component : std::exchange(World::assembled, {})) {
    if (component) World::Enter(component);
  }
}

void SceneObject::active(bool value) {
  on = value;
  UpdateActive();
}

void SceneObject::UpdateActive() {
  bool now = on && (!above || above->running);
  // An unchanged state ends the descent, since children depend on nothing above except this flag.
  if (now == running) return;
  running = now;
  Reshaped();
  // Steps may change the tree, so each list is walked through references.
  for (Ref<Component> component : std::vector<Ref<Component>>(parts.begin(), parts.end())) {
    // If a step switches the object back, the nested call has already handled its components, so
    // the rest of this pass is skipped.
    if (!component || running != now) continue;
    if (!now) component->StopTasks();
    if (component) World::SetRunning(component, now && component->on);
  }
  for (Ref<SceneObject> child : std::vector<Ref<SceneObject>>(below.begin(), below.end())) {
    if (child) child->UpdateActive();
  }
}

void SceneObject::parent(SceneObject* value, Keep keep) {
  // Refuses a parent that is the object itself or lies below it, which would close a loop in the
  // tree.
  if (value == above || value == this || (value && value->IsBelow(this))) return;
  // World values are read while the old parent is still linked; afterwards they would be computed
  // through the new one.
  Matrix before = world();
  Vector3 placeBefore = position();
  Quaternion turnBefore = rotation();
  Reshaped();
  std::erase(above ? above->below : World::roots, this);
  above = value;
  if (above && above->rectangle) RectTransform::Of(*this);
  (above ? above->below : World::roots).push_back(this);
  Moved();
  if (keep == Keep::WorldPlace) {
    auto length = [](const Matrix& m, int column) {
      return Vector3{m.m[column], m.m[column + 1], m.m[column + 2]}.length();
    };
    const Matrix& around = above ? above->world() : Matrix{};
    for (auto [axis, column] : {std::pair{&Vector3::x, 0}, {&Vector3::y, 4}, {&Vector3::z, 8}}) {
      // Divides the old world length of each axis by the parent's: 6 under a parent of 2 gives a
      // size of 3. A parent length of zero leaves the size as it was.
      if (float outer = length(around, column)) size.*axis = length(before, column) / outer;
    }
    rotation(turnBefore);
    position(placeBefore);
  }
  Reshaped();
  UpdateActive();
}

int SceneObject::siblingIndex() const {
  auto& siblings = above ? above->below : World::roots;
  return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::siblingIndex(int value) {
  auto& siblings = above ? above->below : World::roots;
  std::erase(siblings, this);
  // Clamped after the erase, so the count excludes this object: moving A in A, B, C to 5 gives 2,
  // the end.
  siblings.insert(siblings.begin() + std::clamp<int>(value, 0, static_cast<int>(siblings.size())), this);
  Reshaped();
}

// An object is not below itself, so callers that need to include it compare separately.
bool SceneObject::IsBelow(const SceneObject* ancestor) const {
  for (const SceneObject* at = above; at; at = at->above) {
    if (at == ancestor) return true;
  }
  return false;
}

void SceneObject::Walk(FunctionView<bool(SceneObject&)> visit) {
  // Returning false skips what lies below this object, not its siblings. The index loop below lets
  // a visit append children.
  if (!visit(*this)) return;
  for (size_t i = 0; i < below.size(); ++i) below[i]->Walk(visit);
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const SceneObject* at = this;
  while (at && !path.empty()) {
    // For "Arm/Hand" the first round takes "Arm" and drops four characters, the second takes
    // "Hand" to the end. An empty path returns this object, a missing piece null.
    size_t slash = std::min(path.find('/'), path.size());
    auto child =
        std::ranges::find(at->below, path.substr(0, slash), [](SceneObject* o) { return std::string_view(o->title); });
    at = child == at->below.end() ? nullptr : *child;
    path.remove_prefix(std::min(slash + 1, path.size()));
  }
  return const_cast<SceneObject*>(at);
}

// Goes depth first, so a match deep under the first child wins over a later direct child.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
  for (SceneObject* child : below) {
    if (child->title == name) return child;
    if (SceneObject* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

SceneObject* SceneObject::FindAnywhere(std::string_view name) {
  for (SceneObject* root : World::roots) {
    if (root->title == name) return root;
    if (SceneObject* found = root->FindBelow(name)) return found;
  }
  return nullptr;
}

// --- the place in space

void SceneObject::localPosition(Vector3 value) {
  if (!rectangle && place == value) return;
  if (rectangle) {
    Vector3 before = localPosition();
    // Shifts the anchored offset by the difference: going from x 10 to 25 adds 15.
    rectangle->anchored += {value.x - before.x, value.y - before.y};
  }
  place = value;
  Moved();
}

Vector3 SceneObject::PlaceOfRectangle() const {
  rectangle->Settle();
  return place;
}

void SceneObject::Moved() {
  SpreadMove();
  if (rectangle) rectangle->Repaint();
}

void SceneObject::SpreadMove() {
  if (moved && (!rectangle || rectangle->stale)) return;  // then everything below knows already
  // Reports only the change from unmoved to moved, so repeated moves without a read of world() add
  // one entry.
  if (!std::exchange(moved, true) && reportsMoves) World::moved.push_back(this);
  if (rectangle) rectangle->stale = true;
  for (SceneObject* child : below) child->SpreadMove();
}

void SceneObject::Reshaped() {
  if (rectangle) rectangle->Relayout();
}

const Matrix& SceneObject::world() const {
  if (moved) {
    toWorld = Matrix::Place(localPosition(), turn, size);
    // Brings the parent up to date before clearing this object's flag. SpreadMove depends on this:
    // below a moved object nothing may count as current.
    if (above) toWorld = above->world() * toWorld;
    moved = false;
  }
  return toWorld;
}

void SceneObject::position(Vector3 value) { localPosition(above ? above->ToLocal(value) : value); }
Quaternion SceneObject::rotation() const { return above ? above->rotation() * turn : turn; }
void SceneObject::rotation(Quaternion value) { localRotation(above ? above->rotation().Inverse() * value : value); }

// --- the end

void World::Leave(std::vector<Component*>& components) {
  for (Component* component : components) component->StopTasks();
  // Goes through the whole group stage by stage, so all are disabled before the first OnDestroyed.
  // Clearing the created flag before that step keeps a nested Destroy from repeating it.
  for (Component* component : components) SetRunning(component, false);
  for (Component* component : components) {
    if (std::exchange(component->created, false)) Guarded(*component, [](Component& c) { c.OnDestroyed(); });
  }
  for (Component* component : components) component->StopTasks();  // what these steps started
}

void Destroy(SceneObject* object) {
  if (!object || object->dying) return;
  object->Reshaped();
  std::erase(object->above ? object->above->below : World::roots, object);
  object->above = nullptr;
  // What the last steps add below is destroyed in the next round.
  std::vector<SceneObject*> gone;
  // Leave clears the created flags, so each round collects only newcomers. If an OnDestroyed step
  // adds a component, round two handles it and a round that finds none ends the loop.
  for (bool more = true; more;) {
    std::vector<Component*> leaving;
    more = false;
    object->Walk([&](SceneObject& at) {
      if (!std::exchange(at.dying, true)) gone.push_back(&at);
      for (Component* component : at.parts) {
        if (component->created) leaving.push_back(component);
      }
      return true;
    });
    more = !leaving.empty();
    World::Leave(leaving);
  }
  // Generations end after all last steps have run, so the group can still reach one another during
  // them.
  for (SceneObject* at : gone) {
    at->running = false;
    for (Component* component : at->parts) World::Bury(component);
    at->EndLife();
    World::graveyard.push_back(at);
  }
}

void Destroy(Component* component) {
  if (!component) return;
  std::vector<Component*> leaving{component};
  World::Leave(leaving);
  SceneObject& object = component->object();
  if (!std::erase(object.parts, component)) return;  // its last steps have destroyed it already
  if (auto* widget = dynamic_cast<Widget*>(component)) object.rectangle->Drop(widget);
  World::Bury(component);
}

void World::Bury(Component* component) {
  const ComponentType& type = *component->type;
  if (type.fixedUpdates) fixedUpdates.Remove(component, type.order);
  if (type.updates) updates.Remove(component, type.order);
  if (type.lateUpdates) lateUpdates.Remove(component, type.order);
  // References die now, but the memory stays, so a step that destroys its own component can still
  // return.
  component->EndLife();
  graveyard.push_back(component);
}

void DestroyAfter(SceneObject* object, double seconds) {
  World::doomed.emplace_back(frameClock.gameTime + seconds, object);
}

void World::DestroyDue() {
  // Due objects are collected first, because their last steps may call DestroyAfter and change the
  // list. With game time 10 and a delay of 2.5, an entry falls due at 12.5.
  std::vector<Ref<SceneObject>> due;
  std::erase_if(doomed, [&](auto& entry) {
    if (entry.first > frameClock.gameTime) return false;
    due.push_back(entry.second);
    return true;
  });
  for (auto& object : due) Destroy(object.get());
}

void World::FreeMemory() {
  // Destructors may bury more.
  for (size_t i = 0; i < graveyard.size(); ++i) delete graveyard[i];
  graveyard.clear();
}

}  // namespace engine
