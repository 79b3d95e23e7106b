/*
 * Lets scroll views stand inside others, and adds one kind that tracks items and one that snaps to
 * pages. At the start of a drag NestedScrollRect decides whether it belongs to this view or to the
 * outer ones, and its Exec methods return whether the view itself took part. The two derived views
 * build isDragged on that answer. ScrollTo sets targetPosition, and OnUpdate lets Glide carry the
 * content there while no drag runs.
 */
#include "ui/widgets/NestedScrollRect.h"

#include "ui/framework/UIExtension.h"

namespace {

/// Every view around it hears of the gesture.
template <class Handler>
void TellParents(const SceneObject& object, void (Handler::*call)(PointerEvent&), PointerEvent& event) {
  UIExtension::DoParentEventSystemHandler<Handler>(object, [&](Handler& handler) { (handler.*call)(event); });
}

}  // namespace

// --- NestedScrollRect

void NestedScrollRect::Widgets(Template& t) {
  ScrollView::Widgets(t);
  t.value(isNested, "isNested"), t.value(bothAxis, "bothAxis");
}

void NestedScrollRect::OnPotentialDrag(PointerEvent& event) {
  if (isNested) TellParents(object(), &IPotentialDrag::OnPotentialDrag, event);
  ScrollView::OnPotentialDrag(event);
}

bool NestedScrollRect::OnBeginDragExec(PointerEvent& event) {
  Vector2 way = event.position - event.pressPosition;
  float x = std::abs(way.x), y = std::abs(way.y);
  // The choice holds for the whole gesture. A view that doesn't scroll sideways hands over a move
  // of 30 across and 5 down; equal amounts stay here.
  routeToParent = isNested && ((!horizontal && x > y) || (!vertical && x < y));
  if (isNested && (bothAxis || routeToParent)) TellParents(object(), &IBeginDrag::OnBeginDrag, event);
  if (routeToParent) return false;
  enablePointerId = event.id;
  ScrollView::OnBeginDrag(event);
  return true;
}

bool NestedScrollRect::OnDragExec(PointerEvent& event) {
  if ((isNested && bothAxis) || routeToParent) TellParents(object(), &IDrag::OnDrag, event);
  if (routeToParent || !Follows(event)) return false;
  ScrollView::OnDrag(event);
  return true;
}

bool NestedScrollRect::OnEndDragExec(PointerEvent& event) {
  if ((isNested && bothAxis) || routeToParent) TellParents(object(), &IEndDrag::OnEndDrag, event);
  if (routeToParent || !Follows(event)) return false;
  ScrollView::OnEndDrag(event);
  // With no pointer kept, this view ignores later drag events until a new gesture begins.
  enablePointerId.reset();
  return true;
}

void NestedScrollRect::Glide(std::optional<Vector2>& target, float smoothness, float near) {
  // Each frame covers a share of what is left: smoothness 10 and a frame of 0.02 seconds give a
  // fifth. The steps shrink as they go, so near decides when to jump the rest. The caller must
  // have set the target.
  Vector2 there = Lerp(content->anchoredPosition(), *target, smoothness * frameClock.realDelta);
  bool arrived = Distance(there, *target) < near;
  SetContentPosition(arrived ? *target : there);
  if (!arrived) return;
  target.reset();
  StopMovement();
}

// --- IndexScrollRect

void IndexScrollRect::Widgets(Template& t) {
  NestedScrollRect::Widgets(t);
  t.list(children, "children"), t.value(axis, "axis"), t.value(smoothness, "smoothness");
}
void IndexScrollRect::pageIndex(int32_t value) {
  if (std::exchange(page, value) != value) onIndexChanged(value);
}

void IndexScrollRect::ScrollTo(int32_t index) {
  if (isDragged) return;
  StopMovement();
  pageIndex(index);
  Vector2 item, here = content->anchoredPosition();
  if (index >= 0 && static_cast<size_t>(index) < children.size()) item = children[index]->anchoredPosition();
  // The content moves against the item: one at x 300 comes to the start when the content stands at
  // -300.
  targetPosition = axis == Axis::Horizontal ? Vector2{-item.x, here.y} : Vector2{here.x, -item.y};
}

void IndexScrollRect::OnPotentialDrag(PointerEvent& event) {
  NestedScrollRect::OnPotentialDrag(event);
  // A touch alone stops the glide, even before it becomes a drag.
  targetPosition.reset();
}
void IndexScrollRect::OnBeginDrag(PointerEvent& event) { isDragged |= OnBeginDragExec(event); }
void IndexScrollRect::OnEndDrag(PointerEvent& event) { isDragged &= !OnEndDragExec(event); }
void IndexScrollRect::OnUpdate() { !isDragged&& targetPosition ? Glide(targetPosition, smoothness, 1) : UpdateIndex(); }

