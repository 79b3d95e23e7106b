#pragma once
#include <map>
#include <vector>

#include "engine/SceneObject.h"

namespace engine {

/// What the frame loop knows of all objects and components. Only the engine uses it.
class World {
 public:
  /// Components that have one kind of step: by order, then by creation. Gaps are closed between rounds.
  class Steps {
   public:
    void Add(Component* component, int order);
    void Remove(Component* component, int order);
    template <class Step>
    void Run(Step step) {
      for (auto& [order, components] : byOrder) {
        for (size_t i = 0; i < components.size(); ++i) {
          Component* component = components[i];
          if (component && component->running && component->started) Guarded(*component, step);
        }
      }
      Tidy();
    }

   private:
    void Tidy();
    std::map<int, std::vector<Component*>> byOrder;
    bool gaps = false;
  };

  /// An exception that leaves a step is logged, and the frame goes on.
  template <class Step>
  static void Guarded(Component& component, Step step) {
    try {
      step(component);
    } catch (...) {
      detail::LogLostError(std::current_exception());
    }
  }

  static const ComponentType& TypeOf(const Component& component) { return *component.type; }
  static void Enter(Component* component);  ///< OnCreated, and OnEnabled where the object is active
  static void SetRunning(Component* component, bool running);
  static void Leave(std::vector<Component*>& components);
  /// Takes an object whose components wait for their OnCreated out of the world: it is there to be copied.
  static void MakeTemplate(SceneObject* object);
  static void RunFirstSteps();
  static void Bury(Component* component);  ///< its references test false; its memory goes at the end of the frame
  static void FreeMemory();
  static void DestroyDue();

  static inline std::vector<SceneObject*> roots;
  static Steps fixedUpdates, updates, lateUpdates;
  static inline std::vector<Ref<SceneObject>> moved;  ///< those that report it, since the physics last looked
  static inline std::vector<Ref<Component>> unstarted;
  static inline std::vector<Object*> graveyard;
  static inline std::vector<std::pair<double, Ref<SceneObject>>> doomed;
  static inline int assemblies = 0;
  static inline std::vector<Ref<Component>> assembled;
  static inline uint64_t created = 0;
};

}  // namespace engine
