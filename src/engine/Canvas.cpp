/*
 * Lays out, draws and searches trees of rectangles. Loop::layout runs LayOutAll(), which marks a
 * canvas for repainting once it was laid out again. Later a camera's `drawn` or Window::overlay
 * calls Show(); its Refresh() has Collect() fill the batches anew if something changed, and then
 * the layers are drawn in order. A nested canvas keeps its own batches and is shown between its
 * parent's layers. `all` serves layout, while `screens` holds the drawing order, which touches
 * search backwards.
 */
#include "engine/Canvas.h"

#include "engine/EventSystem.h"
#include "engine/Font.h"
#include "engine/Layout.h"
#include "engine/Template.h"
#include "engine/Window.h"

namespace engine {
namespace {

std::vector<Canvas*> all, screens;

// The statics subscribe once, however many canvases call this.
void HookIntoFrame() {
  static Subscription layout = Loop::layout.Listen(&Canvas::LayOutAll);
  static Subscription resized = Window::resized.Listen([] {
    for (Canvas* canvas : all) canvas->Relayout();
  });
}

// Takes two opposite corners, so the rectangle must not stand at a slant. Mirrored scales are
// covered: corners at x = 30 and 10 give x = 10 and width 20.
Rect BoundsInWorld(const RectTransform& rect, Rect box) {
  const Matrix& place = rect.object().world();
  Vector3 a = place.Point({box.x, box.y, 0}), b = place.Point({box.right(), box.top(), 0});
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

}  // namespace

Canvas* Canvas::Create(const std::string& name, Camera* camera) {
  auto* canvas = SceneObject::Create(name)->Add<Canvas>();
  if (camera) canvas->camera(camera);
  return canvas;
}

void Canvas::OnCreated() {
  HookIntoFrame();
  all.push_back(this);
  if (!isRoot()) return;
  screens.push_back(this);
  camera(nullptr);
  EventSystem::current();
}

void Canvas::OnDestroyed() {
  std::erase(all, this);
  std::erase(screens, this);
}

void Canvas::camera(Camera* value) {
  // Both possible subscriptions go first, so that a canvas is not drawn from two places.
  if (eye) eye->drawn.Remove(this);
  Window::overlay.Remove(this);
  eye = value;
  auto draw = [this] {
    if (activeAndEnabled()) Show();
  };
  if (value) {
    value->drawn.Add(this, draw);
  } else {
    Window::overlay.Add(this, draw);
  }
  // Cameras draw first; what belongs to none lies above everything.
  std::erase(screens, this);
  // `eye` is already set here, and this canvas is out of the list. With a camera it goes before
  // the first canvas that has none: A with a camera and B without become A, this, B.
  screens.insert(value ? std::ranges::find_if(screens, [](Canvas* c) { return !c->eye; }) : screens.end(), this);
  FitScreen();
}

const std::vector<Canvas*>& Canvas::roots() { return screens; }

Canvas& Canvas::root() {
  Canvas* at = this;
  while (RectTransform* around = at->rect().parent()) {
    Canvas* next = around->canvas();
    if (!next) break;
    at = next;
  }
  return *at;
}

// --- the screen

namespace {
Vector2 ScreenSize(Canvas& canvas) {
  if (Camera* camera = canvas.camera()) return camera->pixels();
  return Window::size();
}
}  // namespace

float Canvas::scale() {
  // The tighter direction decides. A screen of 2400 by 1080 fits 1.25 and 1 times, so 1 counts; if
  // 0.95 of its height is free, a unit is 0.95 pixels, and the free 1026 pixels still show 1080
  // units.
  Vector2 screen = ScreenSize(root()), fit = screen / reference;
  Rect free = safeArea();  // what nothing hides still shows the reference's units
  return std::min(fit.x, fit.y) * (screen.x < 2 * screen.y ? free.width : free.height);
}

void Canvas::FitScreen() {
  if (!isRoot()) return;
  float pixels = scale();
  // A window without a size has scale 0, which can't be divided by; the rectangle then keeps its
  // last size.
  if (pixels > 0) rect().sizeDelta(ScreenSize(*this) / pixels);
}

// Units count from the middle of the screen, pixels from its corner: on 1920 by 1080, pixel (960,
// 540) is the point (0, 0).
Vector2 Canvas::FromScreen(Vector2 pixels) { return (pixels - ScreenSize(root()) / 2) / scale(); }
Vector2 Canvas::ToScreen(Vector2 point) { return point * scale() + ScreenSize(root()) / 2; }

Rect Canvas::safeArea() {
  Rect free = Window::safeArea();
  Vector2 all = Window::size();
  if (all.x >= all.y) {  // both sides keep as much room as the one with the notch
    // With 2400 pixels, free from 100 to 2360, the gaps are 100 and 40. Both sides get 100, which
    // leaves 2200.
    free.x = std::max(free.x, all.x - free.right());
    free.width = all.x - 2 * free.x;
  }
  return {free.x / all.x, free.y / all.y, free.width / all.x, free.height / all.y};
}

void SafeArea::FitSelf(Axis axis) {
  Rect free = Canvas::safeArea();
  // The anchors set both directions at once, so the pass for the width does the whole work.
  if (axis == Axis::Width) {
    rect().Anchors({free.x, free.y}, {free.right(), free.top()});
    rect().sizeDelta({});
  }
}

void FullScreen::FitSelf(Axis) {
  Canvas* canvas = rect().canvas();
  RectTransform* around = rect().parent();
  if (!canvas || !around) return;
  Vector2 half = canvas->root().rect().size() / 2;
  Vector3 low = around->object().ToLocal({-half.x, -half.y, 0}), high = around->object().ToLocal({half.x, half.y, 0});
  Rect outer = around->area();
  // Margins are counted inwards from the parent's edges, so a negative one reaches outside: a
  // screen from -960 around a parent from -900 gives -60.
  rect().Fill(low.x - outer.x, low.y - outer.y, outer.right() - high.x, outer.top() - high.y);
}

// --- layout

bool Canvas::LayOut() {
  FitScreen();
  if (!relayout && laidOut == rect().size()) return false;
  LayoutPass::Run(rect());
  // Cleared after the pass, so that marks which the pass itself sets don't ask for another one.
  relayout = false;
  repaint = true;
  laidOut = rect().size();
  return true;
}

void Canvas::LayOutAll() {
  // A canvas can change the size of one below it, which may stand before it.
  bool changed = true;
  // The limit ends the frame's layout even if canvases keep changing each other.
  for (int round = 0; changed && round < 5; ++round) {
    changed = false;
    // An index stays usable when a new canvas makes `all` grow and move its memory.
    for (size_t i = 0; i < all.size(); ++i) {
      if (all[i]->object().active()) changed |= all[i]->LayOut();
    }
  }
}

// --- drawing

Canvas::Look Canvas::Look::In(Rect opening) const {
  Look cut = *this;
  // The opening is moved and scaled like the points it cuts. Intersecting it with the outer clip
  // means that nested masks can narrow the view but not widen it.
  opening = {shift.x + scale * opening.x, shift.y + scale * opening.y, scale * opening.width, scale * opening.height};
  cut.clip = clipped ? clip.Intersection(opening) : opening;
  cut.clipped = true;
  return cut;
}

Canvas::Look Canvas::Look::Shrunk(Vector2 middle, float by) const {
  Look shrunk = *this;
  // The shift keeps `middle` in place: from shift 0 and scale 1, shrinking by 0.5 around 100 gives
  // shift 50, so 100 stays at 100 and 120 goes to 110.
  shrunk.shift += middle * (scale * (1 - by));
  shrunk.scale *= by;
  return shrunk;
}

void Canvas::Refresh() {
  Fonts::pixelsPerUnit = scale();
  // Letters are made for one size on the screen, and pictures have their places in a texture.
  refill = textures != DrawBatch::textureVersion() || pixels != Fonts::pixelsPerUnit;
  if (!repaint && !refill) return;
  if (refill) {  // also what can't be seen now
    // Hidden widgets must be marked now: when they appear later, the versions match again, and
    // their old pictures would be used with wrong texture places.
    for (Widget* widget : object().GetAllBelow<Widget>(Inactive::Include)) widget->Redraw();
  }
  // Layers stay for their memory. Those that this round doesn't reach must be empty, since Show()
  // walks through the whole list.
  for (Layer& layer : layers) {
    layer.batch->Clear();
    layer.above = nullptr;
  }
  used = 0;
  Collect(rect(), inherited);
  repaint = false;
  textures = DrawBatch::textureVersion();
  pixels = Fonts::pixelsPerUnit;
}

void Canvas::Show() {
  Refresh();
  // The root's size counts for a nested canvas too, because its rectangles are placed in world
  // coordinates.
  Vector2 half = root().rect().size() / 2;
  Matrix view = Matrix::Orthographic(-half.x, half.x, -half.y, half.y, -1, 1);
  for (Layer& layer : layers) {
    layer.batch->Draw(view);
    if (layer.above && layer.above->activeAndEnabled()) layer.above->Show();
  }
}

int Canvas::drawCalls() const {
  int calls = 0;
  for (const Layer& layer : layers) calls += layer.batch->drawCalls() + (layer.above ? layer.above->drawCalls() : 0);
  return calls;
}

void Canvas::Add(const DrawList& list, RectTransform& at, const Look& look) {
  if (list.empty()) return;
  // `used` is the index of the layer being filled, not a count, so the layer may have to be made
  // first.
  if (used == layers.size()) layers.push_back({std::make_unique<DrawBatch>()});
  DrawBatch& batch = *layers[used].batch;
  batch.pixelsPerUnit = scale();
  Matrix place = at.object().world();
  // These are the matrix entries that lead to x and y, with 12 and 13 as the translation. Scaling
  // before the shift is added gives shift + scale * point; z stays as it is.
  for (int i : {0, 1, 4, 5, 12, 13}) place.m[i] *= look.scale;
  place.m[12] += look.shift.x;
  place.m[13] += look.shift.y;
  batch.Add(list, place, colors::white.WithAlpha(look.alpha), look.clipped ? &look.clip : nullptr);
}

void Canvas::Collect(RectTransform& at, Look look) {
  if (at.ownCanvas && at.ownCanvas != this) {
    if (used == layers.size()) layers.push_back({std::make_unique<DrawBatch>()});
    // Closes this layer, so that what follows lies above the nested canvas: A, canvas, B become
    // layer 0 with A and the canvas on it, and layer 1 with B.
    layers[used++].above = at.ownCanvas;
    // Fading and clipping are built into the nested canvas's batches, so a new look means filling
    // them again.
    if (at.ownCanvas->inherited != look) at.ownCanvas->inherited = look, at.ownCanvas->repaint = true;
    return;
  }
  if (at.group && at.group->enabled()) {
    // Nested groups multiply: 0.5 inside 0.5 gives 0.25, or 0.5 if it ignores its parents. At 0
    // the walk ends, so a group further down can't bring itself back.
    look.alpha = at.group->alpha() * (at.group->ignoreParentGroups ? 1 : look.alpha);
    if (look.alpha <= 0) return;
  }
  for (Widget* widget : at.widgets) {
    if (widget->enabled()) widget->Prepare();
  }
  Vector2 size = at.size();
  if (at.shown != 1) look = look.Shrunk(BoundsInWorld(at, at.area()).center(), at.shown);
  for (Widget* widget : at.widgets) {
    if (!widget->enabled()) continue;
    // A picture is kept in the rectangle's own coordinates. Moving or fading it needs no new
    // drawing, just another Add().
    if (!widget->drawn || widget->drawnSize != size || refill) {
      widget->picture.Clear();
      widget->Draw(widget->picture);
      widget->drawn = true;
      widget->drawnSize = size;
    }
    Add(widget->picture, at, widget->Cut() ? look.In(BoundsInWorld(at, at.area())) : look);
  }
  Look inner = at.mask && at.mask->enabled() ? look.In(BoundsInWorld(at, at.mask->opening())) : look;
  if (!inner.clipped || (inner.clip.width > 0 && inner.clip.height > 0)) {
    for (SceneObject* child : at.object().children()) {
      if (child->activeSelf() && child->rect()) Collect(*child->rect(), inner);
    }
  }
  // Runs after the children, so it lands in the layer reached by then, above nested canvases too.
  // It takes `look`, not `inner`: the object's own mask doesn't cut it.
  for (Widget* widget : at.widgets) {
    if (!widget->enabled()) continue;
    above.Clear();
    widget->DrawAbove(above);
    Add(above, at, look);
  }
}

// --- touches

void Canvas::FindAt(RectTransform& at, Vector2 point, std::vector<SceneObject*>& found, bool all) {
  if (at.group && at.group->enabled() && !at.group->blocksRaycasts) return;
  const SceneObject& object = at.object();
  // Undoes the object's placement in its parent: point 50 with position 20 and scale 2 becomes 15.
  // A scale of 0 shows nothing and can't be divided by.
  Vector3 local = Vector3{point.x, point.y, 0} - object.localPosition(), scale = object.localScale();
  if (object.localRotation() != Quaternion()) local = object.localRotation().Inverse() * local;
  if (scale.x == 0 || scale.y == 0) return;
  Vector2 here{local.x / scale.x, local.y / scale.y};
  if (!at.mask || !at.mask->enabled() || at.mask->opening().Contains(here)) {
    auto& children = at.object().children();
    // Later children are drawn on top, so they are asked first, and the object itself comes after
    // them. Without `all`, the first hit ends the search.
    for (size_t i = children.size(); i-- > 0;) {
      if (children[i]->activeSelf() && children[i]->rect()) FindAt(*children[i]->rect(), here, found, all);
      if (!all && !found.empty()) return;
    }
  }
  if (std::ranges::any_of(at.widgets, [&](Widget* w) { return w->enabled() && w->Catches(here); })) {
    found.push_back(&at.object());
  }
}

std::vector<SceneObject*> Canvas::AllAt(Vector2 pixels) {
  std::vector<SceneObject*> found;
  for (size_t i = screens.size(); i-- > 0;) {
    Canvas& root = *screens[i];
    if (root.activeAndEnabled()) root.FindAt(root.rect(), root.FromScreen(pixels), found, true);
  }
  return found;
}

SceneObject* Canvas::At(Vector2 pixels) {
  static std::vector<SceneObject*> found;  // in every frame of a drag, so it keeps its memory
  found.clear();
  for (size_t i = screens.size(); i-- > 0 && found.empty();) {
    Canvas& root = *screens[i];
    if (root.activeAndEnabled()) root.FindAt(root.rect(), root.FromScreen(pixels), found, false);
  }
  return found.empty() ? nullptr : found.front();
}

// --- groups and masks

void CanvasGroup::Widgets(Template& t) {
  t.value(opacity, "alpha"), t.value(usable, "interactable"), t.value(blocksRaycasts, "blocksRaycasts");
  t.value(ignoreParentGroups, "ignoreParentGroups");
}

Rect RectMask::opening() const {
  Rect box = rect().area();
  // A box from 0 to 100 with 10 cut off at the left and 20 at the right opens from 10, with width
  // 70.
  return {box.x + edges[0], box.y + edges[1], box.width - edges[0] - edges[2], box.height - edges[1] - edges[3]};
}

void RectMask::Widgets(Template& t) { t.value(edges, "padding"); }

}  // namespace engine
