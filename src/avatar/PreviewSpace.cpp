/*
 * Builds stages away from the field, each with a camera that draws a model into a texture, and the
 * viewers that fill them. A viewer's space() makes its stage on first use and connects the panel's
 * events to it. ModelViewer::PreviewStart applies the settings, loads a model and hangs it under
 * modelRoot, resetting the view before and after the load. Viewer and stage share one
 * PreviewSetting, so what the viewer writes there reaches the stage too.
 */
#include "avatar/PreviewSpace.h"

#include "avatar/AvatarUtil.h"
#include "core/KestroLayerMask.h"
#include "data/tables/FieldObjectData.h"
#include "resources/ResourceBundleManager.h"

namespace {

// The stage at index 2 stands at x = -3000 + 2 * 1000 = -1000. Stages are 1000 apart and their
// cameras see only 100 far, so they don't show each other's models.
constexpr Vector3 ViewerStartPos{-3000, -3000, -3000}, ViewerOffset{1000, 0, 0};
constexpr float MoveSpeed = 100, ZoomSpeed = 100, RotateSpeed = 100;

}  // namespace

// --- the stage

/// All stages are alike: a camera, a picture far behind, and a place for the model.
PreviewSpace* PreviewSpace::Create(const std::string& viewerPath, std::shared_ptr<PreviewSetting> setting) {
  auto* root = SceneObject::Create(viewerPath);
  auto child = [root](const char* name) { return SceneObject::Create(name, root); };
  auto* camera = child("Camera")->Add<Camera>();
  camera->background = colors::clear;
  camera->cullingMask =
      (1u << KestroLayerMask::PREVIEW) | (1u << KestroLayerMask::DEFAULT) | (1u << KestroLayerMask::RECEIVE_LIGHT);
  camera->farthest = 100;
  SceneObject *pivot = child("CameraPivot"), *model = child("ModelRoot"), *lights = child("Lights");
  auto* space = root->Add<PreviewSpace>();
  space->previewCamera = camera;
  space->cameraPivot = pivot;
  space->modelRoot = model;
  space->previewLights = lights;
  // Keeps the camera off until a panel has a texture for it. This and SetPreviewSetting use the
  // camera, lights and model root, so those are assigned first.
  space->SetRenderTexture(nullptr);
  space->SetPreviewSetting(std::move(setting));
  return space;
}

void PreviewSpace::OnCreated() {
  auto free = std::ranges::find_if(allViewerList, [](auto& space) { return !space; });
  // The slot of a stage that is gone is used again: with the middle one of three empty, the index
  // is 1. It is worked out before emplace_back, which can make the iterator invalid.
  size_t index = free - allViewerList.begin();
  if (free == allViewerList.end()) allViewerList.emplace_back();
  allViewerList[index] = this;
  object().position(ViewerStartPos + ViewerOffset * static_cast<float>(index));
}

void PreviewSpace::OnDestroyed() { SetRenderTexture(nullptr); }

bool PreviewSpace::IsPreviewCamera(const Camera* camera) {
  return std::ranges::any_of(allViewerList, [camera](auto& space) { return space && space->previewCamera == camera; });
}

void PreviewSpace::SetRenderTexture(const std::shared_ptr<RenderTexture>& texture) {
  if (!previewCamera) return;
  previewCamera->target = texture;
  // This switches the camera itself, while enablePreview switches its object. Both must be on to
  // draw, and neither undoes the other.
  previewCamera->enabled(texture != nullptr);
}

void PreviewSpace::enablePreview(bool value) {
  isEnabled = value;
  previewCamera->object().active(value);
}

void PreviewSpace::SetPreviewSetting(std::shared_ptr<PreviewSetting> setting) {
  previewSetting = std::move(setting);
  previewLights->active(previewSetting->enableLight);
  previewCamera->orthographic = previewSetting->orthographic;
  if (!previewSetting->orthographic) AdjustFOV();
  // The distance at which UpdateCameraPivotPosition gives a width of 1.
  defaultDistance = Distance(previewSetting->defaultCameraPos, modelRoot->localPosition());
}

/// Narrow screens see as much from left to right as one of 16:9.
void PreviewSpace::AdjustFOV() {
  constexpr float wide = 16.f / 9;
  float angle = previewSetting->defaultZoomValue;
  if (angle <= 0) return;
  Vector2 screen = Camera::main() ? Camera::main()->pixels() : Vector2{16, 9};
  float aspect = screen.x / std::max(screen.y, 1.f);
  // At 4:3 an angle of 60 becomes about 75: tan 30° is 0.577, times 1.333 is 0.770, and the
  // arctangent of that is 37.6°, doubled. Wider screens keep the angle as it is.
  if (aspect < wide) angle = 2 * std::atan(std::tan(angle / 2 * degrees) * wide / aspect) / degrees;
  previewCamera->fieldOfView = angle;
}

