#include "field/GuideLineObject.h"

#include "avatar/KestroShaders.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "resources/EffectManager.h"

namespace {

constexpr size_t points = 24;
constexpr float fadeFar = 20, fadeNear = 5, lineAlpha = 0.45f;
constexpr float arrowStartSpeed = 0.5f, arrowEndSpeed = 0.2f, arrowEnd = 0.5f, arrowFadeStart = 0.3f;
constexpr Color guideColor{1, 0.92156863f, 0.015686275f};
constexpr Vector3 offset{0, 0.3f, 0};

}  // namespace

Vector3 GuideLineObject::HermiteInfo::At(float t) const {
  float t2 = t * t, t3 = t2 * t;
  return p0 * (2 * t3 - 3 * t2 + 1) + m0 * (t3 - 2 * t2 + t) + p1 * (-2 * t3 + 3 * t2) + m1 * (t3 - t2);
}

void GuideLineObject::OnCreated() {
  line = object().GetOrAdd<LineRenderer>();
  line->width = 0.2f;
  line->material().transparent = true;
  line->material().lit = false;
  StartTask([this]() -> Task {
    arrowEffectCtrler = co_await EffectManager::instance()->StartEffect("TUTORIAL_GUIDELINE_SIGN", 10, 0);
    if (!arrowEffectCtrler) co_return;
    arrowEffectCtrler->autoDestroy = false;
    arrowEffectCtrler->object().parent(&object());
  });
}

void GuideLineObject::OnUpdate() {
  if (!m_startTrans) return;
  float speed = Lerp(arrowStartSpeed, arrowEndSpeed, arrowCurrent / arrowEnd);
  arrowCurrent += frameClock.realDelta * speed;
  if (arrowCurrent > arrowEnd) arrowCurrent = 0;

  Vector3 start = m_startTrans->position() + Vector3{0, 1};
  float distance = Distance(start, m_targetPos), height = std::pow(distance, 0.6f);
  HermiteInfo curve{start, m_targetPos, {0, height}, {0, -height}};
  float shown = Clamp01((distance - fadeNear) / (fadeFar - fadeNear));  // it fades as the player arrives
  line->material().color = guideColor.WithAlpha(lineAlpha * shown);
  line->points.clear();
  for (size_t i = 0; i < points - 1; ++i) line->points.push_back(curve.At(static_cast<float>(i) / points));
  line->points.push_back(m_targetPos);

  if (!arrowEffectCtrler) return;
  Vector3 place = curve.At(arrowCurrent);
  arrowEffectCtrler->object().position(place);
  arrowEffectCtrler->object().rotation(Quaternion::LookRotation(curve.At(arrowCurrent + 0.01f) - place));
  float alpha = shown * Clamp01((arrowEnd - arrowCurrent) / (arrowEnd - arrowFadeStart));
  for (auto* renderer : arrowEffectCtrler->renders()) {
    for (auto& material : renderer->materials()) material->Set(KestroShaders::tintColorId, guideColor.WithAlpha(alpha));
  }
}

// --- from a monster to what it guards

void LeadObject::Init(SceneObject* start, const PvPvEBattleRoyalObjectController& kept) {
  m_startTrans = start;
  m_targetPos = kept.object().position() + offset;
  auto* keeper = kept.element ? gr().pvPvEBattleRoyalObjectKeeperData.Find(kept.element->keeperId) : nullptr;
  if (std::exchange(isStarted, true) || !keeper || keeper->guideEffectId.empty()) return;
  StartTask([this, id = keeper->guideEffectId]() -> Task {
    guideEffect = co_await EffectManager::instance()->StartEffect(id, 10, 0);
    if (!guideEffect) co_return;
    guideEffect->autoDestroy = false;
    guideEffect->object().parent(&object());
    line = guideEffect->object().GetBelow<LineRenderer>(Inactive::Include);
  });
}

void LeadObject::OnUpdate() {
  if (line && m_startTrans) line->points = {m_startTrans->position() + offset, m_targetPos};
}
