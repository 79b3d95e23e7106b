/*
 * Turns drags, pinches, held pad axes and buttons into move, zoom and rotate events, and keeps a
 * texture that follows the panel's size. OnDrag only stores an amount; OnUpdate fills in the pad
 * where no drag came, then sends each amount that isn't zero once and clears it. PreviewPanel
 * hands every new texture to its listeners, and null when it is destroyed. The map panel works
 * alike, but moves on two axes at once.
 */
#include "avatar/PreviewPanel.h"

#include "engine/Input.h"
#include "engine/Shapes.h"
#include "engine/Window.h"
#include "field/SceneManager.h"
#include "settings/GraphicConfig.h"

namespace {

using Action = PadInput::ActionAxisType;

float Held(Action axis) { return PadInput::GetValue(axis) * frameClock.realDelta; }
// The sign is turned: a positive axis gives a negative amount, while fingers moving apart give a
// positive one.
float HeldZoom() { return Held(Action::PreviewZoom) * -10; }

bool ResetWanted(const Ref<Button>& button) {
  // The pad's reset counts only while the reset button exists and is active, so a panel without
  // one ignores it.
  return button && button->activeAndEnabled() && PadInput::GetButtonUp(PadInput::ActionType::PreviewReset);
}

/// How much two fingers have moved apart, in parts of the screen's height; nothing without two fingers inside.
template <class Panel>
std::optional<float> Pinch(Panel& panel) {
  auto& touches = Input::touches();
  if (touches.size() < 2 || !panel.IsInRange(touches[0].position) || !panel.IsInRange(touches[1].position)) return {};
  float now = Distance(touches[0].position, touches[1].position);
  // Taking off each finger's delta gives where it was before. From 250 to 300 pixels apart on a
  // screen 1000 high gives 0.05.
  float before = Distance(touches[0].position - touches[0].delta, touches[1].position - touches[1].delta);
  return (now - before) / static_cast<float>(Window::height());
}

Vector2 PartOfScreen(Vector2 pixels) {
  return {pixels.x / static_cast<float>(Window::width()), pixels.y / static_cast<float>(Window::height())};
}

}  // namespace

void PreviewPanelControl::OnCreated() {
  if (resetButton) resetButton->clicked.Add(this, &PreviewPanelControl::OnClickResetButton);
}

/// Each drag goes one way.
void PreviewPanelControl::OnDrag(PointerEvent& event) {
  Vector2 way = PartOfScreen(event.delta);
  // Two resting fingers give 0 rather than nothing, so they still count as a pinch and never turn
  // or move the model.
  if (auto pinch = Pinch(*this)) {
    zoomDelta = *pinch;
  } else if (std::abs(event.delta.x) > std::abs(event.delta.y)) {
    rotateDelta = way.x;
  } else {
    moveDelta = way.y;
  }
}

void PreviewPanelControl::OnUpdate() {
  // Zero means that no drag came since the last update; only then does the pad count.
  if (zoomDelta == 0) zoomDelta = HeldZoom();
  if (rotateDelta == 0) rotateDelta = -Held(Action::PreviewRotateX);
  if (moveDelta == 0) moveDelta = Held(Action::PreviewMoveY);
  if (float value = std::exchange(moveDelta, 0)) onMove(value);
  if (float value = std::exchange(zoomDelta, 0)) onZoom(value);
  if (float value = std::exchange(rotateDelta, 0)) onRotate(value);
  if (ResetWanted(resetButton)) onClickReset();
}

void PreviewPanelControl::Widgets(Template& t) { t.optional(resetButton, "resetButton"); }

// --- with a picture

void PreviewPanel::OnCreated() {
  PreviewPanelControl::OnCreated();
  if (!renderImage) renderImage = shapes::Child(&object(), "picture")->Add<RawImage>();
  // Hidden until OnUpdate has a texture for it to show.
  renderImage->enabled(false);
}

RectTransform& PreviewPanel::rectTransform() {
  return RectTransform::Of(renderImage ? renderImage->object() : object());
}

std::shared_ptr<RenderTexture> PreviewPanel::CreateRenderTexture(Vector2 imageSize) {
  Vector2 size{std::nearbyint(imageSize.x), std::nearbyint(imageSize.y)};
  if (SceneManager::inst) size = SceneManager::inst->graphicConfig.GetImageSize(size);
  return std::make_shared<RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y), 4);
}

void PreviewPanel::OnUpdate() {
  Vector2 size = rectTransform().size();
  // A panel without a real size yet gets no texture. renderTexSize holds the panel's size, not the
  // texture's, which is rounded and may be changed by the graphic settings; comparing with that
  // could make a new texture every frame.
  if (size.squaredLength() > 1 && (!renderTexture || (size - renderTexSize).squaredLength() >= 1e-10f)) {
    renderTexSize = size;
    renderTexture = CreateRenderTexture(size);
    renderImage->texture(renderTexture);
    renderImage->enabled(true);
    onRenderTextureUpdated(renderTexture);
  }
  PreviewPanelControl::OnUpdate();
}

void PreviewPanel::OnDestroyed() {
  // Listeners hear null only if there was a texture, so that a camera stops drawing into it.
  if (std::exchange(renderTexture, nullptr)) onRenderTextureUpdated(nullptr);
}

void PreviewPanel::Widgets(Template& t) {
  PreviewPanelControl::Widgets(t);
  t.optional(renderImage, "renderImage");
}

// --- the map

void MapPanelControl::OnCreated() {
  if (resetButton) resetButton->clicked.Add(this, &MapPanelControl::OnClickResetButton);
  if (scalePlusButton) scalePlusButton->clicked.Add(this, [this] { onZoom(0.2f); });
  if (scaleMinusButton) scaleMinusButton->clicked.Add(this, [this] { onZoom(-0.2f); });
  if (scaleSlider) scaleSlider->changed.Add(this, [this](float value) { onSliderZoom(value); });
}

void MapPanelControl::SetSliderValue(float value) {
  if (scaleSlider) scaleSlider->value(value);
}
void MapPanelControl::SetSliderValue(float value, float min, float max) {
  // The range comes first, so that the value is set within the new limits.
  if (scaleSlider) scaleSlider->Range(min, max);
  SetSliderValue(value);
}

void MapPanelControl::OnDrag(PointerEvent& event) {
  if (auto pinch = Pinch(*this)) {
    zoomDelta = *pinch;
  } else {
    moveDelta = PartOfScreen(event.delta);
  }
}

void MapPanelControl::OnPointerClick(PointerEvent& event) {
  // Letting go after a drag is not a tap on the map.
  if (!event.dragging) onClickPos(event.position);
}

void MapPanelControl::OnUpdate() {
  if (zoomDelta == 0) zoomDelta = HeldZoom();
  // Each axis is filled by itself, so a level drag can be joined by the pad's vertical axis. Both
  // leave as one move.
  if (moveDelta.x == 0) moveDelta.x = -Held(Action::PreviewRotateX);
  if (moveDelta.y == 0) moveDelta.y = -Held(Action::PreviewMoveY);
  if (Vector2 move = std::exchange(moveDelta, {}); move.squaredLength() > 0) onMove(move);
  if (float value = std::exchange(zoomDelta, 0)) onZoom(value);
  if (ResetWanted(resetButton)) onClickReset();
}

void MapPanelControl::Widgets(Template& t) {
  t.optional(resetButton, "resetButton"), t.optional(scalePlusButton, "scalePlusButton");
  t.optional(scaleMinusButton, "scaleMinusButton"), t.optional(scaleSlider, "scaleSlider");
}
