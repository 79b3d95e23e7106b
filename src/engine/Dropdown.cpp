/*
 * Shows the chosen option of a list and lets the player pick another from a scrolling list on the
 * canvas. Open creates a blocker over the canvas, then the list and one toggle for each option; a
 * change of a toggle or a click on the blocker leads to Close, which destroys them all. Both
 * options and value pass through SetSilently, which keeps the index in range, and value raises
 * `changed` only if the index really became another.
 */
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Press.h"
#include "engine/Template.h"

namespace engine {
namespace {

/// Catches every touch beside the open list.
struct Blocker : Widget, IPointerClick {
  Event<> touched;
  bool Catches(Vector2) const override { return true; }
  void OnPointerClick(PointerEvent&) override { touched(); }
};

/// Points up.
const Sprite& Triangle() {
  static const Sprite sprite = [] {
    Bitmap bitmap(36, 24);
    for (int y = 0; y < 24; ++y) {
      for (int x = 0; x < 36; ++x) {
        // The half width grows by 0.75 for each row, and the part beyond a column's distance from
        // the center becomes its alpha. In row 11 it is 8.625, so column 9, which is 8.5 away,
        // gets 0.625 and an alpha of 159.
        float inside = (static_cast<float>(y) + 0.5f) * 0.75f - std::abs(static_cast<float>(x) - 17.5f) + 0.5f;
        // Clear pixels are white too, so smoothing at the edges mixes in no dark color.
        std::fill_n(&bitmap.pixels[(y * 36 + x) * 4], 3, uint8_t{255});
        bitmap.pixels[(y * 36 + x) * 4 + 3] = static_cast<uint8_t>(Clamp01(inside) * 255);
      }
    }
    return Sprite(std::move(bitmap));
  }();
  return sprite;
}

constexpr float rowHeight = 88 * look::px, inset = 20 * look::px;

}  // namespace

void Dropdown::options(std::vector<std::string> value) {
  choices = std::move(value);
  // Comes after the new choices are in place, because the index is clamped to their number: with 4
  // chosen and three new options it becomes 2, and `changed` is not raised.
  SetSilently(chosen);
  Close();
  Relayout();
}

void Dropdown::SetSilently(int index) {
  // The inner max keeps the upper bound at 0 when there are no choices, since std::clamp needs its
  // bounds in order.
  chosen = std::clamp(index, 0, std::max(0, static_cast<int>(choices.size()) - 1));
  if (caption) caption->text(choices.empty() ? "" : choices[chosen]);
  Redraw();
}

void Dropdown::value(int index) {
  int before = chosen;
  SetSilently(index);
  // Compares after clamping, so asking for 9 while the last of three options is chosen raises
  // nothing.
  if (chosen != before) changed(chosen);
}

void Dropdown::Open() {
  if (open() || choices.empty() || !IsInteractable()) return;
  Canvas* canvas = rect().canvas();
  if (!canvas) return;
  controlUsed(*this);
  blocker = CreateBlocker(canvas->object());
  list = CreateDropdownList(canvas->object());
  for (auto& over : {blocker, list}) over->GetOrAdd<LayoutElement>()->ignoreLayout(true);  // it may be a page's row
  PlaceList(canvas->object());
  items.clear();
  for (int i = 0; i < static_cast<int>(choices.size()); ++i) {
    Toggle* item = CreateItem(*list);
    item->object().name(choices[i]);
    if (auto* label = item->object().GetBelow<Label>(Inactive::Include)) label->text(choices[i]);
    // Marked silently and before the handler is added, so showing the current option doesn't count
    // as a choice.
    item->SetSilently(i == chosen);
    // The new state is ignored: switching the current option off closes the list as well, and
    // value then finds nothing changed. Close comes first, so handlers of `changed` run after the
    // list has been taken down.
    item->changed.Add(this, [this, i](bool) {
      Close();
      value(i);
    });
    items.push_back(item);
  }
  items[chosen]->Select();
  if (auto* view = list->Get<ScrollView>()) view->Show(items[chosen]->rect());
  Redraw();
}

void Dropdown::Close() {
  if (!open()) return;
  // The items are taken out of the member before any is destroyed, and one that is already gone is
  // skipped.
  for (auto& item : std::exchange(items, {})) {
    if (item) DestroyItem(item.get());
  }
  DestroyDropdownList(list.get());
  DestroyBlocker(blocker.get());
  list = blocker = nullptr;
  // Gives the selection back to the control, as Open had moved it to an item.
  if (activeAndEnabled()) Select();
  Redraw();
}

SceneObject* Dropdown::CreateBlocker(SceneObject& canvas) {
  auto* object = SceneObject::Create("Blocker", &canvas);
  RectTransform::Of(*object).Fill();
  object->Add<Blocker>()->touched.Add(this, &Dropdown::Close);
  return object;
}

// Nests the content in a masked viewport in the panel. PlaceList and CreateItem rely on the rect
// and on the ScrollView with its content set.
SceneObject* Dropdown::CreateDropdownList(SceneObject& canvas) {
  auto* object = SceneObject::Create("Dropdown List", &canvas);
  auto* content = SceneObject::Create("Content", object);
  object->Add<Image>()->look("panel");
  auto* view = object->Add<ScrollView>();
  auto* window = SceneObject::Create("Viewport", object);
  window->rect()->Fill(4, inset / 2, 4, inset / 2);
  window->Add<RectMask>();
  content->parent(window);
  // Tied to the top edge over the full width, with the pivot at the top, so the content grows
  // downwards as rows come in.
  content->rect()->Anchors({0, 1}, {1, 1});
  content->rect()->pivot({0.5f, 1});
  content->rect()->sizeDelta({});
  content->rect()->anchoredPosition({});
  content->Add<VerticalLayout>();
  content->Add<ContentSizeFitter>()->vertical(ContentSizeFitter::Fit::Wanted);
  view->content = content->rect();
  view->viewport = window->rect();
  return object;
}

void Dropdown::PlaceList(SceneObject& canvas) {
  // Below the control where there is room, else above it.
  auto corners = rect().worldCorners();
  Vector3 low = canvas.ToLocal(corners[0]), high = canvas.ToLocal(corners[2]);
  Rect around = canvas.rect()->area();
  // At most five rows show, and the rest is scrolled to. Three options want 3 * 88 + 20 = 284 px,
  // where the 20 are the viewport's margins.
  float wanted = rowHeight * static_cast<float>(std::min<size_t>(choices.size(), 5)) + 2 * inset / 2;
  // The 24 are a gap of 12 to the control and 12 to the canvas's edge.
  float below = low.y - around.y - 24, above = around.top() - high.y - 24;
  // If neither side has enough room, the larger one wins and the list shrinks to it: wanting 460
  // with 200 below and 300 above, it opens upwards, 300 high.
  bool down = below >= wanted || below >= above;
  RectTransform& place = *list->rect();
  place.Pin({0.5f, 0.5f}, {high.x - low.x, std::min(wanted, std::max(below, above))});
  // The pivot lies on the edge that faces the control, so the height extends away from it.
  place.pivot({0, down ? 1.f : 0.f});
  place.anchoredPosition(Vector2{low.x, down ? low.y - 12 : high.y + 12} - around.center());
}

Toggle* Dropdown::CreateItem(SceneObject& list) {
  auto* object = SceneObject::Create("Item", &list.Get<ScrollView>()->content->object());
  auto* item = object->Add<Toggle>();
  item->look("option");
  object->Add<LayoutElement>()->wanted({-1, rowHeight});
  auto* label = SceneObject::Create("Label", object)->Add<Label>();
  label->rect().Fill(64 * look::px, 0, inset, 0);
  return item;
}

void Dropdown::Measure(Axis axis, Wish& wish) {
  if (axis == Axis::Height) return wish.Raise(72 * look::px);
  wish.wanted = std::max(wish.wanted, 316 * look::px);
}

void Dropdown::Draw(DrawList& list) {
  Selectable::Draw(list);
  Rect box = rect().area();
  bool lit = shown() != State::Off;
  // With a caption label, SetSilently has already put the text there.
  if (!caption && !choices.empty()) {
    TextLayout text;
    text.Set(choices[chosen], {.size = look::text,
                               .color = lit ? look::bone : look::off,
                               .bold = true,
                               .wrap = false,
                               .smallest = look::note,
                               .row = TextRow::Middle});
    // The text ends 48 px before the right edge and the arrow starts 38 px before it, which leaves
    // a gap of 10.
    text.Fit({box.x + inset, box.y, box.width - 3 * inset - 8 * look::px, box.height});
    text.Draw(list);
  }
  Vector2 size{18 * look::px, 12 * look::px};
  float right = box.right() - inset - size.x, low = box.center().y - size.y / 2;
  // A negative height turns the triangle upside down on the same spot, so it points down while
  // closed.
  Rect arrow = open() ? Rect{right, low, size.x, size.y} : Rect{right, low + size.y, size.x, -size.y};
  list.Picture(arrow, Triangle(), lit ? look::lamp : look::off);
}

void Dropdown::Widgets(Template& t) {
  Selectable::Widgets(t);
  t.value(choices, "options"), t.value(chosen, "value"), t.optional(caption, "caption");
}

}  // namespace engine
