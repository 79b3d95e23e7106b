#pragma once

/// Finds the parts of a template by name ("#Icon") or path ("Frame/#Icon"), and their components. What is missing is
/// null, also when the search starts at null.
class ViewUtil {
  /// Searches start at an object or at a component's object.
  struct Start {
    SceneObject* object;
    Start(SceneObject* object) : object(object) {}
    Start(const Component* component) : object(component ? &component->object() : nullptr) {}
    template <class T>
    Start(const Ref<T>& ref) : Start(ref.get()) {}
  };

 public:
  /// By the path from the start, step by step; an empty name is the start itself.
  static SceneObject* GetChild(Start start, std::string_view name = {});
  /// At any depth. A path names the object's parents, which may lie above the start.
  static SceneObject* FindChild(Start start, std::string_view name, bool isSelf = false);
  /// At any depth, or by the path from the start when the name is empty or begins with "/".
  static SceneObject* FindReference(Start start, std::string_view name);
  /// The first one that has the component; `isAutoAdd` adds it to the first one of that name when none has.
  template <class T>
  static T* FindReference(Start start, std::string_view name, bool isAutoAdd = false) {
    T* found = Direct(name) ? GetComponent<T>(start, name) : FindComponent<T>(start, name);
    SceneObject* place = found || !isAutoAdd ? nullptr : FindReference(start, name);
    return place ? place->Add<T>() : found;
  }
  template <class T>
  static T* FindComponent(Start start, std::string_view name, bool isSelf = false) {
    T* found = nullptr;
    Search(start.object, name, isSelf, [&](SceneObject& object) { return (found = object.Get<T>()) != nullptr; });
    return found;
  }

  // Here and below, `name` is a path from the start as for `GetChild`.
  template <class T>
  static T* GetComponent(Start start, std::string_view name = {}) {
    SceneObject* target = GetChild(start, name);
    return target ? target->Get<T>() : nullptr;
  }
  template <class T>
  static T* GetComponentOrAdd(Start start, std::string_view name = {}) {
    SceneObject* target = GetChild(start, name);
    return target ? target->GetOrAdd<T>() : nullptr;
  }
  /// Those below the target come in the order of the tree, the target's own first.
  template <class T>
  static std::vector<T*> GetComponentsInChildren(Start start, std::string_view name = {},
                                                 bool includeNonActive = false) {
    SceneObject* target = GetChild(start, name);
    if (!target) return {};
    return target->GetAllBelow<T>(includeNonActive ? Inactive::Include : Inactive::Skip);
  }
  template <class T>
  static std::vector<T*> GetComponentsInChildrenIgnoreSelf(Start start, std::string_view name = {},
                                                           bool includeNonActive = false) {
    auto found = GetComponentsInChildren<T>(start, name, includeNonActive);
    std::erase_if(found, [target = GetChild(start, name)](T* one) { return &one->object() == target; });
    return found;
  }
  template <class T>
  static T* GetComponentInParentIgnoreSelf(Start start, std::string_view name = {}) {
    SceneObject* target = GetChild(start, name);
    return target && target->parent() ? target->parent()->GetAbove<T>() : nullptr;
  }

  static void RemoveAllChildren(Start start, std::string_view name = {});
  static void DestroyAllChildren(Start start, std::string_view name = {});

  /// Says what could not be found where.
  static std::string CreateExceptionMessage(const SceneObject* obj, std::string_view name,
                                            std::optional<std::string_view> optional = {});

 private:
  static bool Direct(std::string_view name) { return name.empty() || name.starts_with('/'); }
  /// Hands over what bears the name, until `take` answers true.
  static bool Search(SceneObject* start, std::string_view name, bool isSelf, const Function<bool(SceneObject&)>& take);
};
