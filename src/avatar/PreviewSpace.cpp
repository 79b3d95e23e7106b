#include "avatar/PreviewSpace.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto PreviewSpace::Create(const std::string& viewerPath, std::shared_ptr<PreviewSetting> setting) -> PreviewSpace* {
  NotBuilt("PreviewSpace::Create");
  return {};
}
auto PreviewSpace::IsPreviewCamera(const Camera* camera) -> bool {
  NotBuilt("PreviewSpace::IsPreviewCamera");
  return {};
}
auto PreviewSpace::SetRenderTexture(const std::shared_ptr<RenderTexture>& texture) -> void {
  NotBuilt("PreviewSpace::SetRenderTexture");
}
auto PreviewSpace::SetPreviewSetting(std::shared_ptr<PreviewSetting> setting) -> void {
  NotBuilt("PreviewSpace::SetPreviewSetting");
}
auto PreviewSpace::ResetPreviewSpace() -> void { NotBuilt("PreviewSpace::ResetPreviewSpace"); }
auto PreviewSpace::Zoom(float speed) -> void { NotBuilt("PreviewSpace::Zoom"); }
auto PreviewSpace::Rotate(float delta) -> void { NotBuilt("PreviewSpace::Rotate"); }
auto PreviewSpace::Move(float delta) -> void { NotBuilt("PreviewSpace::Move"); }
auto PreviewSpace::enablePreview(bool value) -> void { NotBuilt("PreviewSpace::enablePreview"); }
auto PreviewSpace::CalcCameraPosition(float moveValue, float zoomValue) const -> Vector3 {
  NotBuilt("PreviewSpace::CalcCameraPosition");
  return {};
}
auto PreviewSpace::OnCreated() -> void {}
auto PreviewSpace::OnDestroyed() -> void {}
auto PreviewSpace::Widgets(Template& t) -> void {}
auto PreviewSpace::AdjustFOV() -> void { NotBuilt("PreviewSpace::AdjustFOV"); }
auto PreviewSpace::UpdateCameraPivotPosition() -> void { NotBuilt("PreviewSpace::UpdateCameraPivotPosition"); }
auto BaseViewer::previewPanel() -> PreviewPanel& {
  NotBuilt("BaseViewer::previewPanel");
  static std::remove_reference_t<PreviewPanel&> none;
  return none;
}
auto BaseViewer::space() -> PreviewSpace& {
  NotBuilt("BaseViewer::space");
  static std::remove_reference_t<PreviewSpace&> none;
  return none;
}
auto BaseViewer::enablePreview(bool value) -> void { NotBuilt("BaseViewer::enablePreview"); }
auto BaseViewer::SetCameraPos(Vector3 position) -> void { NotBuilt("BaseViewer::SetCameraPos"); }
auto BaseViewer::OnCreated() -> void {}
auto BaseViewer::OnDestroyed() -> void {}
auto PreviewStarterResourceBundle::PreviewStartTask(Ref<ModelViewer> viewer, Ref<Camera> camera)
    -> TaskOf<Ref<SceneObject>> {
  NotBuilt("PreviewStarterResourceBundle::PreviewStartTask");
  return {};
}
auto ModelViewer::PreviewStart(std::shared_ptr<IPreviewStarter> starter) -> void {
  NotBuilt("ModelViewer::PreviewStart");
}
auto ModelViewer::Clear() -> void { NotBuilt("ModelViewer::Clear"); }
auto ModelViewer::defaultSetting() const -> PreviewSpace::PreviewSetting {
  NotBuilt("ModelViewer::defaultSetting");
  return {};
}
auto PetViewer::ShaderChange() -> void { NotBuilt("PetViewer::ShaderChange"); }
auto PetViewer::defaultSetting() const -> PreviewSpace::PreviewSetting {
  NotBuilt("PetViewer::defaultSetting");
  return {};
}
auto RoomViewer::defaultSetting() const -> PreviewSpace::PreviewSetting {
  NotBuilt("RoomViewer::defaultSetting");
  return {};
}
