#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// A scroll view inside another: gestures along the axis that it doesn't scroll move the outer one. It follows only the
/// finger that began the gesture. Nothing uses it yet.
class NestedScrollRect : public ScrollView {
 public:
  NestedScrollRect() { handsOn = false; }
  bool isNested = false;
  bool bothAxis = false;  ///< the outer views hear of every gesture

  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override { OnBeginDragExec(event); }
  void OnDrag(PointerEvent& event) override { OnDragExec(event); }
  void OnEndDrag(PointerEvent& event) override { OnEndDragExec(event); }
  void Widgets(Template& t) override;

 protected:
  /// True when this view took part itself.
  virtual bool OnBeginDragExec(PointerEvent& event);
  virtual bool OnDragExec(PointerEvent& event);
  virtual bool OnEndDragExec(PointerEvent& event);
  /// Moves on towards the target, and forgets it when it is there.
  void Glide(std::optional<Vector2>& target, float smoothness, float near);

 private:
  bool Follows(const PointerEvent& event) const { return enablePointerId == event.id; }
  bool routeToParent = false;
  std::optional<int32_t> enablePointerId;
};

/// A list that knows which item is at its start, and glides to any of them. Nothing uses it yet.
class IndexScrollRect : public NestedScrollRect {
 public:
  enum class Axis : uint8_t { Horizontal, Vertical } axis = Axis::Horizontal;
  std::vector<Ref<RectTransform>> children;
  float smoothness = 10;
  Event<int32_t> onIndexChanged;
  int32_t pageIndex() const { return page; }
  void pageIndex(int32_t value);
  void ScrollTo(int32_t index);

  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void UpdateIndex();
  int32_t page = 0;
  std::optional<Vector2> targetPosition;
  bool isDragged = false;
};

/// Pages as large as the view; a drag ends on one of them. Nothing uses it yet.
class SnapScrollRect : public NestedScrollRect {
 public:
  int32_t hPageNum = 3, vPageNum = 0;  ///< 0: this axis has no pages
  float smoothness = 10;
  float scrollWeight = 0.1f;  ///< the part of a page that turns it
  bool isBlockSnapLeft = false, isBlockSnapRight = false;
  Event<int32_t, int32_t> onPageChangedH, onPageChangedV;  ///< the old page and the new one
  int32_t hIndex() const { return horizontalPage; }
  void hIndex(int32_t value);
  int32_t vIndex() const { return verticalPage; }
  void vIndex(int32_t value);
  float hPerPage() const { return window().width(); }
  float vPerPage() const { return window().height(); }
  bool animationing() const { return targetPosition || isDragged; }

  void ScrollTo(int32_t x, int32_t y, bool force = false);
  void ScrollToImmediate(int32_t x, int32_t y);

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Vector2 SnapPosition() const;
  int32_t Turned(float position, float perPage, int32_t index, int32_t pages) const;
  int32_t horizontalPage = 0, verticalPage = 0;
  std::optional<Vector2> targetPosition;
  Vector2 beginDragPosition;
  bool isDragged = false;
};
