#include "ui/framework/Dropdowns.h"

#include "engine/Template.h"
#include "resources/UISoundManager.h"

// Their own sound comes last, for it takes the place of the one that every control has.
void FixedDropdown_Rich::OnPointerClick(PointerEvent& event) {
  onClicked();
  Dropdown::OnPointerClick(event);
  UISoundManager::PlaySound(UISoundManager::SoundType::Yes);
}
void FixedDropdown_Rich::OnSubmit(UiEvent& event) {
  Dropdown::OnSubmit(event);
  UISoundManager::PlaySound(UISoundManager::SoundType::Yes);
}
void FixedDropdown_Rich::OnCancel(UiEvent& event) {
  Dropdown::OnCancel(event);
  UISoundManager::PlaySound(UISoundManager::SoundType::No);
}

// --- ReuseDropdown

void ReuseDropdown::Park(SceneObject* object) {
  if (!object) return;
  object->active(false);
  object->parent(&this->object());
}

SceneObject* ReuseDropdown::CreateBlocker(SceneObject& canvas) {
  if (!cacheBlocker) return Dropdown::CreateBlocker(canvas);
  cacheBlocker->parent(&canvas);
  cacheBlocker->active(true);
  return cacheBlocker.get();
}
void ReuseDropdown::DestroyBlocker(SceneObject* blocker) { Park((cacheBlocker = blocker).get()); }

SceneObject* ReuseDropdown::CreateDropdownList(SceneObject& canvas) {
  if (!cacheDropdownList) return Dropdown::CreateDropdownList(canvas);
  cacheDropdownList->parent(&canvas);
  cacheDropdownList->active(true);
  return cacheDropdownList.get();
}
void ReuseDropdown::DestroyDropdownList(SceneObject* list) { Park((cacheDropdownList = list).get()); }

Toggle* ReuseDropdown::CreateItem(SceneObject& list) {
  std::erase_if(cacheDropdownItemList, [](auto& item) { return !item; });
  if (cacheDropdownItemList.empty()) return Dropdown::CreateItem(list);
  Toggle* item = cacheDropdownItemList.back().get();
  cacheDropdownItemList.pop_back();
  item->object().ToFront();
  item->object().active(true);
  return item;
}
void ReuseDropdown::DestroyItem(Toggle* item) {
  item->changed.Clear();
  item->object().active(false);
  cacheDropdownItemList.emplace_back(item);
}

// --- the grid map

void GridMapLayoutElement::Widgets(Template& t) {
  LayoutElement::Widgets(t);
  t.value(_ignoreSizeControl, "ignoreSizeControl");
  t.value(_position, "position");
  t.value(_anchor, "anchor");
}

void GridMapLayoutGroup::Widgets(Template& t) {
  LayoutGroup::Widgets(t);
  t.value(_cellCount, "cellCount");
  t.value(m_Spacing, "spacing");
}

Vector2 GridMapLayoutGroup::cellSize() const {
  Vector2 room = rect().size() - Vector2{edges.left + edges.right, edges.top + edges.bottom};
  return (room - m_Spacing * (_cellCount - Vector2{1, 1})) / _cellCount;
}

void GridMapLayoutGroup::PlaceChildren(Axis axis) {
  auto part = axis == Axis::Width ? &Vector2::x : &Vector2::y;
  float cell = cellSize().*part, step = cell + m_Spacing.*part;
  for (RectTransform* child : Children()) {
    auto* element = child->object().Get<GridMapLayoutElement>();
    if (!element) continue;
    float index = std::floor(place.*part * _cellCount.*part + element->position().*part);
    float start = (axis == Axis::Width ? edges.left : edges.top) + step * index;
    if (!element->ignoreSizeControl()) {
      Place(*child, axis, start, cell);
      continue;
    }
    float own = child->size().*part, free = cell - own;
    Place(*child, axis, start + free * (place.*part + element->anchor().*part - 0.5f), own);
  }
}

Color TweenTintColor::value() {
  auto* renderer = object().Get<MeshRenderer>();
  return renderer ? renderer->material().color : colors::black;
}
void TweenTintColor::value(Color now) {
  if (auto* renderer = object().Get<MeshRenderer>()) renderer->material().color = now;
}
