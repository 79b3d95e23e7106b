#pragma once
#include "skills/ControlPad.h"
#include "skills/ControlPadConfigDragHandle.h"

/// Lets the player arrange a control pad, and says what came of it.
class ControlPadConfig : public Component {
 public:
  Event<Vector2> onChangeTouchStickScale, onChangeTouchStickOffset;
  Event<Vector2> onChangeSkillButtonsScale, onChangeSkillButtonsOffset;
  void Init(ControlPad* pad);
  void Dispose();

 private:
  struct Group;
  using Handle = ControlPadConfigDragHandle;
  void Listen(SceneObject& group, void (ControlPadConfig::*step)(Handle*, const PointerEvent&));
  void Drag(const Group& group, const Handle& handle, Vector2 delta);
  void DragTouchStickHandle(Handle* handle, const PointerEvent& event);
  void DragSkillButtonsHandle(Handle* handle, const PointerEvent& event);
  Ref<ControlPad> controlPad;
};
