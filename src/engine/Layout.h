#pragma once
#include "engine/RectTransform.h"

namespace engine {

/// Sets the places of everything below a rectangle: all widths before all heights, so that a text knows how wide it is
/// when it says how high it wants to be.
class LayoutPass {
 public:
  static void Run(RectTransform& root);

 private:
  static void Measure(RectTransform& at, Axis axis);
  static void Arrange(RectTransform& at, Axis axis);

  friend class LayoutGroup;
  static void Place(RectTransform& child, Axis axis, float start, float length) { child.Place(axis, start, length); }
  static LayoutElement* Element(RectTransform& child) { return child.element; }
};

/// Space left free inside a rectangle.
struct Padding {
  float left = 0, right = 0, top = 0, bottom = 0;
  bool operator==(const Padding&) const = default;
  float before(Axis axis) const { return axis == Axis::Width ? left : top; }
  float both(Axis axis) const { return axis == Axis::Width ? left + right : top + bottom; }
};

/// What an object asks of the layout it stands in, instead of what its widgets ask. Below 0: not set.
class LayoutElement : public Widget {
 public:
  virtual bool ignoreLayout() const { return ignored; }
  void ignoreLayout(bool value) { Resized(ignored, value); }
  Vector2 least() const { return smallest; }
  void least(Vector2 value) { Resized(smallest, value); }
  /// The size it takes while there is room.
  Vector2 wanted() const { return preferred; }
  void wanted(Vector2 value) { Resized(preferred, value); }
  /// Its share of the room that is left.
  Vector2 grow() const { return share; }
  void grow(Vector2 value) { Resized(share, value); }

  void Override(Axis axis, Wish& wish) const;
  void Widgets(Template& t) override;

 private:
  bool ignored = false;
  Vector2 smallest{-1, -1}, preferred{-1, -1}, share{-1, -1};
};

/// Arranges the active children of its object.
class LayoutGroup : public Widget {
 public:
  const Padding& padding() const { return edges; }
  void padding(Padding value) { Resized(edges, value); }
  /// Where children stand that leave room: 0 left or top, 1 right or bottom.
  Vector2 align() const { return place; }
  void align(Vector2 value) { Resized(place, value); }
  void Widgets(Template& t) override;

 protected:
  std::vector<RectTransform*> Children() const;
  static void Place(RectTransform& child, Axis axis, float start, float length) {
    LayoutPass::Place(child, axis, start, length);
  }
  Padding edges;
  Vector2 place;
};

/// Children one after the other. Across, they fill the room, unless they ask for a size of their own.
class LinearLayout : public LayoutGroup {
 public:
  float spacing() const { return gap; }
  void spacing(float value) { Resized(gap, value); }
  bool reversed() const { return backwards; }
  void reversed(bool value) { Resized(backwards, value); }
  /// Every child gets a share of the room that is left.
  bool expand() const { return stretched; }
  void expand(bool value) { Resized(stretched, value); }

  void Measure(Axis axis, Wish& wish) override;
  void PlaceChildren(Axis axis) override;
  void Widgets(Template& t) override;

 protected:
  explicit LinearLayout(Axis along) : along(along) {}

 private:
  float ShareOf(const Wish& part) const;
  float GapBehind(const Wish& part) const;  ///< none behind what is empty, like a label without a text
  Wish Sum(const std::vector<RectTransform*>& children) const;  ///< with the gaps

  Axis along;
  float gap = 0;
  bool backwards = false, stretched = false;
};
class HorizontalLayout : public LinearLayout {
 public:
  HorizontalLayout() : LinearLayout(Axis::Width) { place = {0, 0.5f}; }
};
class VerticalLayout : public LinearLayout {
 public:
  VerticalLayout() : LinearLayout(Axis::Height) {}
};

/// Cells of one size, line after line.
class GridLayout : public LayoutGroup {
 public:
  Vector2 cellSize() const { return cell; }
  void cellSize(Vector2 value) { Resized(cell, value); }
  Vector2 spacing() const { return gap; }
  void spacing(Vector2 value) { Resized(gap, value); }
  /// 0: as many as there is room for.
  int columns() const { return fixedColumns; }
  void columns(int value) { Resized(fixedColumns, value); }

  void Measure(Axis axis, Wish& wish) override;
  void PlaceChildren(Axis axis) override;
  void Widgets(Template& t) override;

 private:
  int ColumnsFor(float width, int count) const;
  Vector2 cell{100, 100}, gap;
  int fixedColumns = 0;
};

/// Makes its object as large as its content asks for.
class ContentSizeFitter final : public Widget {
 public:
  enum class Fit : uint8_t { Free, Least, Wanted };
  Fit horizontal() const { return wide; }
  void horizontal(Fit value) { Resized(wide, value); }
  Fit vertical() const { return high; }
  void vertical(Fit value) { Resized(high, value); }

  void FitSelf(Axis axis) override;
  void Widgets(Template& t) override;

 private:
  Fit wide = Fit::Free, high = Fit::Free;
};

/// Keeps its object's width in a fixed proportion to its height.
class AspectFitter final : public Widget {
 public:
  enum class Mode : uint8_t { Free, HeightFollowsWidth, WidthFollowsHeight, InsideParent, AroundParent };
  Mode mode() const { return way; }
  void mode(Mode value) { Resized(way, value); }
  float ratio() const { return proportion; }
  void ratio(float value) { Resized(proportion, value); }

  void FitSelf(Axis axis) override;
  void Widgets(Template& t) override;

 private:
  Mode way = Mode::InsideParent;
  float proportion = 1;
};

}  // namespace engine
