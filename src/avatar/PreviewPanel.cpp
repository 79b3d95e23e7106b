#include "avatar/PreviewPanel.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto PreviewPanelControl::OnDrag(PointerEvent& event) -> void {}
auto PreviewPanelControl::OnCreated() -> void {}
auto PreviewPanelControl::OnUpdate() -> void {}
auto PreviewPanelControl::Widgets(Template& t) -> void {}
auto PreviewPanel::rectTransform() -> RectTransform& {
  NotBuilt("PreviewPanel::rectTransform");
  static std::remove_reference_t<RectTransform&> none;
  return none;
}
auto PreviewPanel::CreateRenderTexture(Vector2 imageSize) -> std::shared_ptr<RenderTexture> {
  NotBuilt("PreviewPanel::CreateRenderTexture");
  return {};
}
auto PreviewPanel::OnCreated() -> void {}
auto PreviewPanel::OnUpdate() -> void {}
auto PreviewPanel::OnDestroyed() -> void {}
auto PreviewPanel::Widgets(Template& t) -> void {}
auto MapPanelControl::SetSliderValue(float value) -> void { NotBuilt("MapPanelControl::SetSliderValue"); }
auto MapPanelControl::SetSliderValue(float value, float min, float max) -> void {
  NotBuilt("MapPanelControl::SetSliderValue");
}
auto MapPanelControl::OnDrag(PointerEvent& event) -> void {}
auto MapPanelControl::OnPointerClick(PointerEvent& event) -> void {}
auto MapPanelControl::OnCreated() -> void {}
auto MapPanelControl::OnUpdate() -> void {}
auto MapPanelControl::Widgets(Template& t) -> void {}
