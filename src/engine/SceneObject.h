#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/Function.h"
#include "engine/Math.h"

namespace engine {

class RectTransform;

/// Whether a search also looks at objects that are not active.
enum class Inactive : bool { Skip, Include };

/// A node of the scene: a place in space, children, and components that give it behaviour.
class SceneObject final : public Object {
 public:
  /// Without a parent it is a root of the current scene.
  static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
  /// A copy of the whole subtree. What its components' `Widgets` name is carried over; everything else starts fresh.
  SceneObject* Copy(SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& name() const { return title; }
  void name(std::string value) { title = std::move(value); }
  std::string tag;
  int layer = 0;
  void SetLayerBelow(int value);

  /// Its own switch, and whether it and everything above it is on.
  bool activeSelf() const { return on; }
  bool active() const { return running; }
  void active(bool value);

  /// A root object that survives lets scene changes pass over it.
  void SurviveScenes() { keeps = true; }
  bool survives() const { return keeps; }

  // --- the tree
  SceneObject* parent() const { return above; }
  enum class Keep : bool { LocalPlace, WorldPlace };
  void parent(SceneObject* value, Keep keep = Keep::LocalPlace);
  const std::vector<SceneObject*>& children() const { return below; }
  int siblingIndex() const;
  void siblingIndex(int value);
  void ToFront() { siblingIndex(INT32_MAX); }
  void ToBack() { siblingIndex(0); }
  bool IsBelow(const SceneObject* ancestor) const;
  /// Calls `visit` for the object and everything below it, depth first; false from `visit` skips what is below.
  void Walk(FunctionView<bool(SceneObject&)> visit);
  /// A child by path ("Frame/Title"), or null.
  SceneObject* Find(std::string_view path) const;
  /// The first object of that name below this one, depth first, or null.
  SceneObject* FindBelow(std::string_view name) const;
  static SceneObject* FindAnywhere(std::string_view name);

  // --- components
  template <std::derived_from<Component> T, class... Args>
  T* Add(Args&&... args) {
    auto* component = new T(std::forward<Args>(args)...);
    Attach(component, componentType<T>);
    return component;
  }
  Component* Add(const ComponentType& type);
  /// By type, base type or interface; null when there is none.
  template <class T>
  T* Get() const {
    for (Component* component : parts) {
      if (auto* found = dynamic_cast<T*>(component)) return found;
    }
    return nullptr;
  }
  template <class T>
  T* GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
  }
  template <class T>
  std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) {
    std::vector<T*> found;
    Walk([&](SceneObject& object) {
      if (inactive == Inactive::Skip && !object.active()) return false;
      for (Component* component : object.parts) {
        if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
      }
      return true;
    });
    return found;
  }
  template <class T>
  T* GetBelow(Inactive inactive = Inactive::Skip) {
    T* found = nullptr;
    Walk([&](SceneObject& object) {
      if (found || (inactive == Inactive::Skip && !object.active())) return false;
      found = object.Get<T>();
      return !found;
    });
    return found;
  }
  /// On this object or the nearest one above it.
  template <class T>
  T* GetAbove() const {
    for (const SceneObject* at = this; at; at = at->above) {
      if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
  }
  const std::vector<Component*>& components() const { return parts; }

  // --- the place in space
  Vector3 localPosition() const { return rectangle ? PlaceOfRectangle() : place; }
  void localPosition(Vector3 value);
  Quaternion localRotation() const { return turn; }
  void localRotation(Quaternion value) {
    if (turn != value) turn = value, Moved();
  }
  Vector3 localScale() const { return size; }
  void localScale(Vector3 value) {
    if (size != value) size = value, Moved();
  }
  Vector3 position() const { return world().Point({}); }
  void position(Vector3 value);
  Quaternion rotation() const;
  void rotation(Quaternion value);
  Vector3 forward() const { return rotation() * Vector3{0, 0, 1}; }
  Vector3 right() const { return rotation() * Vector3{1, 0, 0}; }
  Vector3 up() const { return rotation() * Vector3{0, 1, 0}; }
  /// From this object's space into the world's.
  const Matrix& world() const;
  Vector3 ToWorld(Vector3 point) const { return world().Point(point); }
  Vector3 ToLocal(Vector3 point) const { return world().Inverse().Point(point); }

  /// From now on the object stands in `World::moved` whenever it has moved.
  void ReportMoves() { reportsMoves = true; }

  /// The rectangle of an object of the user interface, else null.
  RectTransform* rect() const { return rectangle; }

 private:
  friend class Component;
  friend class RectTransform;
  friend class World;
  friend void Destroy(SceneObject*);
  friend void Destroy(Component*);
  explicit SceneObject(std::string name) : title(std::move(name)) {}
  void Attach(Component* component, const ComponentType& type);
  void Moved();
  void SpreadMove();
  void Reshaped();
  Vector3 PlaceOfRectangle() const;
  void UpdateActive();

  std::string title;
  SceneObject* above = nullptr;
  std::vector<SceneObject*> below;
  std::vector<Component*> parts;
  RectTransform* rectangle = nullptr;
  mutable Vector3 place;  // of a rectangle: worked out when it is asked for
  Vector3 size{1, 1, 1};
  Quaternion turn;
  mutable Matrix toWorld;
  mutable bool moved = true;
  bool on = true, running = false, keeps = false, dying = false, reportsMoves = false;
};

/// Complete when it returns: everything below has left the scene, its tasks have ended, and all references test false.
void Destroy(SceneObject* object);
void Destroy(Component* component);
/// The same after some game time.
void DestroyAfter(SceneObject* object, double seconds);

/// While it exists, new components wait for their OnCreated, so that a whole tree can be tied together first.
class Assembly {
 public:
  Assembly();
  ~Assembly();
  Assembly(const Assembly&) = delete;
};

}  // namespace engine
