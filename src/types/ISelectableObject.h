#pragma once

/// Something on the field that the action button acts on.
class ISelectableObject {
 public:
  enum class Type : int32_t { InteractObject, Drop };
  virtual ~ISelectableObject() = default;
  virtual Type selectableType() const = 0;
  virtual bool selected() const = 0;
  virtual void selected(bool value) = 0;
  virtual Vector3 position() const = 0;
  /// It keeps the choice, as while it is being acted on.
  virtual bool forceSelect() const = 0;
  virtual bool hasInteractCondition() const = 0;
  virtual bool enableAutoInteract() const = 0;
  virtual float toPlayerDistSqr() const = 0;
};
