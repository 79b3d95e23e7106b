#pragma once
#include "engine/Camera.h"
#include "engine/RectTransform.h"

namespace engine {

/// Lays out and draws the rectangles below it, as a whole and only when something in it changed. A root is as large as
/// the screen; a canvas under another keeps a screen's changes to itself, and is laid out for itself.
class Canvas final : public Widget {
 public:
  /// Units that every screen shows at least. 1.5 units are a pixel of the look's measures.
  static constexpr Vector2 reference{1920, 1080};

  /// Of the canvases without a parent: drawn by a camera, or, without one, above everything.
  static Canvas* Create(const std::string& name, Camera* camera = nullptr);
  Camera* camera() const { return eye; }
  void camera(Camera* value);
  bool isRoot() const { return !rect().parent(); }
  Canvas& root();
  /// In the order in which they are drawn.
  static const std::vector<Canvas*>& roots();

  /// Pixels for each unit.
  float scale();
  Vector2 FromScreen(Vector2 pixels);
  Vector2 ToScreen(Vector2 point);
  /// Fractions of the screen that nothing hides.
  static Rect safeArea();

  /// Lays out what has changed, and tells whether anything had. The frame loop does it; code that needs new sizes at
  /// once may call it.
  bool LayOut();
  static void LayOutAll();
  /// Puts the drawing together where something changed, and draws it.
  void Refresh();
  void Show();

  /// Objects at this point of the screen that catch touches, the topmost first.
  static std::vector<SceneObject*> AllAt(Vector2 pixels);
  static SceneObject* At(Vector2 pixels);
  /// Rises whenever something is marked as changed.
  static inline uint64_t changes = 0;

  int drawCalls() const;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  friend class RectTransform;
  struct Look {
    float alpha = 1;
    bool clipped = false;
    Rect clip;
    Vector2 shift;  // where a point is drawn: shift + scale * point
    float scale = 1;
    Look In(Rect opening) const;
    Look Shrunk(Vector2 middle, float by) const;
    bool operator==(const Look&) const = default;
  };
  void FitScreen();
  void Collect(RectTransform& at, Look look);
  void Add(const DrawList& list, RectTransform& at, const Look& look);
  /// `point` as the parent sees it.
  void FindAt(RectTransform& at, Vector2 point, std::vector<SceneObject*>& found, bool all);

  /// A stretch of the drawing, and the canvas that lies on it.
  struct Layer {
    std::unique_ptr<DrawBatch> batch;
    Ref<Canvas> above;
  };
  std::vector<Layer> layers;
  size_t used = 0;
  DrawList above;  // scratch for what lies above children
  Look inherited;
  Ref<Camera> eye;
  bool relayout = true, repaint = true;
  Vector2 laidOut;
  uint32_t textures = 0;
  float pixels = 0;
  bool refill = false;
};

/// Fades, switches off or lets touches through everything at and below its object.
class CanvasGroup final : public Widget {
 public:
  float alpha() const { return opacity; }
  void alpha(float value) { Redrawn(opacity, value); }
  bool interactable() const { return usable; }
  void interactable(bool value) { usable = value; }
  bool blocksRaycasts = true;
  bool ignoreParentGroups = false;
  void Widgets(Template& t) override;

 private:
  float opacity = 1;
  bool usable = true;
};

/// Shows and lets touch only what lies inside its rectangle.
class RectMask final : public Widget {
 public:
  /// Left, bottom, right, top: what is cut off inside the rectangle.
  Vector4 padding() const { return edges; }
  void padding(Vector4 value) { Redrawn(edges, value); }
  Rect opening() const;
  void Widgets(Template& t) override;

 private:
  Vector4 edges{};
};

/// Keeps its rectangle inside the part of the screen that nothing hides.
class SafeArea final : public Widget {
 public:
  void FitSelf(Axis axis) override;
};

/// Covers the whole screen, also where its parent keeps to the safe area.
class FullScreen final : public Widget {
 public:
  void FitSelf(Axis axis) override;
};

}  // namespace engine
