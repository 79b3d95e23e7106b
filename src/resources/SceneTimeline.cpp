#include "resources/SceneTimeline.h"

#include "engine/Camera.h"

auto SceneRenderChangeSettings::Now() -> ChangeRenderSettings {
  return {sceneLight.fogColor, sceneLight.fogStart, sceneLight.fogEnd, sceneLight.ambient};
}

void SceneRenderChangeSettings::SetRenderSetting(const ChangeRenderSettings& look) {
  sceneLight.fogColor = look.fogColor;
  sceneLight.fogStart = look.fogStartDistance;
  sceneLight.fogEnd = look.fogEndDistance;
  sceneLight.ambient = look.ambientLight;
  if (Camera* camera = Camera::main(); camera && sceneLight.fog) camera->background = look.fogColor;
}

void SceneRenderChangeSettings::Begin(size_t stage) {
  nowSelect = stage < renderSetting.size() || !isLoop ? stage : 0;
  cntTimer = 0;
  if (nowSelect >= renderSetting.size()) return;
  const ChangeRenderSettings &next = renderSetting[nowSelect], now = Now();
  float part = 1 / std::max(next.changeTime, 1e-3f);
  secondsChangeVar = {(next.fogColor - now.fogColor) * part, (next.fogStartDistance - now.fogStartDistance) * part,
                      (next.fogEndDistance - now.fogEndDistance) * part, (next.ambientLight - now.ambientLight) * part,
                      next.changeTime};
}

Task SceneRenderChangeSettings::OnStarted() {
  Begin(0);
  return {};
}

void SceneRenderChangeSettings::OnFixedUpdate() {
  if (nowSelect >= renderSetting.size()) return;
  float step = frameClock.fixedStep;
  cntTimer += step;
  const ChangeRenderSettings now = Now(), &change = secondsChangeVar;
  SetRenderSetting({now.fogColor + change.fogColor * step, now.fogStartDistance + change.fogStartDistance * step,
                    now.fogEndDistance + change.fogEndDistance * step, now.ambientLight + change.ambientLight * step});
  if (cntTimer < change.changeTime) return;
  SetRenderSetting(renderSetting[nowSelect]);
  Begin(nowSelect + 1);
}

void SceneRenderChangeSettings::SetChangeRenderSettings(float totalTime) {
  if (renderSetting.empty()) return;
  float sum = 0;
  for (nowSelect = 0;; ++nowSelect) {
    sum += renderSetting[nowSelect].changeTime;
    if (sum >= totalTime || nowSelect + 1 == renderSetting.size()) break;
  }
  SetRenderSetting(renderSetting[nowSelect]);
  Color still{0, 0, 0, 0};
  secondsChangeVar = {still, 0, 0, still, sum - totalTime};
  cntTimer = 0;
}

void SceneRenderChangeSettings::Widgets(Template& t) {
  t.value(isLoop, "isLoop"), t.value(renderSetting, "renderSetting");
}

// --- moving pictures

void TweenUV::TweenUVData::Step() {
  if (!enabled || animationCurve.keys.empty()) return;
  deltaTime += frameClock.gameDelta;
  if (animationCurve.keys.back().time < deltaTime) {
    if (style == Style::Loop) deltaTime = animationCurve.keys.front().time;
    enabled = style == Style::Loop;
  }
  if (targetMat) targetMat->textureOffset(to * animationCurve.At(deltaTime));
}
void TweenUV::OnUpdate() {
  for (auto& data : TweenUVDataList) data.Step();
}
void TweenUV::Widgets(Template& t) { t.value(TweenUVDataList, "m_DataList"); }

std::optional<float> TweenUV2::Axis::Step(Style style) {
  if (!enabled || curve.keys.empty()) return {};
  deltaTime = style == Style::Loop ? static_cast<float>(frameClock.realTime) : deltaTime + frameClock.gameDelta;
  if (style == Style::Once && curve.keys.back().time < deltaTime) enabled = false;
  return curve.At(deltaTime);
}
Task TweenUV2::OnStarted() {
  for (auto& data : m_DataList) {
    if (data.style == Style::Loop) data.u.curve.after = data.v.curve.after = Curve::Wrap::Loop;
  }
  return {};
}
void TweenUV2::OnUpdate() {
  for (auto& data : m_DataList) {
    auto u = data.u.Step(data.style), v = data.v.Step(data.style);
    if (!data.targetMat || (!u && !v)) continue;
    if (u) data.result_uv.x = *u * data.to.x;
    if (v) data.result_uv.y = *v * data.to.y;
    data.targetMat->textureOffset(data.result_uv);
  }
}
void TweenUV2::Widgets(Template& t) { t.value(m_DataList, "m_DataList"); }

void UVAnimScript::OnUpdate() {
  auto* renderer = object().Get<Renderer>();
  Vector3 place = object().position();
  if (renderer) renderer->material().textureOffset({place.x / 100, place.z / 100});
}
