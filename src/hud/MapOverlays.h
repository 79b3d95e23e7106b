#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

class MapBase;
class PvPvEBattleRoyalController;

/// The part of a battle royale's field that is safe, and the one that it shrinks to.
class MinimapSafeCircle : public Component {
 public:
  Ref<MapBase> map;
  Ref<PvPvEBattleRoyalController> controller;
  static MinimapSafeCircle* Create(MapBase& map, SceneObject& parent, PvPvEBattleRoyalController& controller);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(_nextCircle, "_nextCircle"), t(_currentCircle, "_currentCircle"); }

 private:
  void Show(Graphic& circle, Vector3 center, float radius) const;
  Ref<Graphic> _nextCircle, _currentCircle;
};

/// A ripple where new ground was explored.
class MinimapSonarActive : public Component {
 public:
  static void Create(MapBase& map, SceneObject& parent, Vector3 center, float width);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(_ripple, "_ripple"); }

 private:
  static constexpr float _lifetime = 1.5f;
  Ref<Graphic> _ripple;
  Ref<MapBase> map;
  Vector3 center;
  float scale = 0;  // its width in the world
};