void PreviewSpace::ResetPreviewSpace() {
  const PreviewSetting& s = *previewSetting;
  SceneObject& eye = previewCamera->object();
  moveValue = 0;
  eye.localRotation(Quaternion::Euler(s.defaultCameraAngle));
  // zoomValue has two meanings: the view's size when orthographic, otherwise how far the camera
  // has gone forward from its default position. So it starts at defaultZoomValue or at 0.
  zoomValue = s.orthographic ? s.defaultZoomValue : 0;
  if (s.orthographic) previewCamera->orthographicSize = zoomValue;
  eye.localPosition(s.orthographic ? s.defaultCameraPos : CalcCameraPosition(0, 0));
  UpdateCameraPivotPosition();
  modelRoot->localRotation(Quaternion::Euler(s.defaultModelAngle));
}

Vector3 PreviewSpace::CalcCameraPosition(float move, float zoom) const {
  const SceneObject& eye = previewCamera->object();
  // Always worked out from the default position, so that moving and zooming don't add up errors in
  // the camera's place.
  return previewSetting->defaultCameraPos + eye.forward() * zoom + eye.up() * move;
}

void PreviewSpace::UpdateCameraPivotPosition() {
  const PreviewSetting& s = *previewSetting;
  float width = 0;
  if (s.orthographic) {
    // The width is relative to the default view: an orthographic size of 2 with a default of 1
    // gives 2. Otherwise distances count, and a camera gone from 3 to 1.5 away gives 0.5.
    width = zoomValue / s.defaultZoomValue;
  } else if (defaultDistance > 0) {
    width = Distance(CalcCameraPosition(0, zoomValue), modelRoot->localPosition()) / defaultDistance;
  }
  cameraPivot->localScale({width, 1, 1});
}

void PreviewSpace::Zoom(float speed) {
  const PreviewSetting& s = *previewSetting;
  if (!isEnabled || !s.enableZoom) return;
  float change = speed * ZoomSpeed * frameClock.realDelta;
  if (s.orthographic) {
    // Zooming in makes the size smaller here but moves the camera forward below, so
    // cameraZoomInMax is the lower limit here and the upper one there. std::max and std::min keep
    // the limits in the order std::clamp requires; if they are crossed, the zoom stays at
    // cameraZoomInMax.
    zoomValue = std::clamp(zoomValue - change, s.cameraZoomInMax, std::max(s.cameraZoomInMax, s.cameraZoomOutMax));
    previewCamera->orthographicSize = zoomValue;
  } else {
    zoomValue = std::clamp(zoomValue + change, std::min(s.cameraZoomOutMax, s.cameraZoomInMax), s.cameraZoomInMax);
    previewCamera->object().localPosition(CalcCameraPosition(moveValue, zoomValue));
  }
  UpdateCameraPivotPosition();
}

void PreviewSpace::Rotate(float delta) {
  if (!isEnabled || !previewSetting->enableRotate) return;
  // A delta of 0.01 in a frame of 0.02 seconds turns the model by 0.01 * 360 * -100 * 0.02 = -7.2
  // degrees.
  float angle = delta * 360 * -RotateSpeed * frameClock.realDelta;
  // Multiplying from the left turns about the world's vertical axis, so a model that is tilted by
  // default keeps its tilt.
  modelRoot->rotation(Quaternion::AngleAxis(angle, {0, 1, 0}) * modelRoot->rotation());
}

void PreviewSpace::Move(float delta) {
  const PreviewSetting& s = *previewSetting;
  if (!isEnabled || !s.enableMove) return;
  // std::clamp requires that cameraMoveDownMax is not above cameraMoveUpMax.
  moveValue = std::clamp(moveValue - delta * MoveSpeed * frameClock.realDelta, s.cameraMoveDownMax, s.cameraMoveUpMax);
  // An orthographic zoomValue is a size and not a distance, so it must not push the camera
  // forward.
  previewCamera->object().localPosition(CalcCameraPosition(moveValue, s.orthographic ? 0 : zoomValue));
}

// --- viewers

void BaseViewer::OnCreated() { *previewSetting = defaultSetting(); }

PreviewPanel& BaseViewer::previewPanel() {
  if (!panel) panel = object().GetOrAdd<PreviewPanel>();
  return *panel;
}

PreviewSpace& BaseViewer::space() {
  if (stage) return *stage;
  stage = PreviewSpace::Create(spacePath(), previewSetting);
  PreviewPanel& from = previewPanel();
  from.onRenderTextureUpdated.Add(stage.get(), &PreviewSpace::SetRenderTexture);
  from.onMove.Add(stage.get(), &PreviewSpace::Move);
  from.onRotate.Add(stage.get(), &PreviewSpace::Rotate);
  from.onZoom.Add(stage.get(), &PreviewSpace::Zoom);
  from.onClickReset.Add(stage.get(), &PreviewSpace::ResetPreviewSpace);
  // The panel may have made its texture, and enablePreview may have been called, before there was
  // a stage to tell. Both are passed on here by hand.
  stage->SetRenderTexture(from.renderTexture);
  stage->enablePreview(isEnabled);
  return *stage;
}

