#pragma once
#include "engine/SceneObject.h"

namespace engine {

/// What a widget is to its screen, given once in base classes.
enum WidgetRole : uint8_t {
  NoRole,
  Backdrop,  ///< lies behind, over the whole screen
  Frame,     ///< the window: later widgets stand inside it
  Title,
  Cancel,  ///< leaves without doing anything
};

/// What can be done with a reference without knowing its class.
struct ReferenceType {
  const ComponentType* component;           ///< null for objects and interfaces
  bool (*bind)(void* field, SceneObject&);  ///< to the first of its class on this object; false when there is none
  SceneObject* (*object)(const void* field);
};
/// The same for a value.
struct ValueType {
  void (*copy)(void* to, const void* from);
  bool (*read)(void* to, std::string_view text);  ///< null for what no layout file can give
};
/// And for several references.
struct ListType {
  size_t (*size)(const void* list);
  void (*resize)(void* list, size_t size);  ///< null when the size is fixed
  void* (*at)(void* list, size_t index);
};

// How values stand in layout files; false when the text is something else.
bool ReadValue(bool& value, std::string_view text);
bool ReadValue(int& value, std::string_view text);
bool ReadValue(float& value, std::string_view text);
bool ReadValue(std::string& value, std::string_view text);
bool ReadValue(Color& value, std::string_view text);
bool ReadValue(Vector2& value, std::string_view text);

namespace detail {
template <class T>
bool BindReference(void* field, SceneObject& object) {
  auto& reference = *static_cast<Ref<T>*>(field);
  if constexpr (std::is_same_v<T, SceneObject>) {
    reference = &object;
  } else {
    reference = object.Get<T>();
  }
  return reference.alive();
}
template <class T>
SceneObject* ObjectOf(const void* field) {
  T* target = static_cast<const Ref<T>*>(field)->get();
  if constexpr (std::is_same_v<T, SceneObject>) {
    return target;
  } else {
    auto* component = dynamic_cast<Component*>(target);
    return component ? &component->object() : nullptr;
  }
}
template <class T>
constexpr const ComponentType* CreatableType() {
  if constexpr (std::is_base_of_v<Component, T>) {
    return componentType<T>.create ? &componentType<T> : nullptr;
  } else {
    return nullptr;
  }
}
template <class T>
constexpr auto Reader() -> bool (*)(void*, std::string_view) {
  if constexpr (std::is_enum_v<T>) {
    return [](void* to, std::string_view text) {
      int number = 0;
      bool fine = ReadValue(number, text);
      if (fine) *static_cast<T*>(to) = static_cast<T>(number);
      return fine;
    };
  } else if constexpr (requires(T & value) { ReadValue(value, std::string_view()); }) {
    return [](void* to, std::string_view text) { return ReadValue(*static_cast<T*>(to), text); };
  } else {
    return nullptr;
  }
}
template <class L>
constexpr auto Resizer() -> void (*)(void*, size_t) {
  if constexpr (requires(L & list) { list.resize(1); }) {
    return [](void* list, size_t size) { static_cast<L*>(list)->resize(size); };
  } else {
    return nullptr;
  }
}
}  // namespace detail

template <class T>
constexpr ReferenceType referenceType{detail::CreatableType<T>(), &detail::BindReference<T>, &detail::ObjectOf<T>};
template <class T>
constexpr ValueType valueType{[](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                              detail::Reader<T>()};
template <class L>
constexpr ListType listType{[](const void* list) { return static_cast<const L*>(list)->size(); }, detail::Resizer<L>(),
                            [](void* list, size_t index) -> void* { return &(*static_cast<L*>(list))[index]; }};

/// The fields that a component's `Widgets` names. Layout files, plain screens and copies all go by this list.
class Template {
 public:
  explicit Template(Component& component) { component.Widgets(*this); }

  /// A widget below the component, which a layout file must have.
  template <class T>
  void operator()(Ref<T>& field, const char* name, WidgetRole role = NoRole) {
    Add({&field, name, &referenceType<T>, nullptr, nullptr, role, true});
  }
  template <class T>
  void optional(Ref<T>& field, const char* name, WidgetRole role = NoRole) {
    Add({&field, name, &referenceType<T>, nullptr, nullptr, role});
  }
  /// A widget that stands on the component's own object.
  template <class T>
  void own(Ref<T>& field, const char* name) {
    Add({&field, name, &referenceType<T>, nullptr, nullptr, NoRole, true, true});
  }
  /// Several widgets of one name. `plain` is how many a screen without a layout file makes, unless the size is fixed.
  template <class L>
  void list(L& fields, const char* name, int plain = 3, WidgetRole role = NoRole) {
    using T = std::remove_pointer_t<decltype(fields[0].get())>;
    Add({&fields, name, &referenceType<T>, nullptr, &listType<L>, role, true, false, plain});
  }
  /// A number, text, colour or anything else that can be assigned.
  template <class T>
  void value(T& field, const char* name) {
    Add({&field, name, nullptr, &valueType<T>, nullptr});
  }

  struct Field {
    void* address;
    const char* name;
    const ReferenceType* reference;  ///< null for values
    const ValueType* value;
    const ListType* list;  ///< null for single ones
    WidgetRole role = NoRole;
    bool required = false, own = false;
    int plain = 0;
  };
  std::vector<Field> fields;

  /// Gives a layout file's `key="…"` its wording; set by the text store.
  static inline Function<std::string(const std::string& key)> wording;

 private:
  void Add(const Field& field) { fields.push_back(field); }
};

/// The screen or part of a screen that this component names, from assets/ui/<path>.xml or, without such a file, put
/// together plainly. The file's root element is the component's own object. An element's tag is its shape:
///
///     box, row, column, grid, label, image, icon, picture, button, input, slider, toggle, dropdown, scroll, mask,
///     cutout, dialog (a window; `title` names its title), backdrop (what lies behind a dialog)
///
/// `name` ties it to a declared field, whose class is known from there. All measures are the look's pixels. In a row,
/// column, grid or scroll: width, height, grow (a share of the room that is left). Elsewhere: left, right, top, bottom
/// (the edges that it holds on to, and how far from them), width, height; without any of these it fills its parent.
/// Also: look (a frame or sprite), color, hidden; gap, pad, align, row for what holds others, cell for a grid; text or
/// key, font, bold, italic, align, row, outline, wrap for texts; and whatever the widget's own `Widgets` names, such as
/// characterLimit="12".
Component* BuildUI(std::string_view path, SceneObject* parent, const ComponentType& type, bool wholeScreen);

/// A part of a screen, such as a row of a list.
template <std::derived_from<Component> T>
T* CreateUI(std::string_view path, SceneObject* parent = nullptr) {
  return static_cast<T*>(BuildUI(path, parent, componentType<T>, false));
}
/// Without a component of its own: only from a layout file, and null without one.
SceneObject* CreateUI(std::string_view path, SceneObject* parent = nullptr);
/// A screen that fills its parent and keeps its changes to itself.
template <std::derived_from<Component> T>
T* CreatePanelUI(std::string_view path, SceneObject* parent) {
  return static_cast<T*>(BuildUI(path, parent, componentType<T>, true));
}

/// What is wrong with the layout file of a screen: required widgets that it lacks, names that nothing asks for. Empty
/// without a file.
std::vector<std::string> LayoutProblems(std::string_view path, const ComponentType& type);

}  // namespace engine
