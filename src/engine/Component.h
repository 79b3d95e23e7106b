#pragma once
#include "engine/Ref.h"
#include "engine/Task.h"

namespace engine {

class SceneObject;
class Template;

/// A behaviour of a scene object. A frame calls its steps in the order in which they stand here.
class Component : public Object {
 public:
  Component();
  ~Component() override;

  /// Once, inside the call that adds it, after its template fields are set.
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  /// Once, in the first active frame, before any update; updates don't wait for its end.
  virtual Task OnStarted() { return {}; }
  virtual void OnFixedUpdate() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}

  /// Names the fields that a template sets: a screen's widgets, a widget's properties.
  virtual void Widgets(Template&) {}

  /// Components with a lower order take their steps first.
  static constexpr int order = 0;

  SceneObject& object() const { return *owner; }
  /// Off, it takes no steps but keeps its tasks.
  bool enabled() const { return on; }
  void enabled(bool value);
  bool activeAndEnabled() const { return running; }

  /// Runs the task at once, up to its first wait. It ends with this component, or when its object becomes inactive.
  template <class T>
  TaskHandle<T> StartTask(TaskOf<T> task) {
    return StartTaskOf(this, std::move(task));
  }
  /// The same for a lambda, whose captures live as long as the task.
  template <std::invocable F>
  auto StartTask(F procedure) {
    Function<std::invoke_result_t<F&>()> kept(std::move(procedure));
    auto task = kept();
    return StartTaskOf(this, std::move(task), [kept] {});
  }
  void StopTasks();

 private:
  friend class SceneObject;
  friend class TaskRun;
  friend class World;
  friend void Destroy(SceneObject*);
  friend void Destroy(Component*);
  SceneObject* owner = nullptr;
  const struct ComponentType* type = nullptr;
  TaskRun* tasks = nullptr;
  uint64_t number = 0;  // in order of creation
  bool on = true;
  bool created = false;  // OnCreated has run
  bool running = false;  // between OnEnabled and OnDisabled
  bool started = false;  // the first step has run
};

/// What the engine knows of a component's class: how to make another, and which steps it really has.
struct ComponentType {
  Component* (*create)();  ///< null without a default constructor
  int order;
  bool starts, fixedUpdates, updates, lateUpdates;
};

namespace detail {
template <class T>
constexpr Component* (*Creator())() {
  if constexpr (std::is_default_constructible_v<T>) {
    return []() -> Component* { return new T; };
  } else {
    return nullptr;
  }
}
}  // namespace detail

// A step that a class keeps to itself can't be named here, so it counts as its own.
// clang-format off
template <class T>
constexpr ComponentType componentType = {
    detail::Creator<T>(), T::order,
    !requires { requires std::same_as<decltype(&T::OnStarted), Task (Component::*)()>; },
    !requires { requires std::same_as<decltype(&T::OnFixedUpdate), void (Component::*)()>; },
    !requires { requires std::same_as<decltype(&T::OnUpdate), void (Component::*)()>; },
    !requires { requires std::same_as<decltype(&T::OnLateUpdate), void (Component::*)()>; },
};
// clang-format on

}  // namespace engine