void BaseViewer::enablePreview(bool value) {
  isEnabled = value;
  if (stage) stage->enablePreview(value);
}

void BaseViewer::SetCameraPos(Vector3 position) {
  space().previewSetting->defaultCameraPos = position;
  space().Zoom(0);
}

void BaseViewer::OnDestroyed() {
  // The stage is a root object of its own and not below the viewer, so it has to be destroyed
  // here.
  if (stage) Destroy(&stage->object());
}

// --- plain models

PreviewSpace::PreviewSetting ModelViewer::defaultSetting() const {
  return {.defaultCameraPos = {0, 1.3f, -3},
          .defaultModelAngle = {},
          .defaultZoomValue = 1,
          .cameraZoomInMax = 0.5f,
          .cameraZoomOutMax = 2};
}

void ModelViewer::PreviewStart(std::shared_ptr<IPreviewStarter> starter) {
  Clear();
  // Set before the load begins: a starter compares itself with this when its load ends, and drops
  // the model if another has taken its place.
  currentPreviewStarter = starter;
  if (auto* element = starter->previewSettingElement) {
    PreviewSpace::PreviewSetting& s = *previewSetting;
    s.orthographic = element->is_orthographic;
    // Equal limits leave nothing to zoom. Without an element, the settings of the starter before
    // stay in force.
    s.enableZoom = element->DollyInLimit != element->DollyOutLimit;
    s.defaultCameraPos = element->camera_position;
    s.defaultCameraAngle = element->camera_rotation;
    s.defaultZoomValue = element->view_size;
    s.cameraZoomInMax = element->DollyInLimit;
    s.cameraZoomOutMax = element->DollyOutLimit;
  }
  space().SetPreviewSetting(previewSetting);
  space().ResetPreviewSpace();
  StartTask([this, starter]() -> Task {
    Ref<SceneObject> model = co_await starter->PreviewStartTask(this, space().previewCamera);
    if (!model) co_return;
    model->parent(space().modelRoot);
    previewModelObj = model;
    // The player may have turned or moved the empty stage during the load, so the model begins
    // from the default view.
    space().ResetPreviewSpace();
  });
}

void ModelViewer::Clear() {
  if (previewModelObj) Destroy(previewModelObj.get());
  // Also makes a load that is still running give up its result.
  currentPreviewStarter = nullptr;
}

TaskOf<Ref<SceneObject>> PreviewStarterResourceBundle::PreviewStartTask(Ref<ModelViewer> viewer, Ref<Camera> camera) {
  using Bundles = ResourceBundleManager;
  // Keeps the starter alive while the load is awaited, even if the viewer has let go of it.
  auto self = shared_from_this();
  auto loaded = co_await Bundles::instance()->LoadResourceBundleObject(resource_path, Bundles::LoadPriority::Normal,
                                                                       Bundles::CacheLifeTime::Transient);
  Ref<SceneObject> model;
  if (!loaded || !viewer || viewer->currentPreviewStarter != self) co_return model;
  model = loaded.asset.Create();
  if (!model) co_return model;
  // These must face the stage's camera, which stands far from the field's.
  for (auto* billboard : model->GetAllBelow<BillBoardObject>(Inactive::Include)) billboard->TargetCamera(camera.get());
  model->SetLayerBelow(KestroLayerMask::PREVIEW);
  if (change_preview_shader) AvatarUtil::SetPreviewShader(model.get());
  co_return model;
}

PreviewSpace::PreviewSetting PetViewer::defaultSetting() const {
  return {.enableLight = false,
          .enableMove = false,
          .defaultCameraPos = {0, 1.3f, -3},
          .defaultModelAngle = {0, 20, 0},
          .defaultZoomValue = 1,
          .cameraZoomInMax = 0.5f,
          .cameraZoomOutMax = 2};
}

void PetViewer::ShaderChange() {
  if (!previewModelObj) return;
  Renderer* renderer = previewModelObj->GetBelow<MeshRenderer>(Inactive::Include);
  // Skinned meshes are looked for only if there is no plain one, and just the one renderer found
  // is changed.
  if (!renderer) renderer = previewModelObj->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
  if (renderer) renderer->material().keywords.insert("PREVIEW_MODEL");
}

PreviewSpace::PreviewSetting RoomViewer::defaultSetting() const {
  // A fixed view: the player can neither move, turn nor zoom it. As it isn't orthographic, the 60
  // is the camera's angle, which AdjustFOV widens on narrow screens.
  return {.enableLight = false,
          .enableZoom = false,
          .enableMove = false,
          .enableRotate = false,
          .orthographic = false,
          .defaultCameraPos = {},
          .defaultModelAngle = {},
          .defaultZoomValue = 60,
          .cameraZoomInMax = 60,
          .cameraZoomOutMax = 60};
}