void IndexScrollRect::UpdateIndex() {
  if (children.empty()) return;
  bool across = axis == Axis::Horizontal;
  float view = across ? window().width() : window().height();
  Vector2 position = normalizedPosition();
  float scrolled = across ? (content->width() - view) * position.x : (content->height() - view) * (1 - position.y);
  // Finds the first item that lies at least a tenth of the view past the start; the one before it
  // is the current page. With items at 0, 100 and 200, a view of 300 and 80 scrolled, the item at
  // 200 is found and the page is 1. When none is found, the last item counts. The children must be
  // listed in order of place.
  auto beyond = std::ranges::find_if(children, [&](auto& item) {
    Vector2 place = item->anchoredPosition();
    return scrolled <= (across ? place.x : -place.y) - view * 0.1f;
  });
  pageIndex(std::max(0, static_cast<int32_t>(beyond - children.begin()) - 1));
}

// --- SnapScrollRect

void SnapScrollRect::Widgets(Template& t) {
  NestedScrollRect::Widgets(t);
  t.value(hPageNum, "hPageNum"), t.value(vPageNum, "vPageNum");
  t.value(smoothness, "smoothness"), t.value(scrollWeight, "scrollWeight");
}
void SnapScrollRect::hIndex(int32_t value) {
  int32_t before = std::exchange(horizontalPage, value);
  if (before != value) onPageChangedH(before, value);
}
void SnapScrollRect::vIndex(int32_t value) {
  int32_t before = std::exchange(verticalPage, value);
  if (before != value) onPageChangedV(before, value);
}

Vector2 SnapScrollRect::SnapPosition() const {
  Vector2 place = content->anchoredPosition();
  // Page 2 with a view 300 wide gives -600. An axis without pages keeps its place.
  if (horizontal && hPageNum > 0) place.x = -hPerPage() * static_cast<float>(horizontalPage);
  if (vertical && vPageNum > 0) place.y = -vPerPage() * static_cast<float>(verticalPage);
  return place;
}

void SnapScrollRect::ScrollTo(int32_t x, int32_t y, bool force) {
  if (isDragged && !force) return;
  // Ends a drag that was overruled by force, so that letting go doesn't replace the new target.
  isDragged = false;
  StopMovement();
  hIndex(x), vIndex(y);
  targetPosition = SnapPosition();
}
void SnapScrollRect::ScrollToImmediate(int32_t x, int32_t y) {
  hIndex(x), vIndex(y);
  content->anchoredPosition(SnapPosition());
  targetPosition.reset();
  StopMovement();
}

void SnapScrollRect::OnBeginDrag(PointerEvent& event) {
  if (!OnBeginDragExec(event)) return;
  targetPosition.reset();
  isDragged = true;
  beginDragPosition = event.position;
}
void SnapScrollRect::OnDrag(PointerEvent& event) {
  float way = event.position.x - beginDragPosition.x;
  // The event is put back to where the drag began rather than dropped, so content already moved
  // the allowed way returns too.
  if ((isBlockSnapRight && way > 0) || (isBlockSnapLeft && way < 0)) event.position = beginDragPosition;
  OnDragExec(event);
}
void SnapScrollRect::OnEndDrag(PointerEvent& event) {
  if (!OnEndDragExec(event) || !isDragged) return;
  Vector2 here = content->anchoredPosition();
  if (horizontal && hPageNum > 0) hIndex(Turned(here.x, hPerPage(), horizontalPage, hPageNum));
  if (vertical && vPageNum > 0) vIndex(Turned(here.y, vPerPage(), verticalPage, vPageNum));
  targetPosition = SnapPosition();
  isDragged = false;
  StopMovement();
}
int32_t SnapScrollRect::Turned(float position, float perPage, int32_t index, int32_t pages) const {
  // Measures the distance from the present page in pages. With 300 per page, page 1 and a weight
  // of 0.1, a position of -345 gives 0.15 and turns to page 2, while -320 gives 0.07 and stays.
  // One drag turns one page at most, and the first and last page are the limits.
  float way = position / -perPage - static_cast<float>(index);
  if (way >= scrollWeight) return std::min(index + 1, pages - 1);
  return way <= -scrollWeight ? std::max(index - 1, 0) : index;
}
void SnapScrollRect::OnUpdate() {
  if (!isDragged && targetPosition) Glide(targetPosition, smoothness, 10);
}
