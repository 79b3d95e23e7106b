#pragma once
#include "engine/EventSystem.h"
#include "engine/Template.h"

/// A handle by which the player moves or scales a group of controls.
class ControlPadConfigDragHandle : public Component,
                                   public IPotentialDrag,
                                   public IBeginDrag,
                                   public IDrag,
                                   public IEndDrag {
 public:
  enum class Type : int32_t { Center, UpperRight, UpperLeft, LowerRight, LowerLeft };
  using Dragged = Event<ControlPadConfigDragHandle*, const PointerEvent&>;
  Type type() const { return _type; }
  Dragged onBeginDrag, onDrag, onEndDrag;

  void OnPotentialDrag(PointerEvent& event) override { event.useDragThreshold = false; }
  void OnBeginDrag(PointerEvent& event) override { onBeginDrag(this, event); }
  void OnDrag(PointerEvent& event) override { onDrag(this, event); }
  void OnEndDrag(PointerEvent& event) override { onEndDrag(this, event); }
  void Widgets(Template& t) override { t.value(_type, "_type"); }

 private:
  Type _type{};
};
