#include "hud/MapOverlays.h"

#include "battleroyale/PvPvEBattleRoyalController.h"
#include "hud/MapBase.h"
#include "ui/framework/UIUtil.h"

MinimapSafeCircle* MinimapSafeCircle::Create(MapBase& map, SceneObject& parent,
                                             PvPvEBattleRoyalController& controller) {
  auto* overlay = UIUtil::CreateUI<MinimapSafeCircle>("UGUI/MainUI/MinimapSafeCircle", &parent);
  overlay->map = &map;
  overlay->controller = &controller;
  overlay->OnUpdate();
  return overlay;
}

void MinimapSafeCircle::OnUpdate() {
  if (!controller) return Destroy(&object());
  SceneObject* current = controller->safeCircleObject();
  bool shown = current && current->activeSelf();
  for (auto& circle : {_nextCircle, _currentCircle}) circle->object().active(shown);
  if (!shown) return;
  Show(*_nextCircle, controller->safeCircleCenterPosTo(), static_cast<float>(controller->safeCircleRadiusTo()));
  Show(*_currentCircle, current->position(), current->localScale().x);
}

void MinimapSafeCircle::Show(Graphic& circle, Vector3 center, float radius) const {
  float size = -2 * std::max(radius, 1.f) * map->worldToMapScale();
  circle.rect().anchoredPosition(map->ToMap(center));
  circle.rect().sizeDelta({size, size});
}

void MinimapSonarActive::Create(MapBase& map, SceneObject& parent, Vector3 center, float width) {
  auto* ripple = UIUtil::CreateUI<MinimapSonarActive>("UGUI/MainUI/MinimapSonarActive", &parent);
  ripple->map = &map;
  ripple->center = center;
  ripple->scale = width;
  ripple->OnUpdate();
  TweenScale::Begin(ripple->_ripple->object(), {0, 0, 1}, {1, 1, 1}, _lifetime)->ease = Ease::Out;
  TweenAlpha::Begin(ripple->object(), 1, 0, _lifetime)->finished.Add(ripple, [ripple] { Destroy(&ripple->object()); });
}

void MinimapSonarActive::OnUpdate() {
  float size = scale * -map->worldToMapScale();
  object().rect()->anchoredPosition(map->ToMap(center));
  _ripple->rect().sizeDelta({size, size});
}
