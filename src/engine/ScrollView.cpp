/*
 * Moves content inside a window by drag, wheel or call, and draws the fade and the bar that show
 * where it stands. Room tells how far the content may still shift, and SetContentPosition keeps
 * each shift within that and reports it. A drag fills `held` and `start`; OnLateUpdate measures
 * the velocity meanwhile and afterwards lets the content glide or eases it back from beyond an
 * end. With `handsOn`, gestures this view has no use for go to the scroll view around it.
 */
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Template.h"

namespace engine {

/// In place of the start of a drag: it is over, and the content may still lie beyond an end.
static constexpr Vector2 letGo{1e9f, 1e9f};

// The shifts that keep the content within its ends, from x to right() and from y to top(). A
// window from 0 to 100 with content from -150 to 150 gives y -50 and top 150: 50 back down, 150
// further up. Beyond an end the range no longer contains 0.
Rect ScrollView::Room() const {
  if (!content) return {};
  Rect view = window().area();
  auto corners = content->worldCorners();
  Vector3 low = window().object().ToLocal(corners[0]), high = window().object().ToLocal(corners[2]);
  // Content that is smaller than its window stays at the left and at the top.
  float toRight = view.x - low.x, toLeft = std::min(toRight, view.right() - high.x);
  float toBottom = view.top() - high.y, toTop = std::max(toBottom, view.y - low.y);
  return {toLeft, toBottom, toRight - toLeft, toTop - toBottom};
}

// Horizontally 0 is the left end, vertically 1 is the top. With 150 of 200 left to shift up, y is
// 0.75. Without room it reads as the left and the top.
Vector2 ScrollView::normalizedPosition() const {
  Rect room = Room();
  return {room.width > 0.5f ? Clamp01(room.right() / room.width) : 0,
          room.height > 0.5f ? Clamp01(room.top() / room.height) : 1};
}

void ScrollView::normalizedPosition(Vector2 value) {
  if (!content) return;
  // Room measures the corners as they are now, so layout comes first.
  if (Canvas* canvas = rect().canvas()) canvas->LayOut();
  Rect room = Room();
  velocity = {};
  // The reverse of the getter: with y -50, top 150 and a value of 0.25, the shift is 150 - 50 =
  // 100, which leaves 50 of 200.
  SetContentPosition(content->anchoredPosition() +
                     Vector2{room.right() - value.x * room.width, room.top() - value.y * room.height});
}

void ScrollView::Show(const RectTransform& item) {
  if (!content) return;
  if (Canvas* canvas = rect().canvas()) canvas->LayOut();
  Rect view = window().area();
  auto corners = item.worldCorners();
  Vector3 low = window().object().ToLocal(corners[0]), high = window().object().ToLocal(corners[2]);
  Vector2 way;
  // The shortest way into view: what is cut off at the left or top is aligned there, otherwise
  // what reaches past the right or bottom is. An item already inside gives 0.
  if (horizontal) way.x = low.x < view.x ? view.x - low.x : std::min(0.f, view.right() - high.x);
  if (vertical) way.y = high.y > view.top() ? view.top() - high.y : std::max(0.f, view.y - low.y);
  SetContentPosition(content->anchoredPosition() + way);
}

/// Where nothing more follows, the ring around a focused row is seen whole, as it is at the sides.
static void OpenEnds(RectTransform& window, bool above, bool below) {
  auto* mask = window.object().Get<RectMask>();
  if (!mask) return;
  float left = mask->padding()[0], right = mask->padding()[2];
  mask->padding({left, below ? left : 0, right, above ? right : 0});
}

void ScrollView::SetContentPosition(Vector2 position) {
  Vector2 here = content->anchoredPosition(), way = position - here;
  Rect room = Room();
  // Content beyond an end is pulled back in one step here, even for a shift of 0. That is why
  // stretching and easing back write to the content directly.
  way.x = horizontal ? std::clamp(way.x, room.x, room.right()) : 0;
  way.y = vertical ? std::clamp(way.y, room.y, room.top()) : 0;
  // Stands before the return below, because the ends can change while the content stays where it
  // is, as when it grows.
  OpenEnds(window(), room.y - way.y > -1, room.top() - way.y < 1);
  if (way.squaredLength() < 1e-4f) return;
  content->anchoredPosition(here + way);
  if (!moved.empty()) moved(normalizedPosition());
}

ScrollView* ScrollView::Around() const {
  // GetAbove begins with the object it is called on, so the search starts at the parent; otherwise
  // the view would find itself.
  return handsOn && object().parent() ? object().parent()->GetAbove<ScrollView>() : nullptr;
}

void ScrollView::OnPotentialDrag(PointerEvent& event) {
  // A press stops the glide, here and in the views around.
  velocity = {};
  if (ScrollView* around = Around()) around->OnPotentialDrag(event);
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  Vector2 way = event.position - event.pressPosition;
  ScrollView* around = Around();
  // Decided once for the whole drag by its stronger direction: 30 across and 10 down leaves a view
  // that only scrolls vertically. A tie counts as vertical.
  handedOn = around && !(std::abs(way.x) > std::abs(way.y) ? horizontal : vertical);
  if (handedOn) return around->OnBeginDrag(event);
  if (!content) return;
  held = true;
  grabbed = rect().FromScreen(event.position);
  // Setting `start` also replaces `letGo`, so grabbing the content again ends the easing back.
  start = before = content->anchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (ScrollView* around = Around(); handedOn && around) return around->OnDrag(event);
  if (!held || !content) return;
  // Reckoned from the start of the drag, not from the last event, so rounding and clamping don't
  // add up.
  Vector2 here = content->anchoredPosition(), way = start + rect().FromScreen(event.position) - grabbed - here;
  Rect room = Room();
  // Beyond its ends the content follows only a little.
  auto past = [](float way, float least, float most) {
    return most - least < 0.5f ? 0 : (way - std::clamp(way, least, most)) * 0.3f;
  };
  SetContentPosition(here + way);
  // Pulled 50 beyond the top, the content stops at the end and then gets 15 more. `room` must be
  // the one from before the move, since `way` starts there too.
  Vector2 more{horizontal ? past(way.x, room.x, room.right()) : 0, vertical ? past(way.y, room.y, room.top()) : 0};
  content->anchoredPosition(content->anchoredPosition() + more);
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (ScrollView* around = Around(); handedOn && around) around->OnEndDrag(event);
  // Only a drag this view held itself leads to easing back.
  if (held) start = letGo;
  handedOn = held = false;
}

void ScrollView::OnScroll(PointerEvent& event) {
  Rect room = Room();
  // When everything fits along the main axis, the wheel serves the view around.
  bool full = vertical ? room.height < 1 : room.width < 1;
  if (ScrollView* around = Around(); full && around) return around->OnScroll(event);
  if (!content) return;
  Vector2 way = vertical ? Vector2{event.scroll.x, -event.scroll.y} : Vector2{event.scroll.y + event.scroll.x, 0};
  SetContentPosition(content->anchoredPosition() + way * wheelStep);
}

void ScrollView::OnLateUpdate() {
  if (!content) return;
  float seconds = frameClock.realDelta;
  Vector2 here = content->anchoredPosition();
  if (held) {
    // A moving average: at 60 frames a second each frame counts for about a sixth, so one jerk
    // before release doesn't set the glide. Without elapsed time there is nothing to divide by.
    if (inertia && seconds > 0) velocity = Lerp(velocity, (here - before) / seconds, seconds * 10);
    before = here;
    return;
  }
  if (velocity != Vector2{}) {
    // `deceleration` is the share of the velocity left after a second, whatever the frame rate.
    velocity *= std::pow(deceleration, seconds);
    if (velocity.length() < 10) velocity = {};
  }
  if (start == letGo) {
    Rect room = Room();
    // The shift to the nearest allowed place, 0 when already inside. At 60 frames a second a fifth
    // of it is covered per frame; the last unit is left to SetContentPosition.
    Vector2 back{std::clamp(0.f, room.x, room.right()), std::clamp(0.f, room.y, room.top())};
    if (back.length() > 1) {
      velocity = {};
      return content->anchoredPosition(here + back * std::min(seconds * 12, 1.f));
    }
    start = {};
  }
  SetContentPosition(here + velocity * seconds);  // also back inside, after the content has become smaller
}

void ScrollView::Measure(Axis axis, Wish& wish) {
  if (content && axis == Axis::Height) wish.Raise(std::min(content->wish(axis).wanted, tallest));
}

void ScrollView::PlaceChildren(Axis axis) {
  if (!content || !sizesContent) return;
  auto at = axis == Axis::Width ? &Vector2::x : &Vector2::y;
  bool scrolls = axis == Axis::Width ? horizontal : vertical;
  float room = window().size().*at;
  // Along a scrolling axis the content fills at least the window: in 300, a wish of 200 gives 300
  // and one of 500 gives 500. Across it, the window's size is final.
  content->size(axis, scrolls ? std::max(room, content->wish(axis).wanted) : room);
}

/// At the foot of the view: of the panel around or behind it, which is darker below, or of the page.
static Color ColorBehind(const RectTransform& view) {
  Vector3 foot = view.worldCorners()[0];
  auto board = [foot](const SceneObject& object) -> std::optional<Color> {
    auto* image = object.Get<Image>();
    if (!image || !image->sprite() || image->sprite()->border().none()) return {};
    auto corners = object.rect()->worldCorners();
    float height = corners[1].y - corners[0].y, place = height > 0 ? (foot.y - corners[0].y) / height : -1;
    if (place < 0 || place > 1 || foot.x < corners[0].x || foot.x > corners[3].x) return {};
    return Lerp(look::boardBelow, look::board, place);
  };
  // Goes outwards level by level. An earlier sibling lies over the parent and a later one over
  // that, so the last match counts; the innermost level with a match wins.
  for (const SceneObject *inner = &view.object(), *around; (around = inner->parent()); inner = around) {
    std::optional<Color> found = board(*around);
    for (const SceneObject* earlier : around->children()) {
      if (earlier == inner) break;
      if (auto lies = earlier->active() ? board(*earlier) : std::nullopt) found = lies;
    }
    if (found) return *found;
  }
  return look::ground;
}

void ScrollView::DrawAbove(DrawList& list) {
  Rect room = Room(), box = rect().area();
  if (!content || !vertical || room.height < 1) return;
  // The last row fades while there are more.
  float fade = 56 * look::px, more = Clamp01(room.top() / fade);
  Color below = more > 0 ? ColorBehind(rect()) : look::ground;
  list.Box({box.x, box.y, box.width, fade}, Paint(below.WithAlpha(0), below.WithAlpha(0.85f * more)));
  if (!showBar) return;
  // Right beside what it scrolls.
  Rect track{box.right() + 3 * look::px, box.y, 6 * look::px, box.height};
  // The handle is to the track as the window is to the content: 300 high with 600 of room gives
  // 300 * 300 / 900 = 100. The minimum keeps it visible in long lists.
  float length = std::max(box.height * box.height / (box.height + room.height), 40 * look::px);
  list.Box(track, look::raisedBelow, Corners::Rounded(4));
  list.Box({track.x, box.y + (box.height - length) * normalizedPosition().y, track.width, length}, look::brass,
           Corners::Rounded(4));
}

// SceneObject::Copy carries over what is named here, so a setting left out starts fresh in a copy.
void ScrollView::Widgets(Template& t) {
  t.optional(content, "content"), t.optional(viewport, "viewport");
  t.value(horizontal, "horizontal"), t.value(vertical, "vertical"), t.value(inertia, "inertia");
  t.value(handsOn, "handsOn"), t.value(sizesContent, "sizesContent");
  t.value(showBar, "showBar"), t.value(wheelStep, "wheelStep"), t.value(tallest, "tallest");
}

}  // namespace engine
