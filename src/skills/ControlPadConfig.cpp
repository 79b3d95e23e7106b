#include "skills/ControlPadConfig.h"

#include "ui/framework/CanvasManager.h"

/// What differs between the stick and the buttons.
struct ControlPadConfig::Group {
  RectTransform& rect;
  Vector2 low, high;     // of the offset
  Vector2 compensation;  // what a growing group moves, in parts of its growth
  Event<Vector2>&scaleChanged, &offsetChanged;
  Function<void(Vector2)> setScale, setOffset;
};

void ControlPadConfig::Init(ControlPad* pad) {
  controlPad = pad;
  pad->editMode(true);
  Listen(pad->touchStick()->object(), &ControlPadConfig::DragTouchStickHandle);
  Listen(pad->shortcutButtons()->object(), &ControlPadConfig::DragSkillButtonsHandle);
}

void ControlPadConfig::Listen(SceneObject& group, void (ControlPadConfig::*step)(Handle*, const PointerEvent&)) {
  for (Handle* handle : group.GetAllBelow<Handle>(Inactive::Include)) {
    for (auto* event : {&handle->onBeginDrag, &handle->onDrag, &handle->onEndDrag}) {
      event->Add(this, [this, step](Handle* dragged, const PointerEvent& pointer) { (this->*step)(dragged, pointer); });
    }
  }
}

void ControlPadConfig::Dispose() {
  if (!controlPad) return;
  for (Handle* handle : controlPad->object().GetAllBelow<Handle>(Inactive::Include)) {
    for (auto* event : {&handle->onBeginDrag, &handle->onDrag, &handle->onEndDrag}) event->Remove(this);
  }
}

void ControlPadConfig::DragTouchStickHandle(Handle* handle, const PointerEvent& event) {
  TouchStick& stick = *controlPad->touchStick();
  constexpr float most = TouchStick::OffsetMax;
  Drag({stick.rectTra(),
        {0, 0},
        {most, most},
        {-0.5f, -0.5f},
        onChangeTouchStickScale,
        onChangeTouchStickOffset,
        [&](Vector2 scale) { stick.SetScale(scale); },
        [&](Vector2 offset) { stick.SetOffset(offset); }},
       *handle, event.delta);
}

void ControlPadConfig::DragSkillButtonsHandle(Handle* handle, const PointerEvent& event) {
  ShortcutButtons& buttons = *controlPad->shortcutButtons();
  constexpr float most = ShortcutButtons::OffsetMax;
  Drag({buttons.rectTra(),
        {-most, 0},
        {0, most},
        {0.5f, -0.5f},
        onChangeSkillButtonsScale,
        onChangeSkillButtonsOffset,
        [&](Vector2 scale) { buttons.SetScale(scale); },
        [&](Vector2 offset) { buttons.SetOffset(offset); }},
       *handle, event.delta);
}

/// The middle handle moves the group. The corners scale it, and move it so that the other corner stays.
void ControlPadConfig::Drag(const Group& group, const Handle& handle, Vector2 delta) {
  using Type = Handle::Type;
  Vector2 shift = delta * CanvasManager::instance().screenToCanvasScale();
  if (shift == Vector2()) return;
  Type type = handle.type();
  if (type != Type::Center) {
    if (type == Type::UpperLeft || type == Type::LowerLeft) shift.x = -shift.x;
    if (type == Type::LowerRight || type == Type::LowerLeft) shift.y = -shift.y;
    Vector2 size = group.rect.size();
    float growth = (shift.x + shift.y) / ((size.x + size.y) / 2);
    Vector3 old = group.rect.object().localScale();
    auto grown = [&](float scale) { return std::clamp(scale + growth, TouchStick::ScaleMin, TouchStick::ScaleMax); };
    Vector2 scale{grown(old.x), grown(old.y)};
    group.scaleChanged(scale);
    group.setScale(scale);
    shift = {(scale.x - old.x) * group.compensation.x * size.x, (scale.y - old.y) * group.compensation.y * size.y};
  }
  if (shift == Vector2()) return;
  Vector2 place = group.rect.anchoredPosition() + shift;
  place = {std::clamp(place.x, group.low.x, group.high.x), std::clamp(place.y, group.low.y, group.high.y)};
  group.offsetChanged(place);
  group.setOffset(place);
}
