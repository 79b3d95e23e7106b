#pragma once

namespace engine {
class LineRenderer;
}
class EffectController;
class PvPvEBattleRoyalObjectController;

/// An arch with a moving arrow, from the player to where it should go.
class GuideLineObject : public Component {
 public:
  void Init(SceneObject* start, Vector3 target) { m_startTrans = start, m_targetPos = target; }
  void OnCreated() override;
  void OnUpdate() override;

 private:
  struct HermiteInfo {
    Vector3 p0, p1, m0, m1;
    Vector3 At(float t) const;
  };
  Ref<LineRenderer> line;
  Ref<SceneObject> m_startTrans;
  Vector3 m_targetPos;
  Ref<EffectController> arrowEffectCtrler;
  float arrowCurrent = 0;
};

/// A line from a monster to what it guards.
class LeadObject : public Component {
 public:
  void Init(SceneObject* start, const PvPvEBattleRoyalObjectController& object);
  void OnUpdate() override;

 private:
  Ref<SceneObject> m_startTrans;
  Vector3 m_targetPos;
  Ref<EffectController> guideEffect;
  Ref<LineRenderer> line;
  bool isStarted = false;
};
