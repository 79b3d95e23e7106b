#pragma once
#include "engine/Template.h"

namespace engine {

/// Builds what a component names: ties its fields to the objects below it, and adds the components that are missing
/// there.
class Binder {
 public:
  /// Adds the component and those that it asks for. Children are complete before their parents.
  Component* Add(SceneObject& object, const ComponentType& type);

 protected:
  virtual ~Binder() = default;
  virtual void Fill(Component& component, Template& fields) = 0;
  bool Bind(void* address, const ReferenceType& type, SceneObject& object);
};

/// A screen without a layout file: everything that the component names, in an order that can be used.
Component* BuildPlain(std::string_view path, SceneObject* parent, const ComponentType& type, bool wholeScreen);

/// Takes over the fields of one component that the other names too. `counterpart` tells at which object a reference of
/// the copy points.
void CopyFields(Component& from, Component& to, const Function<SceneObject*(SceneObject*)>& counterpart);

}  // namespace engine
