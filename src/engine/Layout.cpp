#include "engine/Layout.h"

#include "engine/Template.h"

namespace engine {
namespace {
auto Along(Axis axis) { return axis == Axis::Width ? &Vector2::x : &Vector2::y; }
}  // namespace

void LayoutPass::Run(RectTransform& root) {
  for (Axis axis : {Axis::Width, Axis::Height}) {
    Measure(root, axis);
    Arrange(root, axis);
  }
}

void LayoutPass::Measure(RectTransform& at, Axis axis) {
  for (SceneObject* child : at.object().children()) {
    if (child->activeSelf() && child->rect() && !child->rect()->ownCanvas) Measure(*child->rect(), axis);
  }
  Wish wish;
  for (Widget* widget : at.widgets) {
    if (widget->enabled()) widget->Measure(axis, wish);
  }
  if (at.element && at.element->enabled()) at.element->Override(axis, wish);
  at.wishes[static_cast<int>(axis)] = wish;
}

void LayoutPass::Arrange(RectTransform& at, Axis axis) {
  for (Widget* widget : at.widgets) {
    if (widget->enabled()) widget->FitSelf(axis);
  }
  for (Widget* widget : at.widgets) {
    if (widget->enabled()) widget->PlaceChildren(axis);
  }
  for (SceneObject* child : at.object().children()) {
    if (child->activeSelf() && child->rect() && !child->rect()->ownCanvas) Arrange(*child->rect(), axis);
  }
}

// --- what an object asks for

void LayoutElement::Override(Axis axis, Wish& wish) const {
  auto at = Along(axis);
  if (smallest.*at >= 0) wish.least = smallest.*at;
  if (preferred.*at >= 0) wish.wanted = preferred.*at, wish.fixed = true;
  if (share.*at >= 0) wish.grow = share.*at, wish.fixed = false;
  wish.wanted = std::max(wish.wanted, wish.least);
}

void LayoutElement::Widgets(Template& t) {
  t.value(ignored, "ignoreLayout"), t.value(smallest, "least"), t.value(preferred, "wanted"), t.value(share, "grow");
}

// --- groups

void LayoutGroup::Widgets(Template& t) { t.value(edges, "padding"), t.value(place, "align"); }

std::vector<RectTransform*> LayoutGroup::Children() const {
  std::vector<RectTransform*> found;
  found.reserve(object().children().size());
  for (SceneObject* child : object().children()) {
    if (!child->activeSelf() || !child->rect()) continue;
    LayoutElement* element = LayoutPass::Element(*child->rect());
    if (!element || !element->ignoreLayout()) found.push_back(child->rect());
  }
  return found;
}

void LinearLayout::Widgets(Template& t) {
  LayoutGroup::Widgets(t);
  t.value(gap, "spacing"), t.value(backwards, "reversed"), t.value(stretched, "expand");
}

float LinearLayout::ShareOf(const Wish& part) const { return stretched ? std::max(part.grow, 1.f) : part.grow; }
float LinearLayout::GapBehind(const Wish& part) const { return part.wanted > 0 || ShareOf(part) > 0 ? gap : 0; }

Wish LinearLayout::Sum(const std::vector<RectTransform*>& children) const {
  Wish sum;
  float gaps = 0;
  for (RectTransform* child : children) {
    const Wish& part = child->wish(along);
    sum.least += part.least, sum.wanted += part.wanted, sum.grow += ShareOf(part), gaps += GapBehind(part);
  }
  gaps = std::max(0.f, gaps - gap);
  sum.least += gaps, sum.wanted += gaps;
  return sum;
}

void LinearLayout::Measure(Axis axis, Wish& wish) {
  auto children = Children();
  Wish all;
  if (axis == along) {
    all = Sum(children);
  } else {
    for (RectTransform* child : children) {
      const Wish& part = child->wish(axis);
      all.least = std::max(all.least, part.least), all.wanted = std::max(all.wanted, part.wanted);
    }
  }
  wish.least = std::max(wish.least, all.least + edges.both(axis));
  wish.wanted = std::max(wish.wanted, all.wanted + edges.both(axis));
}

void LinearLayout::PlaceChildren(Axis axis) {
  auto children = Children();
  if (children.empty()) return;
  auto at = Along(axis);
  float room = rect().size().*at - edges.both(axis), start = edges.before(axis);
  if (axis != along) {
    for (RectTransform* child : children) {
      const Wish& part = child->wish(axis);
      float length = part.fixed ? std::min(part.wanted, std::max(room, part.least)) : room;
      Place(*child, axis, start + (room - length) * place.*at, length);
    }
    return;
  }
  Wish sum = Sum(children);
  // Short of room, all give way from what they want towards what they need; what is left over goes to those who grow.
  float given = sum.wanted > sum.least ? Clamp01((room - sum.least) / (sum.wanted - sum.least)) : 1;
  float left = std::max(0.f, room - sum.wanted);
  if (sum.grow <= 0) start += left * place.*at;
  if (backwards) std::ranges::reverse(children);
  for (RectTransform* child : children) {
    const Wish& part = child->wish(axis);
    float extra = sum.grow > 0 ? left * ShareOf(part) / sum.grow : 0;
    float length = part.least + (part.wanted - part.least) * given + extra;
    Place(*child, axis, start, length);
    start += length + GapBehind(part);
  }
}

void GridLayout::Widgets(Template& t) {
  LayoutGroup::Widgets(t);
  t.value(cell, "cellSize"), t.value(gap, "spacing"), t.value(fixedColumns, "columns");
}

int GridLayout::ColumnsFor(float width, int count) const {
  if (fixedColumns) return fixedColumns;
  float room = width - edges.both(Axis::Width) + gap.x + 0.01f;
  int most = std::clamp(static_cast<int>(room / std::max(1.f, cell.x + gap.x)), 1, std::max(1, count));
  int lines = (count + most - 1) / most;
  return place.x == 0.5f && lines > 0 ? (count + lines - 1) / lines : most;  // in the middle, all lines are alike
}

void GridLayout::Measure(Axis axis, Wish& wish) {
  int count = static_cast<int>(Children().size());
  if (axis == Axis::Width) {
    auto columns = static_cast<float>(fixedColumns ? fixedColumns : std::max(1, count));
    wish.least = std::max(wish.least, edges.both(axis) + (fixedColumns ? columns * (cell.x + gap.x) - gap.x : cell.x));
    wish.wanted = std::max(wish.wanted, edges.both(axis) + columns * (cell.x + gap.x) - gap.x);
  } else {
    int columns = ColumnsFor(rect().width(), count);
    auto rows = static_cast<float>((count + columns - 1) / columns);
    wish.Raise(edges.both(axis) + std::max(0.f, rows * (cell.y + gap.y) - gap.y));
  }
}

void GridLayout::PlaceChildren(Axis axis) {
  auto children = Children();
  auto at = Along(axis);
  int count = static_cast<int>(children.size()), columns = ColumnsFor(rect().width(), count);
  int lines = axis == Axis::Width ? std::min(columns, count) : (count + columns - 1) / columns;
  float length = static_cast<float>(lines) * (cell.*at + gap.*at) - gap.*at;
  float start = edges.before(axis) + (rect().size().*at - edges.both(axis) - length) * place.*at;
  for (int i = 0; i < count; ++i) {
    int line = axis == Axis::Width ? i % columns : i / columns;
    Place(*children[i], axis, start + static_cast<float>(line) * (cell.*at + gap.*at), cell.*at);
  }
}

// --- fitters

void ContentSizeFitter::FitSelf(Axis axis) {
  Fit fit = axis == Axis::Width ? wide : high;
  if (fit == Fit::Free) return;
  const Wish& wish = rect().wish(axis);
  rect().size(axis, fit == Fit::Least ? wish.least : wish.wanted);
}

void ContentSizeFitter::Widgets(Template& t) { t.value(wide, "horizontal"), t.value(high, "vertical"); }

void AspectFitter::FitSelf(Axis axis) {
  if (way == Mode::Free || proportion <= 0) return;
  Vector2 size = rect().size();
  if (way == Mode::HeightFollowsWidth) {
    if (axis == Axis::Height) rect().size(axis, size.x / proportion);
  } else if (way == Mode::WidthFollowsHeight) {
    if (axis == Axis::Width) rect().size(axis, size.y * proportion);
  } else if (RectTransform* around = rect().parent()) {
    bool wide = (around->width() > around->height() * proportion) == (way == Mode::InsideParent);
    rect().size(wide ? Vector2{around->height() * proportion, around->height()}
                     : Vector2{around->width(), around->width() / proportion});
  }
}

void AspectFitter::Widgets(Template& t) { t.value(way, "mode"), t.value(proportion, "ratio"); }

}  // namespace engine
