#pragma once
#include "engine/Canvas.h"
#include "engine/Graphics.h"
#include "engine/Layout.h"

/// Small helpers for the objects of the user interface.
class UIExtension {
 public:
  template <class T>
  static T& GetOrAddComponent(SceneObject& object) {
    return *object.GetOrAdd<T>();
  }
  static engine::RectTransform& RectTransform(SceneObject& object) { return engine::RectTransform::Of(object); }
  static engine::CanvasGroup& CanvasGroup(SceneObject& object) { return *object.GetOrAdd<engine::CanvasGroup>(); }

  static void SetSizeDeltaX(engine::RectTransform& rect, float x) { rect.sizeDelta({x, rect.sizeDelta().y}); }
  static void SetSizeDeltaY(engine::RectTransform& rect, float y) { rect.sizeDelta({rect.sizeDelta().x, y}); }
  static void SetAnchorMinX(engine::RectTransform& rect, float x) { rect.anchorMin({x, rect.anchorMin().y}); }
  static void SetAnchorMinY(engine::RectTransform& rect, float y) { rect.anchorMin({rect.anchorMin().x, y}); }
  static void SetAnchorMaxX(engine::RectTransform& rect, float x) { rect.anchorMax({x, rect.anchorMax().y}); }
  static void SetAnchorMaxY(engine::RectTransform& rect, float y) { rect.anchorMax({rect.anchorMax().x, y}); }
  static void SetAnchoredPosX(engine::RectTransform& rect, float x) {
    rect.anchoredPosition({x, rect.anchoredPosition().y});
  }
  static void SetAnchoredPosY(engine::RectTransform& rect, float y) {
    rect.anchoredPosition({rect.anchoredPosition().x, y});
  }
  /// With its own scale.
  static Vector2 Size(const engine::RectTransform& rect) {
    Vector3 scale = rect.object().localScale();
    return rect.size() * Vector2{scale.x, scale.y};
  }
  /// A rectangle as another one sees it from its pivot.
  static Rect AreaOn(const engine::RectTransform& ground, const engine::RectTransform& part) {
    Rect area = part.area();
    Vector2 low = ground.FromScreen(part.ToScreen(area.position()));
    Vector2 high = ground.FromScreen(part.ToScreen({area.right(), area.top()}));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  static void SetAlpha(Graphic& graphic, float alpha) { graphic.SetAlpha(alpha); }

  static Task DoNextFrame(Function<void()> action) {
    co_await NextFrame();
    action();
  }
  static Task DoEndOfFrame(Function<void()> action) {
    co_await EndOfFrame();
    action();
  }
  static void DoNextFrame(Component& component, Function<void()> action) {
    component.StartTask(DoNextFrame(std::move(action)));
  }
  static void DoEndOfFrame(Component& component, Function<void()> action) {
    component.StartTask(DoEndOfFrame(std::move(action)));
  }

  /// Calls the action for every T above the object, the nearest first.
  template <class T>
  static void DoParentEventSystemHandler(const SceneObject& object, const Function<void(T&)>& action) {
    for (SceneObject* at = object.parent(); at; at = at->parent()) {
      for (Component* component : std::vector(at->components())) {
        if (auto* handler = dynamic_cast<T*>(component)) action(*handler);
      }
    }
  }
};
