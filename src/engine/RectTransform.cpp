/*
 * Works out where the rectangles of the user interface lie from anchors, pivot and size delta, and
 * tells canvases when they have to be put together again. The setters store a value and report the
 * change; the sums wait until a size is asked for, and then the parent is settled first. A layout
 * writes through a path of its own that marks no canvas, or each layout would ask for the next
 * one.
 */
#include "engine/RectTransform.h"

#include "engine/Canvas.h"
#include "engine/Layout.h"
#include "engine/Template.h"

namespace engine {

void RectTransform::Take(Widget* widget) {
  widgets.push_back(widget);
  if (auto* found = dynamic_cast<Canvas*>(widget)) ownCanvas = found;
  if (auto* found = dynamic_cast<CanvasGroup*>(widget)) group = found;
  if (auto* found = dynamic_cast<RectMask*>(widget)) mask = found;
  if (auto* found = dynamic_cast<LayoutElement*>(widget)) element = found;
  Relayout();
}

void RectTransform::Drop(Widget* widget) {
  // Comes first, while `ownCanvas` is still set, so that a canvas that is taken away is marked
  // along with the one around it.
  Relayout();
  std::erase(widgets, widget);
  if (widget == ownCanvas) ownCanvas = nullptr;
  if (widget == group) group = nullptr;
  if (widget == mask) mask = nullptr;
  if (widget == element) element = nullptr;
}

void RectTransform::Set(Vector2& field, Vector2 value) {
  if (field == value) return;
  field = value;
  if (&field == &center) {
    for (Widget* widget : widgets) widget->Redraw();  // pictures are seen from the pivot
  }
  object().SpreadMove();
  Relayout();
}

void RectTransform::anchoredPosition(Vector2 value) {
  if (anchored == value) return;
  anchored = value;
  object().Moved();
}

void RectTransform::Fill(float left, float bottom, float right, float top) {
  Anchors({0, 0}, {1, 1});
  sizeDelta({-left - right, -bottom - top});
  // With margins of 10 on the left and 30 on the right and a pivot at 0.5, the delta is -40 and
  // the pivot moves by 10 * 0.5 - 30 * 0.5 = -10.
  anchoredPosition(Vector2{left, bottom} * (Vector2{1, 1} - center) - Vector2{right, top} * center);
}

void RectTransform::Pin(Vector2 point, Vector2 size, Vector2 offset) {
  Anchors(point, point);
  pivot(point);
  sizeDelta(size);
  anchoredPosition(offset);
}

void RectTransform::size(Axis axis, float value) {
  auto at = axis == Axis::Width ? &Vector2::x : &Vector2::y;
  Vector2 changed = delta;
  // Only the difference goes into the delta, so the share of the anchors stays as it is: 180 wide
  // with a delta of -20, set to 150, gives -50.
  changed.*at += value - size().*at;
  sizeDelta(changed);
}

void RectTransform::WorkOut() const {
  stale = false;
  Vector2 outer, outerPivot;
  // `size` settles the parent first, and so on upwards. Without a parent the outer size is zero
  // and the delta alone counts.
  if (RectTransform* around = parent()) outer = around->size(), outerPivot = around->center;
  extent = delta + (high - low) * outer;
  Vector2 pivotPlace = (low + (high - low) * center - outerPivot) * outer + anchored;
  object().place.x = pivotPlace.x;
  object().place.y = pivotPlace.y;
}

void RectTransform::Place(Axis axis, float start, float length) {
  auto at = axis == Axis::Width ? &Vector2::x : &Vector2::y;
  // Things hang on the left or the top edge, and y points up: a start of 10 and a height of 40
  // with the pivot at 0.5 give -10 - 20 = -30.
  float edge = axis == Axis::Width ? 0 : 1;
  float place = axis == Axis::Width ? start + length * center.x : -start - length * (1 - center.y);
  if (low.*at == edge && high.*at == edge && delta.*at == length && anchored.*at == place) return;
  low.*at = high.*at = edge;
  delta.*at = length;
  anchored.*at = place;
  object().SpreadMove();
}

std::array<Vector3, 4> RectTransform::worldCorners() const {
  Rect box = area();
  const Matrix& place = object().world();
  return {place.Point({box.x, box.y, 0}), place.Point({box.x, box.top(), 0}), place.Point({box.right(), box.top(), 0}),
          place.Point({box.right(), box.y, 0})};
}

Canvas* RectTransform::canvas() const {
  const RectTransform* at = this;
  while (at && !at->ownCanvas) at = at->parent();
  return at ? at->ownCanvas : nullptr;
}

Vector2 RectTransform::FromScreen(Vector2 pixels) const {
  Canvas* on = canvas();
  Vector2 place = on ? on->FromScreen(pixels) : pixels;
  Vector3 local = object().ToLocal({place.x, place.y, 0});
  return {local.x, local.y};
}

Vector2 RectTransform::ToScreen(Vector2 point) const {
  Vector3 place = object().ToWorld({point.x, point.y, 0});
  Canvas* on = canvas();
  return on ? on->ToScreen({place.x, place.y}) : Vector2{place.x, place.y};
}

void RectTransform::Relayout() {
  ++Canvas::changes;
  for (RectTransform* at = this; at;) {
    Canvas* on = at->canvas();
    if (!on) return;
    on->relayout = on->repaint = true;
    at = on == at->ownCanvas ? at->parent() : nullptr;  // a canvas that changes itself changes the one around it
  }
}

void RectTransform::Repaint() {
  ++Canvas::changes;
  for (RectTransform* at = this; at;) {
    Canvas* on = at->canvas();
    if (!on) return;
    on->repaint = true;
    at = on == at->ownCanvas ? at->parent() : nullptr;
  }
}

void RectTransform::Widgets(Template& t) {
  t.value(low, "anchorMin"), t.value(high, "anchorMax"), t.value(center, "pivot");
  t.value(delta, "sizeDelta"), t.value(anchored, "anchoredPosition");
}

}  // namespace engine
