#pragma once
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Mesh.h"
#include "engine/Tween.h"

/// The usual pulldown, with sounds.
class FixedDropdown_Rich : public Dropdown {
 public:
  Function<void()> onClicked;
  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(UiEvent& event) override;
  void OnCancel(UiEvent& event) override;
};
using FixedDropdown = Dropdown;

/// Keeps its list and rows for the next opening. Nothing uses it yet.
class ReuseDropdown : public Dropdown {
 protected:
  SceneObject* CreateBlocker(SceneObject& canvas) override;
  void DestroyBlocker(SceneObject* blocker) override;
  SceneObject* CreateDropdownList(SceneObject& canvas) override;
  void DestroyDropdownList(SceneObject* list) override;
  Toggle* CreateItem(SceneObject& list) override;
  void DestroyItem(Toggle* item) override;

 private:
  void Park(SceneObject* object);
  Ref<SceneObject> cacheBlocker, cacheDropdownList;
  std::vector<Ref<Toggle>> cacheDropdownItemList;
};

/// The cell of a grid map in which an object stands. Nothing uses it yet.
class GridMapLayoutElement : public LayoutElement {
 public:
  bool ignoreSizeControl() const { return _ignoreSizeControl; }
  void ignoreSizeControl(bool value) { Resized(_ignoreSizeControl, value); }
  Vector2 position() const { return _position; }
  void position(Vector2 value) { Resized(_position, value); }
  /// Where an object that keeps its size stands in its cell: 0 left or top, 1 right or bottom.
  Vector2 anchor() const { return _anchor; }
  void anchor(Vector2 value) { Resized(_anchor, value); }
  void Widgets(Template& t) override;

 private:
  bool _ignoreSizeControl = false;
  Vector2 _position, _anchor;
};

/// Divides its rectangle into cells and places each child in the cell that it names. Nothing uses it yet.
class GridMapLayoutGroup : public LayoutGroup {
 public:
  Vector2 cellCount() const { return _cellCount; }
  void cellCount(Vector2 value) { Resized(_cellCount, value); }
  Vector2 spacing() const { return m_Spacing; }
  void spacing(Vector2 value) { Resized(m_Spacing, value); }
  Vector2 cellSize() const;
  void PlaceChildren(Axis axis) override;
  void Widgets(Template& t) override;

 private:
  Vector2 _cellCount{100, 100}, m_Spacing;
};

/// Changes the colour of a mesh. Nothing uses it yet.
class TweenTintColor : public TweenOf<TweenTintColor, Color> {
 public:
  Color value() override;
  void value(Color now) override;
};
