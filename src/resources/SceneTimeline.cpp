#include "resources/SceneTimeline.h"

#include "engine/Bundle.h"
#include "engine/BundleTypes.h"
#include "engine/Camera.h"
#include "resources/TemplateEntries.h"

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

// Nothing calls it yet.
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

namespace {

void FindMaterials(SceneObject& object, auto& list) {
  for (auto& data : list) {
    if (!data.targetMat) data.targetMat = OwnMaterial(object, data.material);
  }
}

}  // namespace

void TweenUV::TweenUVData::Step() {
  if (!enabled || animationCurve.keys.empty()) return;
  deltaTime += frameClock.gameDelta;
  if (animationCurve.keys.back().time < deltaTime) {
    if (style == Style::Loop) deltaTime = animationCurve.keys.front().time;
    enabled = style == Style::Loop;
  }
  if (targetMat) targetMat->textureOffset(to * animationCurve.At(deltaTime));
}
Task TweenUV::OnStarted() {
  FindMaterials(object(), TweenUVDataList);
  return {};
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
  FindMaterials(object(), m_DataList);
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

// --- how templates write them

/// "#a0b0c0 20 90 #405060 60": fog and where it begins and ends, light, seconds until then
static void Read(SceneRenderChangeSettings::ChangeRenderSettings& stage, EntryWords& words) {
  words(stage.fogColor)(stage.fogStartDistance)(stage.fogEndDistance)(stage.ambientLight)(stage.changeTime);
}
/// "river 0 1 8 1": the material, how far its picture moves, seconds, whether again and again
static void Read(TweenUV::TweenUVData& data, EntryWords& words) {
  float seconds = 1;
  words(data.material)(data.to)(seconds)(data.style);
  data.animationCurve = Curve::Linear(0, 0, seconds, 1);
}
/// The same with the seconds for each axis.
static void Read(TweenUV2::TweenUVData& data, EntryWords& words) {
  Vector2 seconds;
  words(data.material)(data.to)(seconds)(data.style);
  data.u.curve = Curve::Linear(0, 0, seconds.x, 1);
  data.v.curve = Curve::Linear(0, 0, seconds.y, 1);
}

void RegisterSceneTimeline() {
  RegisterInBundles<SceneRenderChangeSettings, TweenUV, TweenUV2, UVAnimScript>();
  Bundle::RegisterValue(&ReadEntries<SceneRenderChangeSettings::ChangeRenderSettings>);
  Bundle::RegisterValue(&ReadEntries<TweenUV::TweenUVData>);
  Bundle::RegisterValue(&ReadEntries<TweenUV2::TweenUVData>);
}
