#pragma once
#include <array>

#include "engine/Painter.h"
#include "engine/SceneObject.h"

namespace engine {

class Canvas;
class CanvasGroup;
class LayoutElement;
class RectMask;
class Widget;

enum class Axis : uint8_t { Width, Height };

/// What an object asks of a layout along one axis.
struct Wish {
  float least = 0, wanted = 0, grow = 0;
  bool fixed = false;  ///< keeps `wanted` where a layout would fill the room across
  void Raise(float value) { least = std::max(least, value), wanted = std::max(wanted, value); }
};

/// The rectangle of an object of the user interface, in canvas units, y up. The object's place is that of the pivot,
/// seen from the parent's pivot. Every object made below a rectangle has one.
class RectTransform final : public Component {
 public:
  /// The object's rectangle, added when missing.
  static RectTransform& Of(SceneObject& object) { return *object.GetOrAdd<RectTransform>(); }

  // Where the edges hang on the parent (0 to 1), and what is added to the size between the anchors.
  Vector2 anchorMin() const { return low; }
  Vector2 anchorMax() const { return high; }
  Vector2 pivot() const { return center; }
  Vector2 sizeDelta() const { return delta; }
  Vector2 anchoredPosition() const { return anchored; }
  void anchorMin(Vector2 value) { Set(low, value); }
  void anchorMax(Vector2 value) { Set(high, value); }
  void pivot(Vector2 value) { Set(center, value); }
  void sizeDelta(Vector2 value) { Set(delta, value); }
  void anchoredPosition(Vector2 value);
  void Anchors(Vector2 min, Vector2 max) { anchorMin(min), anchorMax(max); }

  /// Fills the parent, but for these margins.
  void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0);
  /// Hangs a fixed size on one point of the parent (0 to 1), which is also the pivot.
  void Pin(Vector2 point, Vector2 size, Vector2 offset = {});

  Vector2 size() const { return Settle(), extent; }
  float width() const { return size().x; }
  float height() const { return size().y; }
  /// Whatever the anchors are.
  void size(Vector2 value) { size(Axis::Width, value.x), size(Axis::Height, value.y); }
  void size(Axis axis, float value);
  /// Seen from its own pivot.
  Rect area() const { return {-center.x * width(), -center.y * height(), width(), height()}; }
  /// Bottom left, top left, top right, bottom right.
  std::array<Vector3, 4> worldCorners() const;

  RectTransform* parent() const { return object().parent() ? object().parent()->rect() : nullptr; }
  /// The nearest canvas at or above it, or null.
  Canvas* canvas() const;
  /// A point of the screen, in pixels from the bottom left, as seen from the pivot; and back.
  Vector2 FromScreen(Vector2 pixels) const;
  Vector2 ToScreen(Vector2 point = {}) const;
  bool ContainsScreen(Vector2 pixels) const { return area().Contains(FromScreen(pixels)); }

  /// How large it is drawn, about its middle. Changes no place: a pressed control is felt where it was.
  float shownScale() const { return shown; }
  void shownScale(float value) {
    if (shown != value) shown = value, Repaint();
  }

  /// What was measured in the last layout.
  const Wish& wish(Axis axis) const { return wishes[static_cast<int>(axis)]; }
  /// Marks the canvas it lies on as changed.
  void Relayout();
  void Repaint();

  void Widgets(Template& t) override;

 private:
  friend class SceneObject;
  friend class Canvas;
  friend class LayoutPass;
  friend void Destroy(Component*);
  void Take(Widget* widget);
  void Drop(Widget* widget);
  void Set(Vector2& field, Vector2 value);
  void Settle() const {
    if (stale) WorkOut();
  }
  void WorkOut() const;
  /// What a layout does: `start` from the parent's left or top edge. Marks nothing.
  void Place(Axis axis, float start, float length);

  Vector2 low{0.5f, 0.5f}, high{0.5f, 0.5f}, center{0.5f, 0.5f}, delta{100, 100}, anchored;
  float shown = 1;
  mutable Vector2 extent;
  mutable bool stale = true;  // then everything below is stale too
  std::array<Wish, 2> wishes;

  // The object's components that the toolkit asks often.
  std::vector<Widget*> widgets;
  Canvas* ownCanvas = nullptr;
  CanvasGroup* group = nullptr;
  RectMask* mask = nullptr;
  LayoutElement* element = nullptr;
};

/// A component that is laid out and drawn.
class Widget : public Component {
 public:
  RectTransform& rect() const { return *object().rect(); }
  /// Marks the drawing, or the layout too, as changed.
  void Repaint() { rect().Repaint(); }
  void Relayout() { rect().Relayout(); }

  /// Raises what the object asks for; the children are measured already.
  virtual void Measure(Axis, Wish&) {}
  /// Sets the object's own size, then the places of its children. Whatever is above has its size by now.
  virtual void FitSelf(Axis) {}
  virtual void PlaceChildren(Axis) {}

  /// Before the object and what is below it is drawn: time to choose looks.
  virtual void Prepare() {}
  /// Its picture, in the object's own space. Asked for again after `Redraw` and when the size has changed.
  virtual void Draw(DrawList&) {}
  /// Whether its picture is cut at its rectangle.
  virtual bool Cut() const { return false; }
  /// What lies above the children; asked for whenever the canvas is put together.
  virtual void DrawAbove(DrawList&) {}
  /// Whether a touch at this point of its own space stops here.
  virtual bool Catches(Vector2) const { return false; }

  void Redraw() { drawn = false, Repaint(); }

 protected:
  /// Sets a property and marks what it changes.
  template <class T>
  void Redrawn(T& field, std::type_identity_t<T> value) {
    if (field != value) field = std::move(value), Redraw();
  }
  template <class T>
  void Resized(T& field, std::type_identity_t<T> value) {
    if (field != value) field = std::move(value), drawn = false, Relayout();
  }

 private:
  friend class Canvas;
  DrawList picture;
  Vector2 drawnSize;
  bool drawn = false;
};

}  // namespace engine
