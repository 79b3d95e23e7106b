#pragma once
#include "core/TypeName.h"

/// A component of which there is one for the whole run. It is made when it is first asked for, on an object of its own
/// that scene changes leave alone. Should another one be made, it takes the place of the first.
template <class T>
class SingletonBehaviour : public Component {
 public:
  static T* instance() {
    if (!registered) Create();
    return registered.get();
  }
  static bool hasInstance() { return registered.alive(); }
  /// Destroys the instance and its whole object.
  static void Release() {
    if (registered) Destroy(&registered->object());
  }

  /// A class with steps of its own at this point calls this first.
  void OnCreated() override {
    Ref<T> before = std::exchange(registered, static_cast<T*>(this));
    if (before && before != registered) Destroy(static_cast<Component*>(before.get()));
  }

 private:
  static void Create() {
    auto* object = SceneObject::Create(TypeName<T>());
    object->SurviveScenes();
    object->template Add<T>();
  }
  static inline Ref<T> registered;
};

/// A place for tasks to run on.
class TaskHostManager : public Component {};
